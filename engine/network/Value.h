#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/describe/Kind.h"
#include "engine/maths/Maths.h"
#include "rooms/Wire.h"

namespace Engine::Network {

struct Value;
using Values = std::vector<Value>;

/// What can travel between players: in a property, a remote call, a stream.
///
///     network.Set(player, "slot", 2);
///     if (auto slot = (*player)["slot"].As<int>()) Seat(*slot);
struct Value
    : std::variant<std::monostate, bool, std::uint8_t, std::int32_t, float, double, std::string, Vec3, Values> {
    using variant::variant;
    bool IsNone() const { return index() == 0; }
    /// None when it is of another type.
    template <class T>
    std::optional<T> As() const {
        auto* held = std::get_if<T>(this);
        return held ? std::optional(*held) : std::nullopt;
    }
};

using Properties = std::map<std::string, Value, std::less<>>;

/// The bytes that stand for it in a room: its tag, then its content.
std::string ToBytes(const Value& value);
/// Throws Rooms::Malformed for bytes that are no value, or an infinite one.
Value ToValue(std::string_view bytes);

Rooms::Table ToTable(const Properties& properties);

/// For arguments of remote calls: sets what is behind `target`, which is of that kind. False when it does not fit.
bool Assign(const Value& value, const Kind& kind, void* target);

}

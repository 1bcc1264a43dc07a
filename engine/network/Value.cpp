/*
 * Turns values into tagged bytes for a room and back, and fits received values to the arguments of
 * remote calls. ToBytes writes the variant's index as the tag, then the content through Writing;
 * ToValue reverses it through Read. Both directions recurse for arrays, each element being a
 * complete value with its own tag. Assign goes by way of Json, so that a described kind can read
 * the value into its target.
 */
#include "engine/network/Value.h"

#include <cmath>

namespace Engine::Network {

namespace {

using Rooms::Body;
using Rooms::Reader;
using Rooms::Tag;

// Bounds the recursion that received bytes can cause: arrays at depths 0 to 7 are read, one at
// depth 8 is malformed.
constexpr int deepest = 8;

struct Writing {
    Body& out;
    void operator()(std::monostate) const {}
    void operator()(bool value) const { out.Byte(value); }
    void operator()(std::uint8_t value) const { out.Byte(value); }
    void operator()(std::int32_t value) const { out.Rest({reinterpret_cast<const char*>(&value), sizeof value}); }
    void operator()(float value) const { out.Single(value); }
    void operator()(double value) const { out.Real(value); }
    void operator()(const std::string& value) const { out.Rest(value); }
    void operator()(Vec3 value) const { out.Single(value.x).Single(value.y).Single(value.z); }
    void operator()(const Values& values) const {
        out.Number(std::uint32_t(values.size()));
        for (auto& value : values) out.Text(ToBytes(value));
    }
};

template <class Number>
Number Finite(Number value) {
    if (!std::isfinite(value)) throw Rooms::Malformed();
    return value;
}

std::int32_t Int(Reader& in) {
    std::uint32_t value = 0;
    // Lowest byte first: 2, 1, 0, 0 gives 2 + 256 = 258.
    for (int shift = 0; shift < 32; shift += 8) value |= std::uint32_t(in.Byte()) << shift;
    return std::int32_t(value);
}

Value Read(std::string_view bytes, int depth) {
    Reader in(bytes);
    auto single = [&] { return Finite(in.Single()); };
    Value value;
    // The tag is the index in Value's variant, so the order of the types there and the numbers of
    // Tag must stay in step.
    switch (Tag(in.Byte())) {
        case Tag::None: break;
        case Tag::Bool: value = in.Byte() != 0; break;
        case Tag::Byte: value = in.Byte(); break;
        case Tag::Int: value = Int(in); break;
        case Tag::Float: value = single(); break;
        case Tag::Double: value = Finite(in.Real()); break;
        case Tag::Text: value = std::string(in.Rest()); break;
        case Tag::Vector: {
            // Separate declarators run from left to right; as arguments of Vec3 the three reads
            // would have no fixed order.
            float x = single(), y = single(), z = single();
            value = Vec3(x, y, z);
            break;
        }
        case Tag::Array: {
            if (depth == deepest) throw Rooms::Malformed();
            Values values;
            for (auto count = in.Number(); count; --count) values.push_back(Read(in.Text(), depth + 1));
            value = std::move(values);
            break;
        }
        default: throw Rooms::Malformed();
    }
    // Bytes left over after the content make the whole value malformed.
    if (!in.AtEnd()) throw Rooms::Malformed();
    return value;
}

Json ToJson(const Value& value) {
    return std::visit(
        []<class T>(const T& held) -> Json {
            if constexpr (std::is_same_v<T, std::monostate>) return {};
            else if constexpr (std::is_same_v<T, Vec3> || std::is_same_v<T, float>) return KindOf<T>().Write(&held, {});
            else if constexpr (std::is_same_v<T, Values>) {
                Json list = Json::array();
                for (auto& item : held) list.push_back(ToJson(item));
                return list;
            } else return held;
        },
        static_cast<const Value::variant&>(value));
}

}

std::string ToBytes(const Value& value) {
    Body out;
    out.Byte(std::uint8_t(value.index()));
    std::visit(Writing{out}, static_cast<const Value::variant&>(value));
    return out.bytes;
}

Value ToValue(std::string_view bytes) { return Read(bytes, 0); }

Rooms::Table ToTable(const Properties& properties) {
    Rooms::Table table;
    for (auto& [key, value] : properties)
        if (!value.IsNone()) table[key] = ToBytes(value);
    return table;
}

// Reads into the target, writes it back and compares: had a lenient kind made 1 of 1.5, the two
// would differ. The target may have changed even when the result is false.
bool Assign(const Value& value, const Kind& kind, void* target) {
    auto json = ToJson(value);
    try {
        kind.Read(json, target, Engine::Reader());
        // Kinds are lenient towards content; another player's device has no excuse.
        return kind.Write(target, {}) == json;
    } catch (const std::exception&) {
        return false;
    }
}

}

#pragma once
#include <string>
#include <string_view>

#include "engine/describe/Kinds.h"
#include "engine/describe/OrderedMap.h"

/// Records to and from JSON text. A record is any type with a kind: described classes, lists, maps, numbers.
///
///     auto friends = TolerantJson::Read<std::vector<Friendship>>(body);     // none when it is no JSON
///     auto settings = StrictJson::Read<Settings>(body);                     // throws a ReadError
///     std::string text = StrictJson::Write(settings);
namespace Engine {

/// The text as a tree of values; throws a ReadError when it is no JSON or nested absurdly deep.
Json ParseJson(std::string_view text);
/// Compact, in order; broken letters are replaced.
std::string WriteJson(const Json& json);
/// With one member a line.
std::string WriteIndentedJson(const Json& json);

/// Exact names; unknown keys are ignored, absent or null ones keep the default, and so do null entries of a list, which
/// go where the others are records. Anything unreadable is an error.
namespace StrictJson {

void Read(std::string_view text, void* record, const Kind& kind);

template <class T>
T Read(std::string_view text) {
    T record{};
    Read(text, &record, KindOf<T>());
    return record;
}
template <class T>
std::string Write(const T& record, const Writer& writer = {}) {
    return WriteJson(KindOf<T>().Write(&record, writer));
}

}

/// The same, but a member that can't be read keeps its default, and an unreadable text gives none.
namespace TolerantJson {

bool Read(std::string_view text, void* record, const Kind& kind);

template <class T>
std::optional<T> Read(std::string_view text) {
    T record{};
    if (!Read(text, &record, KindOf<T>())) return {};
    return record;
}

}

}

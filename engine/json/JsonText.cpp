/*
 * Parses JSON text into a tree, reads records out of it and writes trees back as text. Both
 * readers go through ParseRecords, which drops null entries from among records before the kind
 * reads the tree. The strict one lets a ReadError pass to its caller; the tolerant one logs it and
 * returns false.
 */
#include "engine/json/JsonText.h"

#include "engine/log/Log.h"

namespace Engine {

namespace {
constexpr int deepest = 200;

/// An empty entry among records tells nobody anything, and must not take the others along.
void DropEmptyRecords(Json& json) {
    if (!json.is_structured()) return;
    // So "[null, {}]" becomes "[{}]", while "["a", null]" holds no object and stays whole.
    if (json.is_array() && std::any_of(json.begin(), json.end(), [](auto& entry) { return entry.is_object(); }))
        json.erase(std::remove(json.begin(), json.end(), nullptr), json.end());
    // ParseJson has already refused trees beyond its limit, which bounds this recursion too.
    for (auto& member : json) DropEmptyRecords(member);
}

Json ParseRecords(std::string_view text) {
    auto json = ParseJson(text);
    DropEmptyRecords(json);
    return json;
}
}

Json ParseJson(std::string_view text) {
    bool tooDeep = false;
    try {
        return Json::parse(text.begin(), text.end(), [&](int depth, Json::parse_event_t, Json&) {
            if (depth > deepest && !std::exchange(tooDeep, true)) throw ReadError("nested too deep");
            return true;
        });
    } catch (const Json::exception&) {
        throw ReadError("no JSON: " + std::string(text.substr(0, 60)));
    }
}

// Without `replace`, dump throws on text that is not valid UTF-8.
std::string WriteJson(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }
std::string WriteIndentedJson(const Json& json) { return json.dump(2, ' ', false, Json::error_handler_t::replace); }

void StrictJson::Read(std::string_view text, void* record, const Kind& kind) {
    kind.Read(ParseRecords(text), record, Reader());
}

bool TolerantJson::Read(std::string_view text, void* record, const Kind& kind) {
    Reader reader;
    reader.skipUnreadable = true;
    try {
        kind.Read(ParseRecords(text), record, reader);
        return true;
    } catch (const ReadError& error) {
        Log::Error(std::string("Unreadable answer: ") + error.what());
        return false;
    }
}

}

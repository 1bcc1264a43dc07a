#include "engine/json/JsonText.h"

#include "engine/log/Log.h"

namespace Engine {

namespace {
constexpr int deepest = 200;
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

std::string WriteJson(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }
std::string WriteIndentedJson(const Json& json) { return json.dump(2, ' ', false, Json::error_handler_t::replace); }

void StrictJson::Read(std::string_view text, void* record, const Kind& kind) {
    kind.Read(ParseJson(text), record, Reader());
}

bool TolerantJson::Read(std::string_view text, void* record, const Kind& kind) {
    Reader reader;
    reader.skipUnreadable = true;
    try {
        kind.Read(ParseJson(text), record, reader);
        return true;
    } catch (const ReadError& error) {
        Log::Error(std::string("Unreadable answer: ") + error.what());
        return false;
    }
}

}

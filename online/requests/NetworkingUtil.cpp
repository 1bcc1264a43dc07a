/*
 * Turns answer bodies into pictures, sounds and records, and form fields into a body. The request
 * templates call these functions with a type's Kind, so the JSON work is not repeated for each
 * record type.
 */
#include "online/requests/NetworkingUtil.h"

#include "engine/drawing/Texture.h"
#include "engine/http/Url.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "engine/sound/AudioClip.h"

namespace Networking {

using namespace Engine;

std::shared_ptr<void> ReadPicture(const std::string& body) {
    return std::make_shared<Picture>(
        Picture::Decode({reinterpret_cast<const std::uint8_t*>(body.data()), body.size()}));
}
std::shared_ptr<void> ReadAudio(const std::string& body) { return AudioClip::Read("a downloaded sound", body); }
std::shared_ptr<Texture> MakeTexture(const std::shared_ptr<void>& picture) {
    // The cast checks nothing, so the pointer must come from ReadPicture.
    return Texture::Make(*std::static_pointer_cast<Picture>(picture));
}

std::string WriteForm(const Headers& fields) {
    std::string text;
    // Escaping keeps a "&" or "=" inside a value from splitting it: a with "1&2" and b with "3"
    // give "a=1%262&b=3".
    for (auto& [name, value] : fields) text += (text.empty() ? "" : "&") + EscapeUrl(name) + "=" + EscapeUrl(value);
    return text;
}

namespace {
constexpr int goodStatus = 200;
const std::string unreadable = "Unreadable answer";
}

// The overload is chosen by the callback's type; this one has no place for the body and drops it.
void ReportUnreadable(const OnError& error, const std::string&) { error(goodStatus, unreadable); }
void ReportUnreadable(const OnErrorDetailed& error, const std::string& body) { error(goodStatus, unreadable, body); }

bool ReadStrict(const std::string& body, void* record, const Kind& kind, std::string& error) {
    try {
        StrictJson::Read(body, record, kind);
        return true;
    } catch (const ReadError& wrong) {
        // The error text is written only on failure, so the caller's earlier text survives a good
        // read.
        error = std::string("Unreadable answer: ") + wrong.what();
        Log::Error(error);
        return false;
    }
}

bool ReadTolerant(const std::string& body, void* record, const Kind& kind) {
    return TolerantJson::Read(body, record, kind);
}

bool ReadArray(const std::string& body, void* list, const Kind& kind) {
    auto start = body.find_first_not_of(" \t\r\n");
    // {"id":1} is read as [{"id":1}]. A blank body has no first character to look at and goes on
    // unchanged.
    bool single = start != body.npos && body[start] == '{';
    return TolerantJson::Read(single ? "[" + body + "]" : body, list, kind);
}

bool ReadMember(const std::string& body, const char* member, void* record, const Kind& kind) {
    Json whole;
    if (!TolerantJson::Read(body, &whole, KindOf<Json>())) return false;
    auto found = whole.find(member);
    // A missing member is read as an empty text, so the tolerant reader decides the result.
    return TolerantJson::Read(found == whole.end() ? "" : found->dump(), record, kind);
}

}

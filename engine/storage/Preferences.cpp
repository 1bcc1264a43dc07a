/*
 * Keeps the preferences as one JSON object in memory, loaded when the process-wide instance is
 * made. Getters and setters work on that object alone, and setters mark it as changed. `Save`,
 * which the destructor calls too, writes the whole object back through `Files` if there is a
 * change.
 */
#include "engine/storage/Preferences.h"

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/storage/Files.h"

namespace Engine {

namespace {
constexpr const char* fileName = "preferences.json";
ProcessWide<Preferences> preferences;
}

Preferences& Preferences::Now() { return *preferences; }
bool Preferences::InUse() { return preferences.InUse(); }

Preferences::Preferences() {
    auto text = Files::Read(fileName);
    if (!text) return;
    // Without exceptions, broken text gives a discarded value, which is no object and so is turned
    // away below like a list or a bare number.
    auto read = Json::parse(*text, nullptr, false);
    if (read.is_object())
        _values = std::move(read);
    else
        Log::Fault("The preferences can't be read and start afresh");
}

Preferences::~Preferences() { Save(); }

int Preferences::GetInt(const std::string& key, int otherwise) const {
    auto found = _values.find(key);
    // A value of another type counts as missing. `GetFloat` is wider and takes whole numbers too.
    return found != _values.end() && found->is_number_integer() ? found->get<int>() : otherwise;
}
float Preferences::GetFloat(const std::string& key, float otherwise) const {
    auto found = _values.find(key);
    return found != _values.end() && found->is_number() ? found->get<float>() : otherwise;
}
std::string Preferences::GetText(const std::string& key, const std::string& otherwise) const {
    auto found = _values.find(key);
    return found != _values.end() && found->is_string() ? found->get<std::string>() : otherwise;
}

void Preferences::SetInt(const std::string& key, int value) { Set(key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Set(key, value); }
void Preferences::SetText(const std::string& key, const std::string& value) { Set(key, value); }

void Preferences::Set(const std::string& key, Json value) {
    auto& stored = _values[key];
    // The JSON library holds 1 and 1.0 to be equal, so the type is compared as well. A new key
    // starts as null and differs from whatever is set.
    if (stored == value && stored.type() == value.type()) return;
    stored = std::move(value);
    _changed = true;
}

void Preferences::Delete(const std::string& key) { _changed |= _values.erase(key) > 0; }

void Preferences::Save() {
    if (!_changed) return;
    // A failed write leaves the mark, so the next `Save` tries again. Invalid UTF-8 is replaced,
    // since an exception here could escape from the destructor.
    _changed = !Files::Write(fileName, _values.dump(1, ' ', false, Json::error_handler_t::replace));
}

}

/*
 * Keeps preferences apart for users who share a device by putting the id of the current user in
 * front of each key. All the methods go through UserKey, which looks the user up anew on each
 * call, so the same key leads to another entry as soon as somebody else signs in.
 */
#include "online/user/UserPrefs.h"

#include "engine/storage/Preferences.h"
#include "online/user/User.h"

namespace Kelvex::Core {

using Engine::Preferences;

namespace {

/// "42_MiniGolfZoomAmount" for user 42; none when nobody is signed in.
std::optional<std::string> UserKey(const std::string& key) {
    auto user = Common::User::Current();
    if (!user) return {};
    return std::to_string(user->Id) + "_" + key;
}

}

void UserPrefs::SetFloat(const std::string& key, float value) {
    if (auto own = UserKey(key)) Preferences::Now().SetFloat(*own, value);
}
void UserPrefs::SetInt(const std::string& key, int value) {
    if (auto own = UserKey(key)) Preferences::Now().SetInt(*own, value);
}
void UserPrefs::SetString(const std::string& key, const std::string& value) {
    if (auto own = UserKey(key)) Preferences::Now().SetText(*own, value);
}
// The 0 returned with nobody signed in looks like a stored 0; HasKey tells the two apart.
float UserPrefs::GetFloat(const std::string& key) {
    auto own = UserKey(key);
    return own ? Preferences::Now().GetFloat(*own) : 0;
}
int UserPrefs::GetInt(const std::string& key) {
    auto own = UserKey(key);
    return own ? Preferences::Now().GetInt(*own) : 0;
}
// Callers must check for none before they use the text.
std::optional<std::string> UserPrefs::GetString(const std::string& key) {
    auto own = UserKey(key);
    if (!own) return {};
    return Preferences::Now().GetText(*own);
}
// False with nobody signed in, without asking the preferences.
bool UserPrefs::HasKey(const std::string& key) {
    auto own = UserKey(key);
    return own && Preferences::Now().Has(*own);
}
void UserPrefs::DeleteKey(const std::string& key) {
    if (auto own = UserKey(key)) Preferences::Now().Delete(*own);
}

}

/*
 * Keeps the remembered accounts as one JSON text under a single key of the secret store. Each
 * change reads the whole list, alters the copy and writes all of it back, so no list is held
 * between calls. Adding matches on user name and school code, whereas deleting uses operator==,
 * which also compares the password and the display name.
 */
#include "online/signin/Credentials.h"

#include "engine/log/Log.h"
#include "engine/random/Random.h"
#include "engine/storage/Secrets.h"

namespace Kelvex::Login {

namespace {

constexpr const char* storeName = "credentials";
constexpr int colourCount = 10;

void Store(const std::vector<Credentials>& all) {
    Engine::Secrets::Now().Set(storeName, Engine::KindOf<std::vector<Credentials>>().Write(&all, {}).dump());
}

}

bool Credentials::operator==(const Credentials& other) const {
    // An unset optional differs from one that holds an empty string, so a missing school code and
    // an empty one make two accounts.
    return displayName == other.displayName && username == other.username && password == other.password &&
           schoolCode == other.schoolCode;
}

std::string Credentials::ToText() const {
    return "Display Name: " + displayName.value_or("") + " Username: " + username.value_or("") +
           " School Code: " + schoolCode.value_or("") + " Animal rank: " + animalRank.value_or("");
}

std::vector<Credentials> CredentialsUtility::GetSavedCredentials() {
    std::vector<Credentials> all;
    auto text = Engine::Secrets::Now().Get(storeName);
    if (!text || text->empty()) return all;
    // The parser's own message would quote the text, which holds passwords.
    auto json = Engine::Json::parse(*text, nullptr, false);
    // Text that is no JSON and JSON of the wrong shape end in the same catch. It clears the list,
    // so entries read before the error are dropped and callers get all accounts or none.
    try {
        if (json.is_discarded()) throw Engine::ReadError("no JSON");
        Engine::KindOf<std::vector<Credentials>>().Read(json, &all, {});
    } catch (const std::exception&) {
        Engine::Log::Error("The remembered accounts can't be read");
        all.clear();
    }
    return all;
}

void CredentialsUtility::AppendCredentialsEntry(const Credentials& credentials) {
    auto all = GetSavedCredentials();
    // The password is left out, so an account whose password has changed replaces its old entry
    // instead of standing beside it.
    auto same = std::find_if(all.begin(), all.end(), [&](auto& entry) {
        return entry.username == credentials.username && entry.schoolCode == credentials.schoolCode;
    });
    if (same != all.end()) all.erase(same);
    all.push_back(credentials);
    Store(all);
}

void CredentialsUtility::DeleteCredentialsEntry(const Credentials& account) {
    auto all = GetSavedCredentials();
    std::erase(all, account);
    Store(all);
}

int CredentialsUtility::GetNewColorIndex() {
    std::vector<int> free;
    auto all = GetSavedCredentials();
    // With colours 0, 1 and 3 in use, the list gets the seven others, 2 and 4 to 9, and one of
    // them is drawn.
    for (int colour = 0; colour < colourCount; ++colour)
        if (std::none_of(all.begin(), all.end(), [&](auto& entry) { return entry.colorIndex == colour; }))
            free.push_back(colour);
    return free.empty() ? 0 : free[Engine::Random::Int(0, int(free.size()))];
}

bool CredentialsUtility::HasSavedCredentials() { return !GetSavedCredentials().empty(); }

std::optional<Credentials> CredentialsUtility::TryToGetUserCredentials(const std::string& unscopedName,
                                                                       const std::string& scopedName,
                                                                       const std::string& schoolCode) {
    // The unscoped name matches whatever the school code; only the scoped name needs it. An entry
    // without a user name equals neither.
    for (auto& entry : GetSavedCredentials())
        if (entry.username == unscopedName || (entry.username == scopedName && entry.schoolCode == schoolCode))
            return entry;
    return {};
}

bool CredentialsUtility::CanRemember() { return Engine::Secrets::Now().Lasting(); }

REGISTER_TYPE(Credentials)

}

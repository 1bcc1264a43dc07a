#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Type.h"

namespace Kelvex::Login {

/// An account that can sign in, and that the device may remember.
struct Credentials {
    std::optional<std::string> displayName, username, password, schoolCode, animalRank;
    /// Colour of the account's button, 0 to 9.
    int colorIndex = 0;

    /// The same account: rank and colour do not count.
    bool operator==(const Credentials& other) const;
    /// For logs: never the password.
    std::string ToText() const;
    DESCRIBE(Credentials, (), displayName, username, password, schoolCode, animalRank, colorIndex)
};

/// The accounts that this device remembers, in the device's secret store.
class CredentialsUtility {
public:
    /// Empty when nothing is stored or it can't be read.
    static std::vector<Credentials> GetSavedCredentials();
    /// Adds the account at the end, in place of an entry with the same user name and school code.
    static void AppendCredentialsEntry(const Credentials& credentials);
    /// Forgets this account; others may have the same display name.
    static void DeleteCredentialsEntry(const Credentials& account);
    /// A colour that no remembered account has, by chance; 0 when all ten are taken.
    static int GetNewColorIndex();
    static bool HasSavedCredentials();
    /// The first account with the unscoped name, or with the scoped name at that school.
    static std::optional<Credentials> TryToGetUserCredentials(const std::string& unscopedName,
                                                              const std::string& scopedName,
                                                              const std::string& schoolCode);
    /// Whether accounts outlive the app: where the device has no secret store they do not.
    static bool CanRemember();
};

}

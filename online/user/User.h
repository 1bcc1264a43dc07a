#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/events/Callback.h"
#include "engine/routines/Routine.h"
#include "online/records/AccountRecords.h"

namespace Kelvex::Achievements { struct BadgeData; }

namespace Common {

enum class UserType { Teacher, Student, Guest, Parent };
DESCRIBE_ENUM(UserType, Teacher, Student, Guest, Parent)

/// Teachers and parents.
bool IsAdult(UserType type);

/// A language and region such as "en-GB"; equal whatever the letters' case.
class Locale {
public:
    explicit Locale(std::string text = "") : _text(std::move(text)) {}
    const std::string& LocaleString() const { return _text; }
    bool operator==(const Locale& other) const;

private:
    std::string _text;
};

/// The session of a sign-in, as handed to `User::Load`; the web site sends it in this form too.
struct AuthenticationParameters {
    std::string cookieName, cookieValue;
    int userId = 0;
    std::string locale;
    bool browserOnTablet = false;
    /// Those of the latest `User::Load`.
    static std::optional<AuthenticationParameters> LastAuthenticationParameters();
    DESCRIBE(AuthenticationParameters, (), cookieName, cookieValue, userId, locale, browserOnTablet)
};

/// Who is signed in.
///
///     if (auto user = User::Current()) greeting = "Hello " + user->DisplayName;
///
/// Signing in replaces the whole object: whoever holds the old one keeps an intact but stale copy.
class User {
public:
    std::string CookieName, CookieValue;
    /// "en-GB", "cy" or "en-US"
    std::string LanguageCode;
    int Id = 0;
    std::string DisplayName;
    Common::UserType UserType = Common::UserType::Student;
    int OrganisationId = 0;
    std::string MultiplayerRegionCode;
    std::string RankCode, FallbackRankDisplayName;
    int TotalCoins = 0, NextRankTarget = 0;
    /// None until the avatar has arrived.
    std::optional<Kelvex::Avatar3D::AvatarModel> AvatarModel;
    Common::Locale Locale;
    std::optional<::Synchronisation::Requests::Features> Features;
    /// None until the settings have arrived.
    std::optional<::Synchronisation::Requests::Settings> Settings;
    std::vector<std::shared_ptr<Kelvex::Achievements::BadgeData>> Badges;
    bool IsSuperUser = false;
    std::string SignUpSource;
    bool ConfirmationRequired = false;
    std::string FriendCode;
    bool HasSchool = false, HasFamily = false;
    int ContentLevel = 0;
    std::string CreationDate;
    bool BrowserOnTablet = false;

    /// In the current language.
    std::string RankDisplayName() const;

    /// Null when nobody is signed in.
    static std::shared_ptr<User> Current();
    static void Unload();
    /// A routine that calls once with the avatar, as soon as there is one.
    static Engine::Routine WaitForAvatarModel(Engine::Callback<const Kelvex::Avatar3D::AvatarModel&> action);

    using OnLoaded = Engine::Callback<>;
    using OnFailed = Engine::Callback<const std::string&>;
    /// Status and text.
    using OnBroken = Engine::Callback<int, const std::string&>;
    /// Signs the device over to this user at once and fetches the rest. `onSuccess` runs when rank, user,
    /// features and user data are there; avatar and settings may still be on their way. `onFailure` runs for each
    /// request that fails, `onBroken` once, when `onSuccess` can't come any more: whoever gives it signs somebody in and
    /// tells them, and nobody is signed in then.
    static void Load(const AuthenticationParameters& parameters, OnLoaded onSuccess, OnFailed onFailure,
                     OnBroken onBroken = {});
    /// Repeats the last load.
    static void Reload(OnLoaded onSuccess, OnFailed onFailure);
    static void ReloadFeatures(Engine::Callback<const ::Synchronisation::Requests::Features&> onSuccess,
                               OnFailed onFailure);
    /// Forgets what belongs to the learner before: tells everybody who listens to `OnSessionCleared`.
    static void ClearSessionVariables();
};

}

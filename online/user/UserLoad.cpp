// Loading the signed-in user: six requests at once, in whatever order they are answered.
#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/localisation/KelvexLocalizationManager.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"
#include "online/user/UserManagement.h"

namespace Common {

using ::Synchronisation::WebAPI;
using Kelvex::Localization::KelvexLocalizationHelpers;
using Kelvex::Localization::KelvexLocalizationManager;

namespace UserState {
void SetCurrent(std::shared_ptr<User> user);
}

namespace {

// Empty until the first load. `Unload` leaves it alone, so `Reload` can bring the last user back
// after signing out.
Engine::ProcessWide<std::optional<AuthenticationParameters>> lastParameters;

/// What must have arrived before a load counts as complete.
struct BootstrappingCalls {
    bool UserComplete = false, FeaturesComplete = false, RankComplete = false, UserDataComplete = false;
    bool Complete() const { return UserComplete && FeaturesComplete && RankComplete && UserDataComplete; }
};

// "EN-gb" gives "en-GB" and "CY" gives "cy". Anything else, such as "en-AU" or an empty text,
// gives "en-US".
std::string LanguageOf(const std::string& locale) {
    if (Engine::Culture::EqualIgnoringCase(locale, "en-gb")) return "en-GB";
    return Engine::Culture::EqualIgnoringCase(locale, "cy") ? "cy" : "en-US";
}

/// One call of `User::Load`. Answers that arrive after another load has begun are dropped: one child must never
/// see another's data.
class Load : public std::enable_shared_from_this<Load> {
public:
    Load(std::shared_ptr<User> user, User::OnLoaded onSuccess, User::OnFailed onFailure, User::OnBroken onBroken)
        : _user(std::move(user)), _onSuccess(std::move(onSuccess)), _onFailure(std::move(onFailure)),
          _onBroken(std::move(onBroken)) {}

    // Must run after the constructor, on an object owned by a shared pointer, or
    // `shared_from_this` throws. The callbacks made here hold that pointer and keep the load alive
    // while answers are outstanding.
    void Start() {
        WebAPI::GetRank(IfCurrent<::Synchronisation::Requests::UserRank>(&Load::RankArrived), Failure());
        WebAPI::GetUser(IfCurrent<::Synchronisation::Requests::WebUser>(&Load::UserArrived), Failure());
        // Avatar and settings report to `Fail`, the others to `Break`: without these two the load
        // can still complete.
        WebAPI::Get3DAvatar(IfCurrent<Kelvex::Avatar3D::AvatarModelAndVersion>(&Load::AvatarArrived),
                            [self = shared_from_this()](int code, const std::string& error, const std::string&) {
                                self->Fail(code, error);
                            });
        WebAPI::GetFeatures(IfCurrent<::Synchronisation::Requests::Features>(&Load::FeaturesArrived), Failure());
        WebAPI::GetUserSettings(
            IfCurrent<::Synchronisation::Requests::Settings>(&Load::SettingsArrived),
            [self = shared_from_this()](int code, const std::string&, const std::string& body) {
                // For the settings the body of the reply goes into the message in place of the
                // error text.
                self->Fail(code, body);
            });
        Kelvex::Core::UserManagement::LoadUserData(
            [self = shared_from_this()] {
                if (self->Current()) self->Check(self->_calls.UserDataComplete);
            },
            Failure());
    }

private:
    // Compares objects, not ids. Loading user 7 again makes a new object, so answers to the
    // earlier load of user 7 count as stale too.
    bool Current() const { return User::Current() == _user; }

    template <class T>
    WebAPI::On<T> IfCurrent(void (Load::*arrived)(const T&)) {
        // A stale answer is dropped silently: neither callback of the old load hears of it.
        return [self = shared_from_this(), arrived](const T& reply) {
            if (self->Current()) (self.get()->*arrived)(reply);
        };
    }
    WebAPI::OnError Failure() {
        return [self = shared_from_this()](int code, const std::string& error) { self->Break(code, error); };
    }

    void RankArrived(const ::Synchronisation::Requests::UserRank& rank) {
        _user->RankCode = rank.rank;
        _user->FallbackRankDisplayName = rank.rank_name;
        _user->TotalCoins = rank.total_coins;
        _user->NextRankTarget = rank.next_rank_target;
        Check(_calls.RankComplete);
    }

    void UserArrived(const ::Synchronisation::Requests::WebUser& web) {
        Engine::Log::Info("Got user type from web: " + web.user_type);
        auto type = KindOfUser(web.user_type);
        // Leaves before any field is written, and `UserComplete` stays false, so the load can't
        // finish. The code is 0 because the request itself went well.
        if (!type) return Break(0, "unknown user type '" + web.user_type + "'");
        auto& user = *_user;
        user.DisplayName = web.name;
        user.UserType = *type;
        user.OrganisationId = web.organisation_id;
        user.NextRankTarget = web.coins_needed_for_next_rank;
        user.MultiplayerRegionCode = web.multiplayer_region_code;
        user.ConfirmationRequired = web.confirmation_required;
        user.SignUpSource = web.sign_up_source;
        user.FriendCode = web.friend_code;
        user.HasSchool = web.has_school;
        user.HasFamily = web.has_family;
        user.ContentLevel = web.content_level;
        user.CreationDate = web.creation_date;
        // The name from the rank answer takes precedence: if it came first it is kept here, and if
        // it comes later `RankArrived` writes over this one.
        if (user.FallbackRankDisplayName.empty()) user.FallbackRankDisplayName = web.rank;
        user.IsSuperUser = web.super_user;
        Check(_calls.UserComplete);
    }

    void AvatarArrived(const Kelvex::Avatar3D::AvatarModelAndVersion& avatar) {
        // An avatar without features is replaced by a preset for the user's id. If there is no
        // preset either, what the server sent is kept. That may be nothing, and then
        // `WaitForAvatarModel` goes on waiting.
        if (avatar.avatar_data && avatar.avatar_data->features)
            _user->AvatarModel = avatar.avatar_data;
        else if (auto model = Kelvex::Avatar3D::AvatarDefaultModels::ReturnRandomAvatarModelPreset(_user->Id))
            _user->AvatarModel = model;
        else {
            Engine::Log::Warning("User was unable to populate avatar_data and/or avatar_data.features");
            _user->AvatarModel = avatar.avatar_data;
        }
    }

    void FeaturesArrived(const ::Synchronisation::Requests::Features& features) {
        _user->Features = features;
        Check(_calls.FeaturesComplete);
    }
    // No call of `Check`, since a load does not wait for the settings.
    void SettingsArrived(const ::Synchronisation::Requests::Settings& settings) { _user->Settings = settings; }

    static std::optional<UserType> KindOfUser(const std::string& name) {
        for (auto [type, text] : {std::pair{UserType::Teacher, "teacher"}, {UserType::Student, "student"},
                                  {UserType::Guest, "guest"}, {UserType::Parent, "parent"}})
            if (Engine::Culture::EqualIgnoringCase(name, text)) return type;
        // Nothing for an unknown name, which `UserArrived` turns into a broken load.
        return {};
    }

    /// Notes one arrival; the last one applies the language and ends the load.
    void Check(bool& arrived) {
        // `arrived` refers to one of the flags in `_calls`, so it has to be set before `Complete`
        // looks at them. Three arrivals return below, and the fourth goes on.
        arrived = true;
        if (!_calls.Complete()) return;
        try {
            // A language that can't be applied is logged and no more: the user is loaded, so
            // `_onSuccess` still runs.
            KelvexLocalizationHelpers::SetLanguageAndCode(_user->LanguageCode, false, {});
        } catch (const std::exception& error) {
            Engine::Log::Error(std::string("An exception occurred when attempting to set language and code: ") +
                               error.what());
        }
        _onSuccess();
    }

    /// Without this one the load can't complete.
    void Break(int code, const std::string& text) {
        // Comes before `Unload`, because `Fail` tells the caller just as long as this user is
        // current.
        Fail(code, text);
        // Asked again, as `_onFailure` may have signed in somebody else. Without `_onBroken` the
        // user stays signed in despite the failure.
        if (!Current() || !_onBroken) return;
        // From here on `Current` is false for this load, so further failures are merely logged and
        // `_onBroken` can't run twice.
        User::Unload();
        _onBroken(code, text);
    }
    void Fail(int code, const std::string& text) {
        // Code 404 with the text "gone" reads "($404) $gone" at the end. The log gets it even for
        // a stale load, the caller does not.
        auto message = "[User]: Could not bootstrap user data. Error was: ($" + std::to_string(code) + ") $" + text;
        Engine::Log::Error(message);
        if (Current()) _onFailure(message);
    }

    std::shared_ptr<User> _user;
    User::OnLoaded _onSuccess;
    User::OnFailed _onFailure;
    User::OnBroken _onBroken;
    BootstrappingCalls _calls;
};

}

std::optional<AuthenticationParameters> AuthenticationParameters::LastAuthenticationParameters() {
    return *lastParameters;
}

void User::Load(const AuthenticationParameters& parameters, OnLoaded onSuccess, OnFailed onFailure,
                OnBroken onBroken) {
    *lastParameters = parameters;
    // A new object rather than a changed one, so that whoever holds the old user doesn't see it
    // turn into another.
    auto user = std::make_shared<User>();
    user->CookieName = parameters.cookieName;
    user->CookieValue = parameters.cookieValue;
    user->Id = parameters.userId;
    user->Locale = Common::Locale(parameters.locale);
    user->BrowserOnTablet = parameters.browserOnTablet;
    user->LanguageCode = LanguageOf(parameters.locale);
    // Has to come before `Start`: an answer is accepted only while the load's user is the current
    // one.
    UserState::SetCurrent(user);
    KelvexLocalizationManager::ResolvePreferredAppLanguageForUserLanguage(user->LanguageCode);
    // Nobody keeps this pointer. The callbacks of the requests are what holds the load.
    std::make_shared<Common::Load>(user, onSuccess, onFailure, onBroken)->Start();
    // Comes after the change of user, so listeners that ask for `User::Current` already get the
    // new one.
    ClearSessionVariables();
}

void User::Reload(OnLoaded onSuccess, OnFailed onFailure) {
    // Passes a copy, since `Load` writes to `lastParameters` itself. Before any load this does
    // nothing and calls nobody. No `onBroken` is given, so a failed reload signs nobody out.
    if (*lastParameters) Load(AuthenticationParameters(**lastParameters), onSuccess, onFailure);
}

void User::ReloadFeatures(Engine::Callback<const ::Synchronisation::Requests::Features&> onSuccess,
                          OnFailed onFailure) {
    auto user = Current();
    WebAPI::GetFeatures(
        [user, onSuccess](const ::Synchronisation::Requests::Features& features) {
            // If somebody else has signed in since, or the same user was loaded anew, the features
            // are dropped and `onSuccess` is not called.
            if (User::Current() != user) return;
            user->Features = features;
            onSuccess(features);
        },
        [onFailure](int code, const std::string& error) {
            auto message =
                "[User]: Could not bootstrap user data. Error was: ($" + std::to_string(code) + ") $" + error;
            Engine::Log::Error(message);
            onFailure(message);
        });
}

}

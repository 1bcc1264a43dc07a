#pragma once
#include <optional>
#include <string>

#include "engine/events/Callback.h"
#include "engine/object/Component.h"

namespace Kelvex::Localization {

/// Keeps the texts current: once per app start it asks which table is the newest, downloads it when the device
/// does not have it yet, and keeps it for the next start. It also holds the language chosen for the sign-in screen.
class KelvexLocalizationManager {
public:
    static constexpr const char* LATEST_FIlE_NAME_KEY = "LatestLocalizationFileName";
    static constexpr const char* PERSISTENT_DATA_CSV_NAME = "KelvexLocalisation.loc";
    static constexpr const char* PREFERRED_APP_LANGUAGE_KEY = "PreferredMobileLoginLanguage";
    static constexpr const char* WELSH_LANGUAGE_CODE = "cy";
    static constexpr const char* DEFAULT_APP_LANGUAGE_CODE = "en-GB";

    /// No table has been downloaded yet since the app started.
    static bool NeedsRefresh();
    static void Initialise();
    /// Fetches and merges the newest table; `onFinish` runs when the texts on screen are up to date.
    static void Refresh(Engine::Callback<> onFinish) { Refresh(std::move(onFinish), false); }
    /// The same, also when the device has a table of that name: the server says that its content is another.
    static void RefreshAnew(Engine::Callback<> onFinish) { Refresh(std::move(onFinish), true); }
    /// Runs `onFinish` as soon as the newest texts are here or can't be had, at the latest after so many seconds.
    static void WaitForRefreshOrTimeout(float seconds, Engine::Callback<> onFinish);
    static bool HasCachedCsv();
    static std::optional<std::string> LatestFileName();

    static bool HasPreferredAppLanguage();
    static std::optional<std::string> GetPreferredAppLanguage();
    /// For this visit of the sign-in screen; the next sign-in decides whether it is kept.
    static void SetPreferredAppLanguage(const std::string& languageCode);
    static void DeletePreferredAppLanguage();
    static void ResolvePreferredAppLanguageForUserLanguage(const std::string& userLanguageCode);
    static void SetToPreferredAppLanguageOrDefault(bool forceRefresh, Engine::Callback<> onFinish);

private:
    static void Refresh(Engine::Callback<> onFinish, bool anew);
};

/// Starts the refresh once the first scene has loaded.
class KelvexLocalizationBootstrapper : public Engine::Component {
public:
    void OnStarted() override { KelvexLocalizationManager::Initialise(); }
};

}

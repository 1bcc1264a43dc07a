/*
 * Keeps the table of texts current and settles which language is shown before anyone has signed
 * in. Refresh asks the web API for a table; Downloaded merges and caches a new one, while
 * NotDownloaded may fall back on the cached one. Both lower requestInFlight, which WaitForTable
 * polls, and then call Finish. The language choice lives in two places, a temporary code in memory
 * and a stored one in the preferences, and the sign-in decides whether the first becomes the
 * second.
 */
#include "online/localisation/KelvexLocalizationManager.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/updates/UpdateManager.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Culture.h"
#include "engine/language/Language.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/routines/Routine.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"

namespace Kelvex::Localization {

using namespace Engine;
using GamesFramework::App::GlobalConfiguration;

namespace {

/// Stands before the table in the cache file: a file without it is not ours.
constexpr std::string_view marker = "KLOC1";

// Only a download that could be merged lowers needsRefresh; texts loaded from the cache leave it
// up.
struct State {
    bool needsRefresh = true, requestInFlight = false;
    std::string temporaryLanguage;
    Callback<> onFinish;
};
ProcessWide<State> state;

// The slot is emptied before the callback runs, so a callback that calls Refresh again can store a
// new one without losing it.
void Finish() { std::exchange(state->onFinish, {})(); }

/// Merges a table and renews the texts on screen; false when it can't be read.
bool Load(const std::string& csv) {
    // A table that can't be read yields false, and Downloaded then neither caches it nor lowers
    // needsRefresh.
    try {
        Language::Now().Import(csv);
    } catch (const ReadError& error) {
        Log::Error(std::string("An error occurred in KelvexLocalizationManager: ") + error.what());
        return false;
    }
    Language::Now().Refresh();
    return true;
}

// A missing file and one without the marker both give an empty text, which callers take as no
// cache. "KLOC1Key,en-GB" gives "Key,en-GB".
std::string CachedCsv() {
    auto text = Files::Read(KelvexLocalizationManager::PERSISTENT_DATA_CSV_NAME).value_or("");
    return text.starts_with(marker) ? text.substr(marker.size()) : "";
}

void Downloaded(const std::string& csv, const std::string& fileName) {
    state->requestInFlight = false;
    if (Load(csv)) {
        state->needsRefresh = false;
        // The name is stored only after its table has been written, because Refresh sends it as
        // the table the device already has. If writing fails, the older name stays.
        if (Files::Write(KelvexLocalizationManager::PERSISTENT_DATA_CSV_NAME, std::string(marker) + csv))
            Preferences::Now().SetText(KelvexLocalizationManager::LATEST_FIlE_NAME_KEY, fileName);
    }
    Finish();
}

/// The cached table is still the newest, or there is no getting another.
void NotDownloaded(int code, const std::string&, const std::string&) {
    state->requestInFlight = false;
    // With other codes the cache isn't read and the texts stay as they are, but the waiting
    // callback still runs.
    if (code == -1)
        if (auto csv = CachedCsv(); !csv.empty()) Load(csv);
    Finish();
}

// The parameters are taken by value because the routine outlives the call that started it. With no
// request in flight the condition holds at the first check. Started at 12 s with a limit of 5, it
// gives up at 17 s, and onFinish isn't told which of the two ended the wait.
Routine WaitForTable(float seconds, Callback<> onFinish) {
    double until = Time::Seconds() + seconds;
    co_await Until([until] { return !state->requestInFlight || Time::Seconds() >= until; });
    onFinish();
}

}

bool KelvexLocalizationManager::NeedsRefresh() { return state->needsRefresh; }

void KelvexLocalizationManager::Initialise() {
    // The language is set without waiting for the download; Load refreshes the texts once a newer
    // table is merged.
    SetToPreferredAppLanguageOrDefault(false, {});
    if (state->needsRefresh && !state->requestInFlight) Refresh({});
}

void KelvexLocalizationManager::Refresh(Callback<> onFinish, bool anew) {
    // Callback and flag are set before the request is made, so that even an immediate answer finds
    // them in place.
    state->onFinish = std::move(onFinish);
    state->requestInFlight = true;
    // This can raise the flag but never lowers it. With anew no file name is sent, even when a
    // table is cached.
    state->needsRefresh |= anew;
    ::Synchronisation::WebAPI::GetLocalizationCSV(HasCachedCsv() && !anew ? LatestFileName() : std::nullopt, Downloaded,
                                                  NotDownloaded);
}

void KelvexLocalizationManager::WaitForRefreshOrTimeout(float seconds, Callback<> onFinish) {
    StartRoutine(Core::UpdateManager::Instance(), WaitForTable(seconds, std::move(onFinish)));
}

bool KelvexLocalizationManager::HasCachedCsv() { return Files::Exists(PERSISTENT_DATA_CSV_NAME); }

std::optional<std::string> KelvexLocalizationManager::LatestFileName() {
    auto& preferences = Preferences::Now();
    if (!preferences.Has(LATEST_FIlE_NAME_KEY)) return {};
    return preferences.GetText(LATEST_FIlE_NAME_KEY);
}

// The language of the sign-in screen

bool KelvexLocalizationManager::HasPreferredAppLanguage() { return GetPreferredAppLanguage().has_value(); }

std::optional<std::string> KelvexLocalizationManager::GetPreferredAppLanguage() {
    // The temporary choice wins: with "cy" stored and "en-GB" chosen on this visit, the result is
    // "en-GB".
    if (!state->temporaryLanguage.empty()) return state->temporaryLanguage;
    auto& preferences = Preferences::Now();
    if (!preferences.Has(PREFERRED_APP_LANGUAGE_KEY)) return {};
    return preferences.GetText(PREFERRED_APP_LANGUAGE_KEY);
}

void KelvexLocalizationManager::SetPreferredAppLanguage(const std::string& languageCode) {
    // An empty code is ignored and doesn't clear the choice; DeletePreferredAppLanguage does that.
    if (!languageCode.empty()) state->temporaryLanguage = languageCode;
}

void KelvexLocalizationManager::DeletePreferredAppLanguage() {
    state->temporaryLanguage.clear();
    Preferences::Now().Delete(PREFERRED_APP_LANGUAGE_KEY);
}

// Welsh is kept only if both the user's language and the temporary choice are Welsh; a stored "cy"
// alone isn't enough. In the other cases both the temporary and the stored choice are forgotten,
// for instance when a user with "en-GB" signs in after choosing Welsh.
void KelvexLocalizationManager::ResolvePreferredAppLanguageForUserLanguage(const std::string& userLanguageCode) {
    auto welsh = [](const std::string& code) { return Culture::EqualIgnoringCase(code, WELSH_LANGUAGE_CODE); };
    if (welsh(userLanguageCode) && welsh(state->temporaryLanguage)) {
        // Any casing is accepted above, but the constant is what gets stored, since other code
        // compares it exactly.
        Preferences::Now().SetText(PREFERRED_APP_LANGUAGE_KEY, WELSH_LANGUAGE_CODE);
        state->temporaryLanguage.clear();
    } else {
        DeletePreferredAppLanguage();
    }
}

void KelvexLocalizationManager::SetToPreferredAppLanguageOrDefault(bool forceRefresh, Callback<> onFinish) {
    // While Welsh isn't offered, a stored preference is passed over but not deleted.
    auto preferred = GlobalConfiguration::Now().WelshLanguageToggle ? GetPreferredAppLanguage() : std::nullopt;
    KelvexLocalizationHelpers::SetLanguageAndCode(preferred.value_or(DEFAULT_APP_LANGUAGE_CODE), forceRefresh,
                                                  std::move(onFinish));
}

namespace {

void InstantiateBootstrapper() {
    auto& object = SceneObject::Create("LocalizationBootstrapper");
    KeepAcrossScenes(object);
    object.Add<KelvexLocalizationBootstrapper>();
}

}
AFTER_FIRST_SCENE(InstantiateBootstrapper)

}

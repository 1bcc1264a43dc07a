/*
 * Runs the show's rounds as a loop between two clocks. DressUpThemePrompt announces a theme and
 * starts the prompt clock, which leads to DressUpThemeActive; that one starts the round's clock,
 * which leads back to the prompt until the settings have no rounds left. Round and theme live in
 * the shared settings object: the prompt moves them on, the active phase only reads them, so a
 * prompt has to come first in each round. OnCreated must run before anything else here, as it
 * fetches those settings.
 */
#include "games/dressup/themes/DressUpThemeChanger.h"

#include "core/collections/EnumUtil.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/StringExtension.h"
#include "engine/network/Client.h"
#include "games/dressup/DressUpGame.h"
#include "games/dressup/show/DressUpAudio.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpThemeObject)
REGISTER_TYPE(DressUpThemeChanger)

std::string DressUpGameCategoryExtensions::ToDisplayName(DressUpGameCategory theme) {
    auto name = GamesFramework::Utils::EnumUtil::NameOf(theme);
    // An empty translation counts as none, and the enumerator's own name is then split into words.
    if (auto translated = ScriptLocalization::Text(("BestDressed/Theme_" + name).c_str()); !translated.empty()) return translated;
    return GamesFramework::Utils::StringExtension::PascalSplit(name);
}

void DressUpThemeChanger::OnCreated() {
    if (!dressUpReferencer) dressUpReferencer = World::Now().Find<DressUpReferencer>();
    dressUpSettingsSO = &dressUpReferencer->GetDressUpSettingsSO();
    HidePanels();
    for (auto& theme : dressUpThemeObjects) {
        if (!theme.themeGameObject) continue;
        // Only the default theme's scenery starts switched on. It is remembered with its sky, so
        // that the first TransitionTheme knows what to replace; the sky itself is not switched on
        // here.
        bool isFirst = theme.dressUpGameCategory == DressUpGameCategory::defaultTheme;
        theme.themeGameObject->SetActive(isFirst);
        if (isFirst) lastScenery = theme.themeGameObject, lastSky = theme.themeSkybox;
    }
    dressUpSettingsSO->Initialise();
    dressUpGame->GameEnd.Add({this, &DressUpThemeChanger::OnGameEnd});
}

void DressUpThemeChanger::OnDisabled() {
    // Also one that ends in this very frame.
    for (auto& clock : {promptTimer, themeActiveTimer, roundEndSoundTimer})
        if (clock) clock->StopClock();
}

/// The match's clock decides.
void DressUpThemeChanger::OnGameEnd() {
    // Each phase is begun by the other's clock, so stopping the clocks is what breaks the loop;
    // otherwise another prompt would appear after the end.
    OnDisabled();
    HidePanels();
    _draining.Stop();
}

void DressUpThemeChanger::HidePanels() {
    themeActive->SetActive(false);
    themeChangerPrompt->SetActive(false);
}

// Online the caller's seed is passed on as it is. Offline it is ignored and a random one is drawn.
void DressUpThemeChanger::ShuffleThemes(int seed) { dressUpSettingsSO->Shuffle(Network::Client::Now().IsOffline() ? Random::Int(0, 10000) : seed); }

void DressUpThemeChanger::StartTutorialTimer(float timeRemaining) {
    promptTimer->StartClock(timeRemaining > 0 ? timeRemaining : float(dressUpSettingsSO->tutorialActiveTimer),
                            {this, &DressUpThemeChanger::DressUpThemePrompt});
}

void DressUpThemeChanger::DressUpThemePrompt() {
    HidePanels();
    // At round 3 of 3 this returns with both panels hidden and no clock started, which ends the
    // loop.
    if (dressUpSettingsSO->currentRound >= dressUpSettingsSO->totalRounds) return;
    DressUpAudio::Play("ThemePrompt");
    auto theme = dressUpSettingsSO->IncrementCurrentTheme();
    for (auto& look : dressUpThemeObjects)
        if (look.dressUpGameCategory == theme)
            for (auto& picture : themePictures) picture->SetSprite(look.picture);
    // Read after the theme has moved on, so that the text and the choice of format fit the round
    // being announced.
    int round = dressUpSettingsSO->currentRound;
    themeText->SetText(SafeString::Format(round == 1 ? initialRoundFormat : subsequentRoundFormat, round, DressUpGameCategoryExtensions::ToDisplayName(theme)));
    themeChangerPrompt->SetActive(true);
    promptTimer->StartClock(float(dressUpSettingsSO->themeChangerPromptTimer), {this, &DressUpThemeChanger::DressUpThemeActive});
}

void DressUpThemeChanger::DressUpThemeActive() {
    constexpr float warning = 4;
    TransitionTheme();
    themeChangerPrompt->SetActive(false);
    themeActive->SetActive(true);
    currentRoundText->SetText(SafeString::Format(currentRoundTextFormat, dressUpSettingsSO->currentRound, dressUpSettingsSO->totalRounds));
    // The sound starts before the end of a round and could otherwise still be heard in the next
    // one.
    DressUpAudio::Stop("RoundEnd");
    float length = dressUpSettingsSO->themeActiveTimer;
    roundBar->fillAmount = 1;
    // The last round's animation has to let go of the bar first, or two of them would write the
    // same fillAmount. The new one starts from the full bar set above.
    _draining.Stop();
    _draining = Animate::Value(*roundBar, &Image::fillAmount, [](Image& bar, float part) { bar.fillAmount = part; }, 0, length, {.easing = Easing::Linear});
    // A round of 60 seconds plays the sound after 56. One of 4 seconds or less goes without.
    if (length > warning) roundEndSoundTimer->StartClock(length - warning, {this, &DressUpThemeChanger::PlayRoundEnd});
    themeActiveTimer->StartClock(length, {this, &DressUpThemeChanger::DressUpThemePrompt});
}

void DressUpThemeChanger::PlayRoundEnd() { DressUpAudio::Play("RoundEnd"); }

void DressUpThemeChanger::TransitionTheme() {
    for (auto& theme : dressUpThemeObjects) {
        // The prompt has already set currentTheme. An entry without scenery is passed over whole,
        // with its sky and music too.
        if (theme.dressUpGameCategory != dressUpSettingsSO->currentTheme || !theme.themeGameObject) continue;
        // Off before on: if two themes share one scenery, it still ends up switched on.
        if (lastScenery) lastScenery->SetActive(false);
        lastScenery = theme.themeGameObject;
        lastScenery->SetActive(true);
        if (theme.themeSkybox && theme.themeSkybox != lastSky) {
            if (lastSky) lastSky->SetActive(false);
            lastSky = theme.themeSkybox;
            lastSky->SetActive(true);
        }
        // A theme with no track, or with the one already playing, lets the music run on without a
        // scratch.
        if (theme.audioTrackName.empty() || theme.audioTrackName == lastMusicTrack) continue;
        DressUpAudio::Stop(lastMusicTrack);
        DressUpAudio::Play("RecordScratch");
        // The new track is delayed to leave room for the scratch. Its name is remembered at once,
        // so that the next change stops the right one.
        DressUpAudio::Delay(theme.audioTrackName, 1);
        lastMusicTrack = theme.audioTrackName;
    }
}

}

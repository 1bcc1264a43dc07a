#pragma once
#include "engine/ui/Image.h"
#include "framework/game/Kit.h"
#include "games/dressup/DressUpReferencer.h"

namespace Kelvex::Games::DressUp {

class DressUpGame;

namespace DressUpGameCategoryExtensions {
/// In the current language; without a translation the name in words.
std::string ToDisplayName(DressUpGameCategory theme);
}

/// How the stage looks and sounds for a theme.
struct DressUpThemeObject {
    DressUpGameCategory dressUpGameCategory = DressUpGameCategory::defaultTheme;
    Ref<SceneObject> themeGameObject;
    /// An object with a Sky; none leaves the last one.
    Ref<SceneObject> themeSkybox;
    std::string audioTrackName;
    /// For those who don't read yet.
    AssetRef<Sprite> picture;
    DESCRIBE(DressUpThemeObject, (), dressUpGameCategory, themeGameObject, themeSkybox, audioTrackName, picture)
};

/// Announces each theme and changes scenery, sky and music for it. It has clocks of its own, which begin with the game's and
/// are as long.
class DressUpThemeChanger : public Component {
public:
    void ShuffleThemes(int seed);
    /// For so many seconds; 0 for as long as the tutorial always takes.
    void StartTutorialTimer(float timeRemaining);
    void DressUpThemePrompt();
    void DressUpThemeActive();

    void OnCreated() override;
    void OnDisabled() override;

private:
    void TransitionTheme();
    void PlayRoundEnd();
    void HidePanels();
    void OnGameEnd();

    Ref<DressUpGame> dressUpGame;
    Ref<DressUpReferencer> dressUpReferencer;
    Ref<SceneObject> themeChangerPrompt;
    Ref<Text> themeText;
    /// {0} is the round, {1} its theme.
    LocalisedText initialRoundFormat, subsequentRoundFormat;
    Ref<CountdownClock> themeActiveTimer, promptTimer, roundEndSoundTimer;
    Ref<SceneObject> themeActive;
    Ref<Image> roundBar;
    Ref<Text> currentRoundText;
    /// {0} is the round, {1} how many there are.
    LocalisedText currentRoundTextFormat;
    std::vector<DressUpThemeObject> dressUpThemeObjects;
    /// Show the theme's picture.
    std::vector<Ref<Image>> themePictures;

    DressUpSettingsSO* dressUpSettingsSO = nullptr;
    Ref<SceneObject> lastScenery, lastSky;
    std::string lastMusicTrack = "BackgroundAudio";
    Animation _draining;
    DESCRIBE(DressUpThemeChanger, (Component), dressUpGame, dressUpReferencer, themeChangerPrompt, themeText, initialRoundFormat, subsequentRoundFormat,
             themeActiveTimer, promptTimer, roundEndSoundTimer, themeActive, roundBar, currentRoundText, currentRoundTextFormat, dressUpThemeObjects,
             themePictures)
};

}

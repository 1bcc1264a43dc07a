#pragma once
#include "framework/game/Kit.h"
#include "games/balloonride/BR_GameConfig.h"
#include "games/balloonride/BR_StreakManager.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

class BR_HotAirBalloonBurner;

/// The balloon: it climbs while its flame burns and sinks after a mistake, and tells when it has come to rest.
class BR_HotAirBalloonController : public Component {
public:
    /// It has come to rest.
    Event<> onStoppedMoving;

    void OnGameStart();
    /// A value below 0 is a mistake.
    void OnQuestionAnswered(float value, int currentStreak, const std::optional<BR_StreakMilestones>& milestoneInfo, bool isLuckyFlame);
    /// It stays where it is: that height counts.
    void OnGameEnd();

    float CurrentHeight() const { return Object().Position().y; }
    /// High enough to bob in the wind.
    bool CanBob() const { return CurrentHeight() > startingHeight + 1; }
    bool IsGrounded() const { return CurrentHeight() <= startingHeight; }
    const BR_GameConfig& GameConfig() const { return *gameConfig; }

    void OnCreated() override;
    /// Its animator begins here.
    void OnStarted() override;
    void OnFrame() override;

private:
    void Move(float strength);
    void Wave();
    /// Pops up anew, also when it was there already.
    static void Show(const Ref<SceneObject>& text, bool shown);

    AssetRef<BR_GameConfig> gameConfig;
    Ref<BR_HotAirBalloonBurner> burner;
    /// A scene may do without this and the texts.
    Ref<Animator> animator;
    Ref<PingPongMover> balloonVisualMover;
    Ref<SceneObject> comboTextParent;
    Ref<Text> comboText;
    LocalisedText comboTextFormat;
    Ref<SceneObject> luckyTextParent;

    bool justStoppedMoving = true;
    float startingHeight = 0;
    DESCRIBE(BR_HotAirBalloonController, (Component), gameConfig, burner, animator, balloonVisualMover, comboTextParent, comboText,
             comboTextFormat, luckyTextParent, onStoppedMoving)
};

}

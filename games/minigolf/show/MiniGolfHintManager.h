#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Text.h"
#include "games/minigolf/MiniGolfEvents.h"

namespace Kelvex::Games::MiniGolf {

/// Shows how to play: a cone that pulses over the ball until it is first drawn back, and words for those who have not
/// mastered the game yet.
class MiniGolfHintManager : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;

private:
    /// Points in one game.
    static constexpr int GAME_MASTERY_THRESHOLD = 10;
    static constexpr float HINT_DURATION = 12;

    void OnCorrectAnswerLockoutEnded();
    void OnBeginDrag() { StopLoopAnim(); }
    void OnPlayerShot() { HideText(); }
    void OnResultsPropagated(const MiniGolfCourseResultsContainer& container) { EvaluateMastery(container); }
    void EvaluateMastery(const MiniGolfCourseResultsContainer& container);
    void SetAndDisplayText();
    void LoopAnim();
    void StopLoopAnim();
    void HideText();
    void HideCone();

    Ref<SceneObject> hintCone;
    Vec3 minHintScale{0.8f}, maxHintScale{1};
    float expandDur = 2, holdDur = 1.5f;
    Ref<SceneObject> hintTextParent;
    Ref<Text> hintText;
    LocalisedText mobileHintText, desktopHintText;
    Animation _hintConeTween, _hidingText;
    bool _displayedHint = false;
    DESCRIBE(MiniGolfHintManager, (Component), hintCone, minHintScale, maxHintScale, expandDur, holdDur, hintTextParent, hintText,
             mobileHintText, desktopHintText)
};

}

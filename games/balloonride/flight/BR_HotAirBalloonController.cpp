/*
 * Links answers to the burner, the balloon's movement and its animations. An answer updates the
 * texts, passes its fuel to the burner and triggers a climb or descent; OnFrame then moves the
 * balloon for as long as the burner's strength isn't 0. OnGameEnd puts the burner out, so the next
 * OnFrame reports the stop if the balloon was still moving.
 */
#include "games/balloonride/flight/BR_HotAirBalloonController.h"

#include "games/balloonride/BR_Constants.h"
#include "games/balloonride/flight/BR_HotAirBalloonBurner.h"

namespace Kelvex::Games::BalloonRide {

using namespace BR_Constants::Animations;

void BR_HotAirBalloonController::OnCreated() {
    // CanBob and IsGrounded measure from this height, so it has to be taken before anything moves
    // the balloon.
    startingHeight = CurrentHeight();
    if (balloonVisualMover) balloonVisualMover->SetOn(false);
    Show(comboTextParent, false);
    Show(luckyTextParent, false);
}

void BR_HotAirBalloonController::OnStarted() {
    if (animator) animator->SetNumber(Balloon::SKIN, float(Random::Int(0, 4)));
}

void BR_HotAirBalloonController::OnGameStart() { Animate::Call(*this, 0.5f, {this, &BR_HotAirBalloonController::Wave}); }

void BR_HotAirBalloonController::OnGameEnd() {
    burner->PutOut();
    Wave();
}

void BR_HotAirBalloonController::Wave() {
    if (animator) animator->SetTrigger(Balloon::WAVE);
}

void BR_HotAirBalloonController::Show(const Ref<SceneObject>& text, bool shown) {
    if (!text) return;
    text->SetActive(false);
    text->SetActive(shown);
}

void BR_HotAirBalloonController::OnQuestionAnswered(float value, int currentStreak, const std::optional<BR_StreakMilestones>& milestoneInfo,
                                                    bool isLuckyFlame) {
    // A milestone with a reward of 0 shows no combo text, though its comboAnimation still plays on
    // a right answer.
    bool isCombo = milestoneInfo && milestoneInfo->reward > 0;
    if (milestoneInfo) value += milestoneInfo->reward;
    if (isCombo && comboText) comboText->SetText(SafeString::Format(comboTextFormat, currentStreak));
    Show(comboTextParent, isCombo && comboText);
    Show(luckyTextParent, isLuckyFlame);
    burner->SetFuelAmount(value, isLuckyFlame);
    if (!animator) return;
    if (value > 0) {
        animator->SetNumber(Balloon::COMBO, float(milestoneInfo ? milestoneInfo->comboAnimation : 0));
        animator->SetTrigger(Balloon::ASCEND);
    } else {
        animator->SetTrigger(Balloon::DESCEND);
    }
}

void BR_HotAirBalloonController::OnFrame() {
    float strength = burner->FlameStrength();
    // The flag starts out true and is cleared only by a strength other than 0, so listeners hear
    // of each stop once, not every frame. A penalty on the ground counts as well, even though Move
    // leaves the balloon in place.
    if (strength != 0) {
        Move(strength);
        justStoppedMoving = false;
    } else if (!justStoppedMoving) {
        justStoppedMoving = true;
        onStoppedMoving();
    }
    if (balloonVisualMover) balloonVisualMover->SetOn(CanBob());
    if (animator) animator->SetNumber(Balloon::FLAME, strength);
}

void BR_HotAirBalloonController::Move(float strength) {
    if (strength < 0 && IsGrounded()) return;
    Object().SetPosition(Object().Position() + Vec3(0, gameConfig->balloonMoveMultiplier * strength * Time::Step(), 0));
}

REGISTER_TYPE(BR_HotAirBalloonController)

}

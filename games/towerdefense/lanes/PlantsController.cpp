/*
 * Handles a mower's arrival at the flowers: smoke, sound and blinking, the mower's death, and the
 * loss of points for the lane's player. Effects and death come with each arrival, but points are
 * held back while the cooldown runs.
 */
#include "games/towerdefense/lanes/PlantsController.h"

#include "games/towerdefense/Match.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowerController.h"
#include "games/towerdefense/score/ScoreController.h"

namespace Kelvex::Games::TowerDefense {

void PlantsController::OnReach(MowerController& mower) {
    PlayFX();
    bool isOwn = mower.IsMine();
    mower.DoDeath();
    if (!cooldownTimer.IsActive()) TakePoints(mower, isOwn);
}

/// With others around, each device counts only what its own mowers do on its own lawn.
void PlantsController::TakePoints(const MowerController& mower, bool isOwn) {
    auto* loser = TowerDefensePlayersInfoHandler::PlayerOn(*m_Lane);
    if (!loser || (IsTogether() && !(isOwn && m_Lane->Index() == 0))) return;
    ScoreController::SubtractScore(loser->PlayerIndex, mower.PointsToRemove());
    // An empty call that serves only as a clock. It starts only when points were taken: after a
    // loss at 0 s, a mower at 1.5 s is free and one at 2.5 s costs again.
    cooldownTimer = Animate::Call(*this, COOLDOWN, {});
}

void PlantsController::PlayFX() {
    // Otherwise the routine of an earlier mower would switch off the new smoke too soon.
    StopRoutines(*this);
    StartRoutine(*this, ShowSmoke());
    if (!blinkWhenDamaged || !patch) return;
    blinkTween.Stop();
    // 1 / 8 = 0.125 s for a change of colour, so a round of two takes 0.25 s.
    constexpr float one = FX_DURATION / NUM_OF_BLINKS;
    auto to = [this](Colour colour) {
        return [this, colour] {
            return Animate::Value(*patch, [this] { return patch->colour; }, [this](Colour c) { patch->colour = c; }, colour, one);
        };
    };
    blinkTween = Sequence().Append(to(blinkColour1)).Append(to(blinkColour2)).Start(*this, {.loops = NUM_OF_BLINKS, .onComplete = {this, [this] { patch->colour = {}; }}});
}

Routine PlantsController::ShowSmoke() {
    if (m_Smoke) m_Smoke->SetActive(true);
    if (mAudioSource) mAudioSource->Play();
    co_await Pass(FX_DURATION);
    if (m_Smoke) m_Smoke->SetActive(false);
}

REGISTER_TYPE(PlantsController)

}

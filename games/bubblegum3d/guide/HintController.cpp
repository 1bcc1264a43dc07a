/*
 * Shows and hides hints in answer to gum, rating and level events. The gum hint comes after a
 * failed placement, or some time after an answer if no gum was ever placed, and goes by a timer or
 * on success. The detonation hint hangs on a count of placed gums that starts again with a blast
 * or a new tower.
 */
#include "games/bubblegum3d/guide/HintController.h"

#include "games/bubblegum3d/gum/DetonatorController.h"
#include "games/bubblegum3d/levels/LevelLoader.h"
#include "games/bubblegum3d/levels/StarRatingController.h"

namespace Kelvex::Games::Bubblegum3D {

void ParHint::SetGum(int count) {
    // A count of 5 becomes 3, which leaves just the container at index 2 active.
    count = std::clamp(count, 1, 3);
    for (int i = 0; i < int(_gumContainers.size()); ++i) _gumContainers[std::size_t(i)]->SetActive(count == i + 1);
}

void HintController::OnCreated() {
    for (auto& hint : {_zeroScoreHint, _gumPositioningHint, _detonationHint}) hint->Hide();
    _levelEvents->ParForLevel.Add({_parHint.Get(), &ParHint::SetGum});
    _levelEvents->NewLevel.Add({this, &HintController::OnNewLevel});
    _ratingEvents->AwardRating.Add({this, &HintController::ShowZeroRatingHint});
    _gumDragEvents->GumCreated.Add({this, &HintController::HideZeroScoreHint});
    _gumDragEvents->PositionedSuccessfully.Add({this, &HintController::OnPositionedSuccessfully});
    _gumDragEvents->FailedToPosition.Add({this, &HintController::ShowGumPositioningHint});
}

void HintController::OnPositionedSuccessfully() {
    HideZeroScoreHint();
    HideGumPositioningHint();
    _hasPositionedSuccessfullyOnce = true;
    ShowDetonationHint();
}

void HintController::OnCorrectAnswerLockoutEnded() {
    HideZeroScoreHint();
    if (!_hasPositionedSuccessfullyOnce && !_hideGumPositionHintShown)
        Animate::Call(*this, showInitialGumHintInterval, {this, &HintController::ShowInitialGumHint});
}

void HintController::ShowInitialGumHint() {
    // Tested again because a gum may have been placed, or the hint shown, during the 13 seconds of
    // waiting.
    if (!_hasPositionedSuccessfullyOnce && !_hideGumPositionHintShown) ShowGumPositioningHint();
}

void HintController::ShowGumPositioningHint() {
    _gumPositioningHint->Show();
    _hideGumPositionHintShown = true;
    // A running timer is not started anew: shown at 0 and again at 5 seconds, the hint still goes
    // at 7.
    if (!_hideGumPositionHintTween.IsActive())
        _hideGumPositionHintTween = Animate::Call(*this, hideGumHintInterval, {this, &HintController::HideGumPositioningHint});
}

void HintController::HideGumPositioningHint() {
    // Without this, a timer left from an earlier showing could cut the next one short.
    _hideGumPositionHintTween.Stop();
    _gumPositioningHint->Hide();
}

void HintController::ShowDetonationHint() {
    // Only the exact fourth gum sets this off, so a fifth does not play the arrow again.
    if (++_currentGumCount != MAX_GUM_BOMBS_NEEDED) return;
    _detonator->PlayIndicate();
    _detonationHint->Show();
}

void HintController::HideDetonationHint() {
    _detonationHint->Hide();
    _currentGumCount = 0;
}

void HintController::ShowZeroRatingHint(int stars) {
    if (stars == 0) _zeroScoreHint->Show();
}

void HintController::OnNewLevel() {
    // The old flag comes back from the exchange: the first level just sets it, later ones clear
    // the hint and the count.
    if (std::exchange(_firstLevelCreated, true)) HideDetonationHint();
}

REGISTER_TYPE(BubblegumHint)
REGISTER_TYPE(ParHint)
REGISTER_TYPE(HintController)

}

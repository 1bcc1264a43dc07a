/*
 * Animates the detonator and carries out the blast. A press passes through DetonatorObject to
 * HandleDetonated, which tells the game, the level's end, the bomb sweets and the hints. Whether
 * the detonator may be seen depends on a placed gum and on turns left in the game.
 */
#include "games/bubblegum3d/gum/DetonatorController.h"

#include "engine/time/Time.h"
#include "games/bubblegum3d/Bubblegum3DGame.h"
#include "games/bubblegum3d/guide/BubblegumAudioManager.h"
#include "games/bubblegum3d/guide/HintController.h"
#include "games/bubblegum3d/levels/CandyCollector.h"
#include "games/bubblegum3d/sweets/CandyObjectSplitter.h"

namespace Kelvex::Games::Bubblegum3D {

void DippingObject::OnFrame() {
    if (_progress <= 0) return;
    _progress -= Time::Step();
    // _progress counts down in seconds, so the curve is read backwards from _duration to 0. The
    // last step may go below 0, hence the clamp.
    Object().SetLocalPosition(_initialPosition - Vec3(0, _animationCurve.At(std::max(_progress, 0.0f)), 0));
    if (_progress <= 0) OnDipped();
}

void ArrowObject::PlayIndicate() {
    Object().SetActive(true);
    Dip();
}

void DetonatorObject::Play(const Curve& curve) {
    _animationToPlay = curve;
    _progress = 0;
}

void DetonatorObject::OnFrame() {
    if (!IsPlayingAnimation()) return;
    _progress += Time::Step();
    // Read by fraction, unlike the dip: 0.15 of 0.3 seconds takes the curve at 0.5.
    float size = _animationToPlay.At(_progress / _duration);
    Object().SetLocalScale({size, size, 1});
}

void DetonatorObject::OnPointerClick(PointerEvent& event) {
    // The handler starts the shrinking at once, so a quick second press falls into the running
    // animation and is refused. A size of 0 means hidden.
    if (!event.CanPress() || IsPlayingAnimation() || Object().LocalScale().x <= 0 || !MayPlay()) return;
    _plunger->PlayPress();
    Detonated();
}

void DetonatorController::ShowDetonator() {
    // Only a change starts the animation; a repeated call would make a detonator already on show
    // grow from nothing again.
    if (!std::exchange(_detonatorIsVisible, true)) _detonatorObject->Show();
}
void DetonatorController::HideDetonator() {
    if (std::exchange(_detonatorIsVisible, false)) _detonatorObject->Hide();
}

void DetonatorController::HandlePlayTimeStart() {
    if (_gumIsPlaced) ShowDetonator();
}

void DetonatorController::HandlePositionedSuccessfully() {
    _gumIsPlaced = true;
    if (_game->TurnsRemaining() > 0) ShowDetonator();
}

void DetonatorController::HandleDetonated() {
    HideDetonator();
    // Cleared so that an answer given while the tower falls does not bring the detonator back
    // through HandlePlayTimeStart.
    _gumIsPlaced = false;
    _game->OnDetonated();
    _audioManager->PlayDetonationSound();
    _candyCollector->EndLevelAfterStabilisationOrTimeout();
    _candyObjectSplitter->SplitCandiesWithBombs();
    _gumController->DestroyCurrentGum();
    _hintController->HideDetonationHint();
}

REGISTER_TYPE(PlungerObject)
REGISTER_TYPE(ArrowObject)
REGISTER_TYPE(DetonatorObject)
REGISTER_TYPE(DetonatorController)

}

/*
 * Moves the camera with the pile and plays the pile's sounds. FocusCameraAt only sets a target;
 * OnFrame glides towards it and derives the zoom and the backdrop from the height reached.
 * FocusOnDemolition ends the following of the pile for good and uses the timer to come back down.
 */
#include "games/junkpile/scenery/JunkpileSceneryController.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "games/junkpile/PileController.h"
#include "games/junkpile/demolition/TowerDemolitionController.h"

namespace Kelvex::Games::Junkpile {

void JunkpileSceneryController::OnCreated() {
    _towerDemolitionController->FocusRequired.Add({this, &JunkpileSceneryController::FocusOnDemolition});
}

void JunkpileSceneryController::OnStarted() {
    auto main = Camera::Main();
    // Without a separate main camera there is no backdrop to move.
    if (!main || main == _camera) return;
    _backdropCamera = main;
    _backdropStart = main->Object().Position();
}

void JunkpileSceneryController::FocusCameraAt(float height) {
    // Compared with the last accepted height, so small wobbles are ignored while slow growth still
    // adds up.
    if (std::abs(height - _oldPos) < TRESH_VAL) return;
    _oldPos = height;
    // A height of 2 gives 3.3, a height of 5 stays 5.
    _cameraTargetPosition = BASE_POSITION + Vec3(0, std::max(height, MIN_CAM_ORTHO_SIZE), 0);
}

void JunkpileSceneryController::OnFrame() {
    _timer.Tick(Time::Step());
    if (_focusOnPileHeight) FocusCameraAt(_pileheight->Height());
    auto& camera = _camera->Object();
    camera.SetPosition(MoveTowards(camera.Position(), _cameraTargetPosition, SPEED * Time::Step()));
    float y = camera.Position().y;
    // Up to there the ground stays in view.
    _camera->halfHeight = _shownBy->halfHeight = std::min(y, MAX_CAM_ORTHO_SIZE);
    // At y 8 the camera is 4 above the limit, so the backdrop rises by 1.
    constexpr float share = 0.25f;
    // During a question both look on from elsewhere.
    if (_backdropCamera && _shownBy->Object().LocalPosition() == Vec3(0))
        _backdropCamera->Object().SetPosition(_backdropStart + Vec3(0, std::max(0.0f, y - MAX_CAM_ORTHO_SIZE) * share, 0));
}

void JunkpileSceneryController::FocusOnDemolition(float height, float duration) {
    _focusOnPileHeight = false;
    // Not below 4, so the view stays at its widest during the demolition.
    FocusCameraAt(std::max(height, MAX_CAM_ORTHO_SIZE));
    _timer.AddEvent(duration, {this, [this] { FocusCameraAt(MAX_CAM_ORTHO_SIZE); }});
}

void JunkpileAudioController::OnCreated() {
    _pileController->ItemAnimating.Add({this, &JunkpileAudioController::OnAnimating});
    _pileController->ItemCountsInPile.Add({this, [this](JunkpileItem&) { _thudSoundEmitter->Play(); }});
    _pileController->ItemRemoved.Add({this, [this](JunkpileItem&) { _crashSoundEmitter->Play(); }});
}

void JunkpileAudioController::OnAnimating(JunkpileItem& item) {
    // An item without a sound stays silent.
    if (auto& sound = item.StackableItem->SoundEffect()) _animationSoundEmitter->PlayOneShot(sound);
}

REGISTER_TYPE(JunkpileSceneryController)
REGISTER_TYPE(JunkpileAudioController)

}

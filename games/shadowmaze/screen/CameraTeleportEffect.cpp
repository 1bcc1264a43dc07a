/*
 * Turns the time since activation into a part from 0 to 1, which drives both the angle of view and
 * the whiteness. The angles found at activation are the base of each frame's sum, so widening does
 * not pile up.
 */
#include "games/shadowmaze/screen/CameraTeleportEffect.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::ShadowMaze {

void CameraTeleportEffect::ActivateTeleportation() {
    _teleporting = true;
    _startFov = _camera->fieldOfView;
    _startPortraitFov = _camera->portraitFieldOfView;
}

void CameraTeleportEffect::ResetFOV() { Widen(0); }

void CameraTeleportEffect::OnFrame() {
    if (!_teleporting) return;
    _progress += Time::Step();
    float part = std::clamp(_progress / _duration, 0.0f, 1.0f);
    // From 60 to 110 degrees, half the time adds 25 and gives 85.
    Widen((_stretchedFov - _startFov) * part);
    _fadeFilter->SetColour({1, 1, 1, part});
    if (!_resetFOVAfterCompletion || _progress <= _duration) return;
    _teleporting = false;
    ResetFOV();
}

void CameraTeleportEffect::Widen(float degrees) {
    _camera->fieldOfView = _startFov + degrees;
    // An upright angle of 0 or less is left alone.
    if (_startPortraitFov > 0) _camera->portraitFieldOfView = _startPortraitFov + degrees;
}

REGISTER_TYPE(CameraTeleportEffect)

}

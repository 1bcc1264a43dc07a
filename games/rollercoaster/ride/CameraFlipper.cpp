/*
 * Blends the camera from its present place and focus to new ones, then keeps it aimed in each late
 * frame, since the object it belongs to goes on moving.
 */
#include "games/rollercoaster/ride/CameraFlipper.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(CameraFlipper)

void CameraFlipper::SetCameraPos(float duration, Vec3 positionOffset, Vec3 focusOffset) {
    // Starting from the present values lets a new view interrupt a running move without a jump.
    _startPosition = _camera->LocalPosition(), _startFocus = _focusOffset;
    _endPosition = positionOffset, _endFocus = focusOffset;
    _duration = duration, _progress = 0, _moving = true;
}

void CameraFlipper::OnLateFrame() {
    if (_moving) {
        _progress += Time::Step();
        // A duration of 0 would give smoothstep two equal edges, so it jumps straight to the end.
        float part = _duration > 0 ? glm::smoothstep(0.0f, _duration, _progress) : 1;
        _camera->SetLocalPosition(glm::mix(_startPosition, _endPosition, part));
        _focusOffset = glm::mix(_startFocus, _endFocus, part);
        // Ends only after a frame beyond the duration, where the part is exactly 1.
        _moving = _progress <= _duration;
    }
    _camera->LookAt(Object().PointToWorld(_focusOffset), Object().Up());
}

}

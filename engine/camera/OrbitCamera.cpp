#include "engine/camera/OrbitCamera.h"

#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(OrbitCamera)

void OrbitCamera::OnStarted() {
    Vec3 way = target ? target->Position() + offset - Object().Position() : Vec3(0);
    if (glm::length(way) > 0.01f) {
        distance = glm::length(way);
        yaw = glm::degrees(std::atan2(way.x, way.z));
        pitch = glm::degrees(std::asin(glm::clamp(-way.y / distance, -1.0f, 1.0f)));
    }
    _shown = {yaw, pitch, distance};
}

/// What one finger pulls, and how much two spread. After a finger came or went it begins anew, so that nothing jumps.
void OrbitCamera::ReadFingers() {
    _pulled = Vec2(0), _pinch = 1;
    std::vector<Vec2> fingers;
    for (auto& touch : Input::Touches())
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) fingers.push_back(touch.position);
    if (fingers.empty() && Input::ButtonIsDown(0)) fingers.push_back(Input::PointerPosition());
    if (fingers.empty()) {
        _pulling = false, _fingers = 0;
        return;
    }
    if (_fingers == 0) _pulling = !Pointers::IsOverInterface(Input::Touches().empty() ? -1 : Input::Touches()[0].finger);
    bool same = std::exchange(_fingers, int(fingers.size())) == int(fingers.size());
    float spread = fingers.size() > 1 ? glm::distance(fingers[0], fingers[1]) : 0;
    if (same && _pulling && fingers.size() == 1) _pulled = Input::ToUnits(fingers[0] - _last);
    if (same && _pulling && spread > 1 && _spread > 1) _pinch = _spread / spread;
    _last = fingers[0], _spread = spread;
}

void OrbitCamera::TurnStep() {
    yaw += _pulled.x * degreesAcross / 720;
    pitch -= _pulled.y * degreesAcross / 720;
}

void OrbitCamera::ZoomStep() { distance *= _pinch * std::pow(0.9f, Input::Wheel().y); }

void OrbitCamera::OnLateFrame() {
    if (!target) return;
    ReadFingers();
    TurnStep();
    ZoomStep();
    pitch = glm::clamp(pitch, pitches.x, pitches.y);
    distance = glm::clamp(distance, distances.x, distances.y);
    if (Time::Step() > 0) _shown = Follow(_shown, {yaw, pitch, distance}, _speed, lag, Time::Step());
    Quat turn = FromEuler({_shown.y, _shown.x, 0});
    Object().SetPosition(target->Position() + offset - turn * Vec3(0, 0, _shown.z));
    Object().SetRotation(turn);
}

}

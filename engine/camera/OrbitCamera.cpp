/*
 * Turns touches, mouse and wheel into a wished yaw, pitch and distance, and lets a shown copy
 * trail after them to place the object round its target. With a target, the start reads all three
 * from where the object stands. A frame steers, then clamps, then follows, so that the shown
 * values head for a wish within the limits.
 */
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
        // From (0, 2, -5) to a point at the origin the way is (0, -2, 5), which gives yaw 0,
        // distance 5.39 and pitch 21.8; looking down is positive.
        pitch = glm::degrees(std::asin(glm::clamp(-way.y / distance, -1.0f, 1.0f)));
    }
    _shown = {yaw, pitch, distance};
}

/// One finger pulls the scene round, two spread to come closer. After a finger came or went it begins anew, so that nothing
/// jumps.
void OrbitCamera::Steer() {
    distance *= std::pow(0.9f, Input::Wheel().y);
    std::vector<Vec2> fingers;
    for (auto& touch : Input::Touches())
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) fingers.push_back(touch.position);
    if (fingers.empty() && Input::ButtonIsDown(0)) fingers.push_back(Input::PointerPosition());
    if (fingers.empty()) {
        _pulling = false, _fingers = 0;
        return;
    }
    // Decided as the first finger lands and kept until all are gone, so a drag that began on a
    // button doesn't become a pull half-way.
    if (_fingers == 0) _pulling = !Pointers::IsOverInterface(Input::Touches().empty() ? -1 : Input::Touches()[0].finger);
    bool same = std::exchange(_fingers, int(fingers.size())) == int(fingers.size());
    float spread = fingers.size() > 1 ? glm::distance(fingers[0], fingers[1]) : 0;
    if (same && _pulling && fingers.size() == 1) {
        Vec2 turn = Input::ToUnits(fingers[0] - _last) * degreesAcross / 720.0f;
        yaw += turn.x;
        pitch -= turn.y;
    }
    if (same && _pulling && spread > 1 && _spread > 1) distance *= _spread / spread;
    _last = fingers[0], _spread = spread;
}

void OrbitCamera::OnLateFrame() {
    if (!target) return;
    Steer();
    pitch = glm::clamp(pitch, pitches.x, pitches.y);
    distance = glm::clamp(distance, distances.x, distances.y);
    if (Time::Step() > 0) _shown = Follow(_shown, {yaw, pitch, distance}, _speed, lag, Time::Step());
    Quat turn = FromEuler({_shown.y, _shown.x, 0});
    Object().SetPosition(target->Position() + offset - turn * Vec3(0, 0, _shown.z));
    Object().SetRotation(turn);
}

}

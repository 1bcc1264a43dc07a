/*
 * Holds a camera at an offset from what it follows and turns it by dragging or by the look stick.
 * OnStarted works out the offsets that the late frame needs. There a ball is sent from the
 * followed point towards the camera's place: if it hits something, the camera stops at the
 * obstacle, otherwise it takes the full offset. Drags arrive as messages and the stick is read in
 * each frame; both end in UpdateRotation, and a held stick shuts out the drag.
 */
#include "world/garden/players/GardenCamera.h"

#include "engine/drawing/Screen.h"
#include "engine/maths/Vectors.h"
#include "engine/object/Layers.h"
#include "engine/time/Time.h"
#include "world/garden/GardenSingleton.h"

namespace Kelvex::Games::Garden {

using namespace Core::Messaging;
using GamesFramework::Utils::CursorController;

// Angles above 270 are those just below a full turn, so they get their own range: 300 becomes 320,
// 60 becomes 40, and 350 stays.
float ClampedPitch(float pitch) { return pitch > 270 ? glm::clamp(pitch, 320.0f, 361.0f) : glm::clamp(pitch, -1.0f, 40.0f); }

void GardenCamera::OnStarted() {
    _cameraOffset = {RightOffset, _cameraHeight, -_cameraDist};
    _lookAtOffset = {RightOffset, 0, 0};
    _raycastOffset = {RightOffset, 0, -_cameraDist};
    _cameraHeightOffset = {0, _cameraHeight, 0};
}

void GardenCamera::OnEnabled() { MessageBroker::Instance().SubscribeForMessage("Primary Input", *this); }
void GardenCamera::OnDisabled() { MessageBroker::Instance().UnsubscribeForMessage("Primary Input", *this); }

std::optional<Engine::Hit> GardenCamera::Hit() const {
    Vec3 along = Normalise(_following->Rotation() * _raycastOffset);
    if (along == Vec3(0)) return {};
    // The ball travels the length of the offset without its height: 4 back and 3 aside make 5.
    // Without a direction there is nothing to probe, and the caller uses the full offset.
    return Solid::Ball(_following->Position() + _cameraHeightOffset, COLLISION_RADIUS, along,
                       std::hypot(_cameraDist, RightOffset), {.layers = ~(1u << Layers::Unprobed)});
}

void GardenCamera::OnLateFrame() {
    if (!_following) return;
    Vec3 target = _following->Position();
    Quat turn = _following->Rotation();
    auto hit = Hit();
    Vec3 look = _lookAtOffset + _cameraHeightOffset;
    if (hit) {
        // The ball's centre when it touches, one radius off the surface, so that the camera does
        // not sit in the wall.
        Vec3 place = hit->point + hit->normal * COLLISION_RADIUS, aside = Normalise(turn * _lookAtOffset);
        Object().SetPosition(place);
        // The point looked at moves aside as far as the camera really stands. If an obstacle cuts
        // 0.5 aside down to 0.3, it also lies 0.3 aside, and the view stays straight ahead.
        look = {std::abs(glm::dot(place - target - _cameraHeightOffset, aside)), _cameraHeight, 0};
    } else {
        Object().SetPosition(target + turn * _cameraOffset);
    }
    // Eyes that sit on the target itself look where they were turned to.
    Vec3 seen = target + turn * look;
    if (!AreNear(seen, Object().Position())) Object().LookAt(seen);
    // Has to follow LookAt, which would otherwise overwrite this extra pitch.
    if (desiredPitch) Object().Turn({*desiredPitch, 0, 0});
}

void GardenCamera::UpdateRotation(float pitchChange, float yawChange) {
    Object().Turn({pitchChange, yawChange, 0});
    Vec3 euler = Object().Euler();
    // Turning about two axes can tilt the view, so the roll is set back to 0 along with the
    // clamping.
    Object().SetEuler({ClampedPitch(euler.x), euler.y, 0});
}

void GardenCamera::OnFrame() {
    if (!_rightJoystick || !_rightJoystick->IsHeld() || Time::Scale() == 0) return;
    // A stick fully to the right, a step of 0.02 and a screen 1000 wide give 60000 * 0.02 / 1000,
    // or 1.2 degrees.
    Vec2 turned = _rightJoystick->Direction() * (joystickLookSpeed * Time::Step()) / Vec2(Screen::Now().Size());
    UpdateRotation(-turned.y, turned.x);
}

void GardenCamera::Receive(const Message& message) {
    auto* input = dynamic_cast<const PrimaryInputMessage*>(&message);
    if (!input || (_rightJoystick && _rightJoystick->IsHeld())) return;
    auto cursor = GardenSingleton::Instance()->cursorController;
    // Stands before the next check so that letting go restores the cursor even over the UI or
    // while time stands still.
    if (input->KeyState == Core::Input::KeyState::Up && cursor) cursor->ShowCustomCursor();
    if (input->KeyState != Core::Input::KeyState::Dragging || input->OverUI || Time::Scale() == 0) return;
    if (cursor) cursor->ShowCustomGrabCursor();
    UpdateRotation(input->Delta.y * dragLookSpeed, -input->Delta.x * dragLookSpeed);
}

REGISTER_TYPE(GardenCamera)

}

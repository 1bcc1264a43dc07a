/*
 * Moves the camera in the space of the runner's parent, between a place for play and one for
 * questions. ChangeTo notes the orbit where the camera is now and starts a countdown; OnFrame runs
 * it down and blends towards the wanted place. Before StartGame OnFrame does nothing.
 */
#include "games/zazarudeda/stage/AvatarCameraController.h"

#include "engine/maths/Rotation.h"
#include "engine/time/Time.h"
#include "games/zazarudeda/runner/AvatarController.h"
#include "games/zazarudeda/runner/CollisionController.h"

namespace Kelvex::Games::ZazaruDeda {

void AvatarCameraController::StartGame() {
    _camera->SetParent(&*_avatarController->ParentTransform());
    _collisionController->OnObstacleImpact.Add({&*_cameraShaker, &Kelvex::Common::Utilities::ObjectShaker::StartShaking});
    _follows = true;
    OnFrame();
}

void AvatarCameraController::ChangeTo(bool playTime) {
    _playTime = playTime;
    _start = Orbit::Of(_camera->LocalPosition(), _camera->LocalRotation());
    _transitionProgress = _transitionDuration;
}

/// A screen that is turned has other places, also on the way.
void AvatarCameraController::OnFrame() {
    if (!_follows) return;
    _transitionProgress = std::max(_transitionProgress - Time::Step(), 0.0f);
    auto& state = _playTime ? _playTimeState : _questionTimeState;
    // The clamp above makes this comparison exact. It also keeps a duration of 0 from reaching the
    // division below.
    if (_transitionProgress == 0) {
        _camera->SetLocalPosition(state.Position);
        _camera->SetLocalRotation(FromEuler(state.Rotation));
        return;
    }
    auto end = Orbit::Of(state.Position, FromEuler(state.Rotation));
    float t = glm::smoothstep(0.0f, 1.0f, 1 - _transitionProgress / _transitionDuration);
    // Half-way it is above the child's shoulder, nearer than the houses.
    constexpr float near = 1.8f, high = 3.2f;
    // The rise is 0 at both ends and 1 at t = 0.5, where distance and height are exactly near and
    // high; at t = 0.25 it is 0.75.
    float above = 4 * t * (1 - t), angle = std::lerp(_start.angle, end.angle, t);
    float away = std::lerp(std::lerp(_start.away, end.away, t), near, above);
    Vec3 at(away * std::sin(angle), std::lerp(std::lerp(_start.height, end.height, t), high, above), away * std::cos(angle));
    _camera->SetLocalPosition(at);
    _camera->SetLocalRotation(LookRotation(Vec3(0, std::lerp(_start.aim, end.aim, t), 0) - at));
}

AvatarCameraController::Orbit AvatarCameraController::Orbit::Of(Vec3 position, Quat rotation) {
    float away = glm::length(Vec2(position.x, position.z));
    Vec3 gaze = rotation * Vec3(0, 0, 1);
    // The aim follows the gaze to the middle: from height 3 and 4 away, falling 1 for every 2
    // forward, it meets height 1.
    return {std::atan2(position.x, position.z), away, position.y, position.y + gaze.y / glm::length(Vec2(gaze.x, gaze.z)) * away};
}

REGISTER_TYPE(CameraState)
REGISTER_TYPE(AvatarCameraController)

}

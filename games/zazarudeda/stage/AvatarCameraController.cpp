#include "games/zazarudeda/stage/AvatarCameraController.h"

#include "core/helpers/VectorExtensions.h"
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
    _startPosition = _camera->LocalPosition();
    _startRotation = _camera->LocalRotation();
    _transitionProgress = _transitionDuration;
}

/// A screen that is turned has other places, also on the way.
void AvatarCameraController::OnFrame() {
    if (!_follows) return;
    _transitionProgress = std::max(_transitionProgress - Time::Step(), 0.0f);
    float t = 1 - _transitionProgress / _transitionDuration;
    auto& end = _playTime ? _playTimeState : _questionTimeState;
    _camera->SetLocalPosition(GamesFramework::Utils::Vector3Extensions::SmoothStep(_startPosition, end.Position, t));
    _camera->SetLocalRotation(glm::slerp(_startRotation, FromEuler(end.Rotation), t));
}

REGISTER_TYPE(CameraState)
REGISTER_TYPE(AvatarCameraController)

}

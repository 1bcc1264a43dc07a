#pragma once
#include "core/effects/ObjectShaker.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

class AvatarController;
class CollisionController;

/// A place of the camera, as seen from the middle of the street beside the runner; angles in degrees.
struct CameraState {
    Vec3 Position{0}, Rotation{0};
    DESCRIBE(CameraState, (), Position, Rotation)
};

/// Runs along: behind the child in play, and before it, looking into its face, while it answers.
class AvatarCameraController : public Component {
public:
    /// The runner is there.
    void StartGame();
    void ApplyPlayTimeCamera() { ChangeTo(true); }
    void ApplyQuestionTimeCamera() { ChangeTo(false); }
    void OnFrame() override;

private:
    void ChangeTo(bool playTime);

    Ref<AvatarController> _avatarController;
    Ref<CollisionController> _collisionController;
    Ref<SceneObject> _camera;
    CameraState _questionTimeState, _playTimeState;
    Ref<Kelvex::Common::Utilities::ObjectShaker> _cameraShaker;
    /// In seconds.
    float _transitionDuration = 0.8f;

    bool _follows = false, _playTime = false;
    /// What is left of the way to its place, in seconds.
    float _transitionProgress = 0;
    Quat _startRotation{1, 0, 0, 0};
    Vec3 _startPosition{0};
    DESCRIBE(AvatarCameraController, (Component), _avatarController, _collisionController, _camera, _questionTimeState, _playTimeState,
             _cameraShaker, _transitionDuration)
};

}

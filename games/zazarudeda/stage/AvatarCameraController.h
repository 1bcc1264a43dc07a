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

/// Runs along: behind the child in play, and before it, looking into its face, while it answers. From one to the other it
/// flies over the child's head and never loses sight of it.
class AvatarCameraController : public Component {
public:
    /// The runner is there.
    void StartGame();
    void ApplyPlayTimeCamera() { ChangeTo(true); }
    void ApplyQuestionTimeCamera() { ChangeTo(false); }
    void OnFrame() override;

private:
    /// A camera's place as seen from the child: on which side, in radians, how far away and how high, and how high above the
    /// child's place it looks.
    struct Orbit {
        float angle = 0, away = 0, height = 0, aim = 0;
        static Orbit Of(Vec3 position, Quat rotation);
    };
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
    Orbit _start;
    DESCRIBE(AvatarCameraController, (Component), _avatarController, _collisionController, _camera, _questionTimeState, _playTimeState,
             _cameraShaker, _transitionDuration)
};

}

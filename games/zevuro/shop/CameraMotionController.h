#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::ZeVuro {
using namespace Engine;

class ZeVuroMultiplayer;

/// Carries the camera behind the learner's trolley: it swings round as that turns, and comes closer when something is between
/// and while a question is up.
class CameraMotionController : public Component {
public:
    /// After all that moves.
    static constexpr int order = 900;
    /// How far away it is, in metres.
    float CameraDist = 2.5f;

    void QuestionTimeStart() { Glide(QUESTION_DISTANCE); }
    void PlayTimeStart() { Glide(_playDistance); }

    void OnCreated() override { _playDistance = CameraDist; }
    void OnLateFrame() override;

private:
    static constexpr float QUESTION_DISTANCE = 1.5f;
    void Glide(float distance);

    Ref<ZeVuroMultiplayer> _multiplayer;
    float _cameraHeight = 1.5f;
    /// From the trolley towards the camera.
    Vec3 _cameraAngle{0, 0, 1};

    /// While one drives.
    float _playDistance = 0;
    /// On the way from one distance to another, for a second.
    float _from = 0, _to = 0, _movementProgress = 1;
    DESCRIBE(CameraMotionController, (Component), _multiplayer, _cameraHeight, CameraDist, _cameraAngle)
};

}

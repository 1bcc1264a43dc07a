#pragma once
#include "engine/animation/Animate.h"
#include "games/shadowmaze/doors/Doorway.h"

namespace Kelvex::Games::Labyrinth {
using namespace Engine;

/// A garden gate that swings open, away from whoever comes near: the child or the rabbit.
class LabyrinthDoorway : public ShadowMaze::Doorway, public ITriggerBegin, public ITriggerEnd {
public:
    void OnStarted() override;
    void OnDisabled() override { doorMovementTween.Stop(); }
    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;

    /// How far it is open, in degrees; to the other side below 0.
    float Angle() const { return _angle; }
    void SetAngle(float degrees);

private:
    void Open(bool handleOnLeft, bool forPlayer);
    void Close(bool forPlayer);
    void Swing(float angle, Callback<> then);

    Ref<SceneObject> _doorCenterTf;
    /// Turns the other way, when there is one.
    Ref<SceneObject> _otherWing;
    float _doorRotationAmount = 90;

    Animation doorMovementTween;
    Vec3 closedRotation{0};
    float _angle = 0;
    bool openingDoorForPlayer = false, _isPlayerNear = false;
    DESCRIBE(LabyrinthDoorway, (Doorway), _doorCenterTf, _otherWing, _doorRotationAmount)
};

}

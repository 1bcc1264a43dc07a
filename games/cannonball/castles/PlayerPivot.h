#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

/// Turns the player from one castle to the next, always to the right.
class PlayerPivot : public Component {
public:
    /// To an angle, in so many seconds.
    void StartRotating(float target, float duration);
    bool IsRotating() const { return _rotationProgress < 1; }
    void OnFrame() override;

private:
    float _rotationProgress = 1, _rotationDuration = 1, _startRotation = 0, _targetRotation = 0;
    DESCRIBE(PlayerPivot, (Component))
};

/// A place where castles stand.
class CastleSlot : public Component {
public:
    SceneObject& CastleParent() const { return *_castleOrigin; }
    /// To which angle the player turns for it.
    float CameraRotation() const { return Object().Euler().y; }

private:
    Ref<SceneObject> _castleOrigin;
    DESCRIBE(CastleSlot, (Component), _castleOrigin)
};

}

#pragma once
#include "engine/animation/Animate.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// Keeps its object looking at a target. While the target stands still it glances at things round it: eyes, cannons,
/// curious animals.
///
///     _eyes->AimAt(*butterfly);
class ObjectAimer : public Component {
public:
    Ref<SceneObject> Target() const { return target; }
    /// None stops it after its present turn.
    void SetTarget(Ref<SceneObject> value);
    void AimAt(Ref<SceneObject> value) { SetTarget(value); }
    void Deactivate() { SetTarget(nullptr); }

    void OnLateFrame() override;

private:
    void TurnTo(Vec3 point);
    Vec3 PointNearTarget() const;

    Ref<SceneObject> target;
    /// What a turn takes, in seconds, and how far beside the target it glances.
    float lookSpeed = 2, lookRange = 1;
    Vec3 previousTargetPos{-INFINITY};
    Animation lookTween;
    DESCRIBE(ObjectAimer, (Component), target, lookSpeed, lookRange, AimAt, Deactivate)
};

}

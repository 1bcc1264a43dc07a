#pragma once
#include "engine/physics/SolidColliders.h"

namespace Engine {

/// A body that walks: an upright capsule that slides along what it meets, climbs steps and gentle slopes, and
/// is never pushed. Nothing pulls it down but the way that it is given, so on level ground it keeps its
/// height.
///
///     - name: Child
///       Walker: {centre: [0, .6, 0], radius: .25, height: 1.2}
///
///     walker->Walk(speed * Time::Step() + Vec3(0, -0.1f, 0));
class Walker : public CapsuleCollider {
public:
    /// The highest step that it climbs, and the steepest slope, in degrees.
    float step = 0.3f, steepest = 45;

    /// As far as that goes; gives the way that it went.
    Vec3 Walk(Vec3 way);
    /// Whether the last way ended on something to stand on.
    bool IsOnGround() const { return _onGround; }

    DESCRIBE(Walker, (CapsuleCollider), step, steepest)

private:
    struct Feet;
    bool _onGround = false;
};

}

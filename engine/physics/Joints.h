#pragma once
#include "engine/physics/Body.h"

namespace Engine {

/// Ties the body on its object to another one, or to the spot, as both stand when it comes to life; that may
/// be in the middle of a game. It ends with either of them, or when it is switched off. What is tied together
/// doesn't bump into each other. Solid and flat bodies can both be tied, each to its like.
///
///     - name: Bucket
///       at: [0, 1, 0]
///       FlatBox: {}
///       FlatBody: {}
///       Rod: {to: Hook, slack: true}        # hangs from the hook by a rope
class Joint : public Component {
public:
    /// What it is tied to; the spot where it is when there is none.
    Ref<Body> to;
    /// Where it is fixed, in the object's own space.
    Vec3 point{0};

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBE(Joint, (Component), to, point)

private:
    friend class Simulation;
    Ref<Body> _own, _other;
    bool _isToSpot = false;
    /// The same point, or a rod's other end, as the other body sees it.
    Vec3 _otherPoint{0};
    float _length = 0;
};

/// The two share a point and turn about it.
class Hinge : public Joint {
public:
    /// For solid things, the only axis about which they turn, as a door does; every way when 0.
    Vec3 axis{0};
    DESCRIBE(Hinge, (Joint), axis)
};

/// The two keep their distance.
class Rod : public Joint {
public:
    /// Where it is fixed to the other one, in its space; for the spot, in the world.
    Vec3 end{0};
    /// A rope or chain: they may come nearer.
    bool slack = false;
    DESCRIBE(Rod, (Joint), end, slack)
};

}

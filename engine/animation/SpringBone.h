#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// What springy things can't swing through: a ball round its object, or a capsule along its y.
class SpringCollider : public Component {
public:
    float radius = 0.1f, height = 0;
    /// Takes a ball of that size out of it.
    Vec3 PushOut(Vec3 centre, float size) const;
    DESCRIBE(SpringCollider, (Component), radius, height)
};

/// Lags behind what carries it, and swings: plaits, tails, tassels. For a chain, hang one below the other.
///
///     - {name: Tail, at: [0, .1, -.25], SpringBone: {end: [0, -.3, 0]}, Shape: {…}}
///
/// While the game is paused it keeps still.
class SpringBone : public Component {
public:
    /// After everything that moves the body.
    static constexpr int order = -800;
    /// Where its tip is at rest, and how thick it is there.
    Vec3 end{0, -0.1f, 0};
    float radius = 0.03f;
    /// How strongly it goes back to rest, and how much of its speed it loses, in a sixtieth of a second.
    float stiffness = 0.07f, drag = 0.1f;
    std::vector<Ref<SpringCollider>> colliders;

    void OnCreated() override { _rest = Object().LocalRotation(); }
    void OnEnabled() override;
    void OnLateFrame() override;
    DESCRIBE(SpringBone, (Component), end, radius, stiffness, drag, colliders)

private:
    /// As it would hang from what carries it now.
    Quat Carried() const;
    Vec3 Way(Quat carried) const;
    Quat _rest{1, 0, 0, 0};
    /// The tip in the world, now and one step before.
    Vec3 _tip{0}, _before{0};
};

}

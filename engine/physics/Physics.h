#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Layers.h"

/// Things that fall, roll, bump into each other and notice who is inside them: solid ones, and flat ones for
/// games that are played along x and y.
///
///     - name: Ball
///       SphereCollider: {radius: .2}         # its outside: SolidColliders.h, FlatColliders.h, Surface.h
///       RigidBody: {mass: 2}                 # what moves it: Body.h, Joints.h; for those who walk, Walker.h
///
///     class Goal : public Component, public ITriggerBegin {                          // PhysicsHooks.h
///         void OnTriggerBegin(Contact& contact) override { Count(contact.other); }
///     };
///     if (auto hit = Solid::Ray(from, along, 5)) Bark(hit->point);                   // Questions.h
///
/// How it works everywhere stands here; scenes set it with a `PhysicsSettings`.
namespace Engine::Physics {

struct Rules {
    /// In metres a second, each second.
    Vec3 gravity{0, -9.81f, 0};
    /// How often a step goes over all that pushes each other: more make heaps firmer, and slower.
    int rounds = 10;
    /// For each layer, those that it passes through.
    std::array<unsigned, 32> ignored{};
};
Rules& Now();

/// Lets all things of two layers pass through each other unnoticed, or meet again.
void Ignore(int layer, int other, bool ignored = true);

// For the frame loop.
/// Before the fixed steps of a frame: objects that were shown between two steps go back to the last one.
void BeginSteps();
/// Moves everything on, then tells what touches.
void Step();
/// After the fixed steps of a frame: shows moving things where they are by now.
void EndSteps();

}

namespace Engine {

/// Changes how physics works for as long as it is live; then everything is as it was before.
///
///     - name: Rules
///       PhysicsSettings: {gravity: [0, -3, 0], ignoring: [[Balls, Ghosts], [Ghosts]]}
class PhysicsSettings : public Component {
public:
    static constexpr int order = -900;

    std::optional<Vec3> gravity;
    /// The fixed step, in seconds.
    std::optional<float> step;
    std::optional<int> rounds;
    /// The layers of each list pass through each other; one alone, through itself.
    std::vector<LayerMask> ignoring;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBE(PhysicsSettings, (Component), gravity, step, rounds, ignoring)

private:
    Physics::Rules _before;
    float _stepBefore = 0;
};

}

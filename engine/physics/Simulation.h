#pragma once
#include "engine/physics/Contacts.h"

namespace Engine {

class Joint;

/// What a pointer meets in the scene: the nearest thing, seen through the cameras from the last one drawn
/// back.
SceneObject* FindUnderPointer(Vec2 pixel);

/// Keeps what a library knows in step with the objects, and tells components what touches. There is one for
/// solid things and one for flat ones; both begin with the first collider or body.
class Simulation {
public:
    static Simulation& Of(bool flat);
    /// Those that have begun.
    static std::vector<Simulation*> Running();

    Simulation(std::unique_ptr<Space> space, bool flat);
    ~Simulation();
    bool IsFlat() const { return _flat; }
    /// Those that are live.
    const std::vector<Collider*>& Colliders() const { return _colliders; }

    void Join(Collider& collider);
    void Leave(Collider& collider);
    void Refit(Collider& collider);
    void Join(Body& body);
    void Leave(Body& body);
    void Join(Joint& joint);
    void Leave(Joint& joint);

    /// The library, with everything where it is at this moment.
    Space& Ask() {
        Follow();
        return *_space;
    }
    /// What touches the pieces, in the order of its making and each once; how many fitted in. When they are
    /// those of a collider, only what it may meet.
    int FindIn(std::span<const Piece> pieces, const Pose& pose, std::span<Hit> found, const Among& among,
               const Collider* of = nullptr);

    void Step(float seconds);
    void BeginSteps();
    void EndSteps(float part);

private:
    /// A joint, and what holds it while both things are there.
    struct Bond {
        Joint* joint;
        Thing* one = nullptr;
        Thing* other = nullptr;
        std::unique_ptr<Tie> tie;
    };

    void Follow();
    void FollowObject(Thing& thing);
    bool IsRefitted(const Thing& thing) const;
    void Rebuild();
    void Make(SceneObject& anchor, Body* body, std::vector<Collider*> colliders, bool trigger);
    void Forget(Thing* thing);
    Thing* FindThing(const Ref<Body>& body) const;
    void Bind(Bond& bond);
    void PrepareBody(Body& body, float seconds);
    void ReadBody(Body& body);
    void Show(Body& body, const Pose& pose);
    void EndBetween(Body& body);

    /// The triggers that a body flew through within the step.
    void AddPassed(Body& body);

    std::unique_ptr<Space> _space;
    std::vector<Collider*> _colliders;
    std::vector<Body*> _bodies;
    std::vector<std::unique_ptr<Thing>> _things;
    std::vector<Bond> _bonds;
    std::vector<Touching> _touching;
    Contacts _contacts;
    bool _flat, _stale = false;
    unsigned _seenMoves = 0;
};

}

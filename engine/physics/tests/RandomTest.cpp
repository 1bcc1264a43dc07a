/*
 * Shakes a crowd of colliders, bodies and rods with random changes and checks that no speed turns
 * into NaN and that beginnings and ends balance. The test calls Meddle and Step in turn, and the
 * hooks of a Meddler now and then call Meddle too, so changes also strike while events are being
 * told. Chance comes from Dice alone, whose state starts at the same number in each test.
 */
#include "engine/physics/Joints.h"
#include "engine/physics/Walker.h"
#include "engine/physics/tests/PhysicsFixture.h"
#include "engine/random/Random.h"

using namespace Engine;

namespace {

/// Counts what it is told, and now and then does something about it.
struct Meddler : Component, ITriggerBegin, ITriggerEnd, IContactBegin, IContactEnd {
    // Must be set before an event arrives, as Count calls it unchecked and an empty function would
    // throw.
    std::function<void()> meddle;
    int triggers = 0, contacts = 0;
    void Count(int& open, int by) {
        // What began before it was switched off may still end.
        open = std::max(open + by, 0);
        // Comes last, since it may destroy this component.
        meddle();
    }
    void OnTriggerBegin(Contact&) override { Count(triggers, 1); }
    void OnTriggerEnd(Contact&) override { Count(triggers, -1); }
    void OnContactBegin(Contact&) override { Count(contacts, 1); }
    void OnContactEnd(Contact&) override { Count(contacts, -1); }
    // What is switched off hears no ends, so open counts would never come down again.
    void OnDisabled() override { triggers = contacts = 0; }
};

struct RandomTest : PhysicsTest {
    std::uint32_t state = 7;
    // The unsigned product wraps round at 32 bits. The upper 16 bits are taken, so the number is
    // never negative and the result lies from 0 to sides - 1.
    int Dice(int sides) { return int((state = state * 1664525u + 1013904223u) >> 16) % sides; }
    // A small space, at most 5.9 by 3.9 by 0.8, so that things often meet.
    Vec3 Place() { return {float(Dice(60)) * 0.1f, float(Dice(40)) * 0.1f, float(Dice(3)) * 0.4f}; }

    void Add(bool flat) {
        auto& object = Create("Thing", Place());
        // One in three becomes a child of a thing already there. Its own collider is added only
        // later, so it cannot pick itself.
        if (Dice(3) == 0)
            if (auto things = World::Now().FindAll<Collider>(); !things.empty())
                object.SetParent(&things[std::size_t(Dice(int(things.size())))]->Object());
        auto add = [&](auto& collider) { collider.SetTrigger(Dice(3) == 0); };
        // Solid shapes have the numbers 0 to 2, flat ones 3 to 5.
        switch (Dice(3) + 3 * flat) {
            case 0:
                add(object.Add<BoxCollider>());
                break;
            case 1:
                add(object.Add<SphereCollider>());
                break;
            case 2:
                add(object.Add<Walker>());
                break;
            case 3:
                add(object.Add<FlatBox>());
                break;
            case 4:
                add(object.Add<FlatCircle>());
                break;
            default:
                add(object.Add<FlatOutline>());
                // The third point lies inside the line from (1, 0) to (0, 1), so the outline is
                // not convex.
                object.Find<FlatOutline>()->SetPoints({{0, 0}, {1, 0}, {0.3f, 0.3f}, {0, 1}});
        }
        if (Dice(2))
            (flat ? static_cast<Body&>(object.Add<FlatBody>()) : object.Add<RigidBody>()).kind =
                BodyKind(Dice(3));
        // A rod is added only where the object or one above it has a body to hold.
        if (Dice(4) == 0 && object.FindInParents<Body>()) object.Add<Rod>().slack = Dice(2);
        object.Add<Meddler>().meddle = [this, flat] {
            if (Dice(20) == 0) Meddle(flat);
        };
    }

    void Meddle(bool flat) {
        // Inactive things are included, or those switched off could never be switched on again.
        auto things = World::Now().FindAll<Collider>(Also::Inactive);
        // Below 30 colliders the scene only grows; changes and destruction start from there.
        if (things.size() < 30) return Add(flat);
        auto& thing = *things[std::size_t(Dice(int(things.size())))];
        auto& object = thing.Object();
        auto body = object.Find<Body>();
        switch (Dice(12)) {
            case 0:
                return Destroy(object);
            case 1:
                return Destroy(thing);
            case 2:
                return object.SetActive(!object.IsActive());
            case 3:
                return thing.SetOn(!thing.IsOn());
            case 4:
                return thing.SetTrigger(!thing.IsTrigger());
            case 5:
                // One move in twenty goes to a place that is not a number, which must not spread
                // into the speeds checked at the end.
                return object.SetPosition(Dice(20) ? Place() : Vec3(std::nanf("")));
            // From 0 to 1.6, so things may also shrink to nothing.
            case 6:
                return object.SetLocalScale(0.2f * float(Dice(9)));
            case 7:
                return object.SetParent(nullptr);
            case 8:
                return body ? void(body->kind = BodyKind(Dice(3))) : void();
            case 9:
                return body ? body->GoTo(Place()) : void();
            case 10:
                return body ? body->SetOn(!body->IsOn()) : void();
            default: {
                std::array<Hit, 5> hits;
                thing.FindTouching(hits, {.triggers = true});
                if (!body) return;
                // From 0 to 3, so a mass of zero is tried too.
                body->mass = float(Dice(4));
                body->Push({float(Dice(9)) - 4, float(Dice(9)), 0}, Place());
            }
        }
    }
};

TEST_F(RandomTest, WhateverHappensEveryBeginningHasItsEnd) {
    for (bool flat : {false, true}) {
        for (int i = 0; i < 3000; ++i) {
            Meddle(flat);
            Step();
        }
        auto all = World::Now().FindAll<Meddler>();
        ASSERT_FALSE(all.empty());
        for (auto& body : World::Now().FindAll<Body>(Also::Inactive))
            EXPECT_FALSE(glm::any(glm::isnan(body->Velocity())));
        // Each alone, nothing can touch any more.
        for (auto& meddler : all) meddler->meddle = [] {};
        for (auto& collider : World::Now().FindAll<Collider>()) collider->SetOn(false);
        // Gives the ends caused by switching off time to be told.
        Step(2);
        for (auto& meddler : all)
            EXPECT_TRUE(!meddler || meddler->triggers + meddler->contacts == 0)
                << meddler->triggers << meddler->contacts;
        for (auto& meddler : World::Now().FindAll<Meddler>(Also::Inactive)) Destroy(meddler->Object());
        World::Now().RunDestruction();
    }
}

}

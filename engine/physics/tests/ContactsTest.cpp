/*
 * Tests which trigger and contact hooks are called, in which order and with what data, for flat
 * and solid things alike. AddThing gives each thing a Listener that appends what it hears to a
 * string; the tests step the world and compare that string. With onBegin a test can act from
 * inside a hook. Gravity is off, so things meet only where they are placed or sent, and each round
 * destroys its things because the next one uses the same World.
 */
#include <ctime>

#include "engine/physics/tests/PhysicsFixture.h"

using namespace Engine;

namespace {

/// Writes down what it hears: "T+" a trigger begins, "T." it stays, "T-" it ends; C for contacts.
struct Listener : Component, ITriggerBegin, ITriggerStay, ITriggerEnd, IContactBegin, IContactEnd {
    std::string heard;
    std::function<void(Contact&)> onBegin;
    void OnTriggerBegin(Contact& contact) override { Hear("T+", contact); }
    void OnTriggerStay(Contact&) override {
        // Staying is told again and again; a run of it is written once, so the string does not
        // depend on the number of steps.
        if (!heard.ends_with("T.")) heard += "T.";
    }
    void OnTriggerEnd(Contact&) override { heard += "T-"; }
    void OnContactBegin(Contact& contact) override { Hear("C+", contact); }
    void OnContactEnd(Contact&) override { heard += "C-"; }
    void Hear(const char* what, Contact& contact) {
        // Written before onBegin runs, since that may destroy this very listener.
        heard += what;
        if (onBegin) onBegin(contact);
    }
};

struct ContactsTest : PhysicsTest {
    // Runs after the base constructor has emptied the process-wide values, which would otherwise
    // wipe out the setting.
    ContactsTest() { Physics::Now().gravity = Vec3(0); }

    /// A ball or circle on a body of that kind, or on none.
    static Listener& AddThing(bool flat, std::optional<BodyKind> kind, bool trigger, Vec3 at) {
        auto& object = Create("Thing", at);
        Collider& collider =
            flat ? static_cast<Collider&>(object.Add<FlatCircle>()) : object.Add<SphereCollider>();
        collider.SetTrigger(trigger);
        // Without a kind the thing is a bare collider with no body.
        if (kind) (flat ? static_cast<Body&>(object.Add<FlatBody>()) : object.Add<RigidBody>()).kind = *kind;
        return object.Add<Listener>();
    }
};

TEST_F(ContactsTest, EachPairIsToldOfItsBeginningAndOfItsEndHoweverItEnds) {
    std::vector<std::optional<BodyKind>> kinds{BodyKind::Free, BodyKind::Moved, BodyKind::Standing,
                                               std::nullopt};
    enum { Destroyed, SwitchedOff, MovedAway };
    for (bool flat : {false, true})
        for (bool trigger : {false, true})
            for (auto first : kinds)
                for (auto second : kinds)
                    for (int end : {Destroyed, SwitchedOff, MovedAway}) {
                        // Names the failing one of the 192 combinations; 3 stands for no body.
                        SCOPED_TRACE(testing::Message()
                                     << (flat ? "flat" : "solid") << (trigger ? " trigger " : " contact ")
                                     << (first ? int(*first) : 3) << " with " << (second ? int(*second) : 3)
                                     << ", ended by " << end);
                        auto& a = AddThing(flat, first, trigger, Vec3(0));
                        // Two radii of 0.5 reach across 0.9, so the pair touches from the first
                        // step.
                        auto& b = AddThing(flat, second, false, {0.9f, 0, 0});
                        // The first way of ending destroys b before the round tidies up, so a Ref
                        // is kept for that in place of the bare reference.
                        Ref<SceneObject> gone = b.Object();
                        Step(3);
                        if (end == Destroyed) Destroy(b.Object());
                        if (end == SwitchedOff) b.Object().SetActive(false);
                        if (end == MovedAway) b.Object().SetPosition({0, 50, 0});
                        World::Now().RunDestruction();
                        Step(3);
                        // A trigger notices any kind, even a standing thing beside one without a
                        // body. A solid contact needs at least one free body, so moved with
                        // standing stays silent.
                        bool meets = trigger || first == BodyKind::Free || second == BodyKind::Free;
                        std::string whole = trigger ? "T+T.T-" : meets ? "C+C-" : "";
                        EXPECT_EQ(a.heard, whole);
                        // Only a thing that was moved away can still be asked: a destroyed b must
                        // not be read, and one switched off hears no end. The order of the test
                        // keeps b.heard unread in both cases.
                        EXPECT_TRUE(end != MovedAway || b.heard == whole) << b.heard;
                        Destroy(a.Object());
                        Destroy(gone);
                        World::Now().RunDestruction();
                    }
}

TEST_F(ContactsTest, TheBodyHearsWhatItsPartsMeetAndNotTheseOfEachOther) {
    for (bool flat : {false, true}) {
        auto& whole = AddThing(flat, BodyKind::Free, false, Vec3(0));
        auto& feeler = AddThing(flat, {}, true, {1.5f, 0, 0});
        feeler.Object().SetParent(&whole.Object());
        // Overlaps the ball of its own parent, 0.8 away, yet parts of one body must not report
        // each other.
        auto& horn = AddThing(flat, {}, false, {0, 0.8f, 0});
        horn.Object().SetParent(&whole.Object());
        Step(3);
        EXPECT_EQ(whole.heard + feeler.heard + horn.heard, "");
        // Reaches only the feeler, 0.8 away. The body above the feeler hears of it too, the horn
        // beside it does not.
        auto& other = AddThing(flat, {}, false, {2.3f, 0, 0});
        Step();
        EXPECT_EQ(whole.heard, "T+");
        EXPECT_EQ(feeler.heard, "T+");
        EXPECT_EQ(other.heard, "T+");
        EXPECT_EQ(horn.heard, "");
        for (auto* one : {&whole, &other}) Destroy(one->Object());
        World::Now().RunDestruction();
    }
}

TEST_F(ContactsTest, HooksMaySwitchAndDestroyWhatTheyLike) {
    for (bool flat : {false, true}) {
        auto& coin = AddThing(flat, {}, true, Vec3(0));
        // Both stand 0.5 from the coin and meet it in the same step. Being moved bodies, they have
        // no solid contact with each other.
        auto& child = AddThing(flat, BodyKind::Moved, false, {0.5f, 0, 0});
        auto& rival = AddThing(flat, BodyKind::Moved, false, {-0.5f, 0, 0});
        // Taken by the first one: nobody else gets it, not even in the same step.
        coin.onBegin = [&](Contact&) { Destroy(coin.Object()); };
        Ref<Listener> taken = coin;
        Step(2);
        EXPECT_FALSE(taken);
        EXPECT_EQ(child.heard + rival.heard, "");

        // What turns from solid to trigger tells anew what it touches.
        auto& door = AddThing(flat, {}, false, {0, 5, 0});
        auto& ball = AddThing(flat, BodyKind::Free, false, {0.9f, 5, 0});
        door.onBegin = [&](Contact& contact) { contact.own->SetTrigger(true); };
        Step(3);
        // Within a step beginnings are told before ends: the new trigger touch comes first, then
        // the end of the solid one.
        EXPECT_EQ(door.heard, "C+T+C-T.");
        // Switches off the listener and not the collider, so the touch still ends, but only the
        // ball hears it.
        door.SetOn(false);
        ball.Object().SetPosition({0, -50, 0});
        Step();
        EXPECT_EQ(door.heard, "C+T+C-T.") << "what is off hears nothing";
        EXPECT_TRUE(ball.heard.ends_with("T-"));
        for (auto* one : {&child, &rival, &door, &ball}) Destroy(one->Object());
        World::Now().RunDestruction();
    }
}

TEST_F(ContactsTest, AContactSaysHowFastAndWhere) {
    for (bool flat : {false, true}) {
        auto& wall = AddThing(flat, {}, false, Vec3(0));
        // The gap is 0.05 and the ball covers 0.08 a step, so they meet at once.
        auto& ball = AddThing(flat, BodyKind::Free, false, {1.05f, 0, 0});
        ball.Object().Find<Body>()->SetVelocity({-4, 0, 0});
        int told = 0;
        auto check = [&](float side) {
            // The count is shared by reference, but side is copied, as it is gone once check
            // returns.
            return [&told, side](Contact& contact) {
                ++told;
                // Speed is that of the other as seen from the listener: -4 for the wall, 4 for the
                // ball. The normal points from the other towards the listener.
                EXPECT_NEAR(contact.speed.x, -4 * side, 0.3f);
                ASSERT_EQ(contact.points.size(), 1u);
                EXPECT_NEAR(contact.points[0].at.x, 0.5f, 0.05f);
                EXPECT_NEAR(contact.points[0].normal.x, -side, 0.01f);
            };
        };
        wall.onBegin = check(1);
        ball.onBegin = check(-1);
        Step(5);
        // Without this the test would pass if no hook were called at all.
        EXPECT_EQ(told, 2);
        Destroy(wall.Object());
        Destroy(ball.Object());
        World::Now().RunDestruction();
    }
}

TEST_F(ContactsTest, AFastMarbleMeetsEveryGemOnItsWay) {
    for (bool flat : {false, true}) {
        auto& marble = AddThing(flat, BodyKind::Free, false, Vec3(0));
        marble.Object().SetLocalScale(0.2f);
        for (int i = 1; i <= 20; ++i)
            AddThing(flat, {}, true, {0.53f * float(i), 0.1f, 0}).Object().SetLocalScale(0.1f);
        // 0.8 a step, while the gems are 0.1 wide and 0.53 apart, so whole gems lie between two
        // positions of the marble and the way between must be searched. 20 steps cover 16, past
        // the last gem at 10.6.
        marble.Object().Find<Body>()->SetVelocity({40, 0, 0});
        Step(20);
        int begun = 0, ended = 0;
        // Both signs occur only in the names of beginnings and ends, so counting them is enough.
        for (char heard : marble.heard) begun += heard == '+', ended += heard == '-';
        EXPECT_EQ(begun, 20);
        EXPECT_EQ(ended, 20);
        for (auto& listener : World::Now().FindAll<Listener>()) Destroy(listener->Object());
        World::Now().RunDestruction();
    }
}

TEST_F(ContactsTest, LayersAndSingleThingsCanIgnoreEachOther) {
    for (bool flat : {false, true}) {
        auto& ghost = AddThing(flat, BodyKind::Free, false, Vec3(0));
        auto& wall = AddThing(flat, {}, false, {0.9f, 0, 0});
        ghost.Object().SetLayer(Layers::Use("Ghosts"));
        auto& rules = SceneObject::Create("Rules").Add<PhysicsSettings>();
        // The component is off while its list is filled, so the rules are complete when it is
        // switched on.
        rules.SetOn(false);
        // One entry holds the bits of both layers, that of the ghost and bit 0 for the wall.
        rules.ignoring = {(1u << Layers::Use("Ghosts")) | 1u};
        rules.SetOn(true);
        Step(2);
        EXPECT_EQ(ghost.heard, "");
        // They overlap by 0.1, so even a silent contact would have pushed the ghost away.
        EXPECT_EQ(ghost.Object().Position(), Vec3(0));
        auto collider = ghost.Object().Find<Collider>();
        collider->Ignore(*wall.Object().Find<Collider>());
        // With the layer rule gone, only the ban on this single pair keeps them apart.
        rules.SetOn(false);
        Step(2);
        EXPECT_EQ(ghost.heard, "");
        collider->Ignore(*wall.Object().Find<Collider>(), false);
        // The ghost has lain still for four steps, so it is woken to look at the pair again.
        ghost.Object().Find<Body>()->Wake();
        Step(2);
        EXPECT_EQ(ghost.heard, "C+");
        for (auto* one : {&ghost.Object(), &wall.Object(), &rules.Object()}) Destroy(*one);
        World::Now().RunDestruction();
    }
}

TEST_F(ContactsTest, ACrowdOfTriggersCostsLittle) {
    for (bool flat : {false, true}) {
        for (int i = 0; i < 400; ++i)
            AddThing(flat, i % 2 ? std::optional(BodyKind::Moved) : std::nullopt, i % 2 == 0, Vec3(i % 20, i / 20, 0) * 0.8f);
        // Lets the many beginnings pass, so that only the steady state is timed.
        Step(5);
        auto begin = std::clock();
        Step(100);
        // Processor time in seconds for 100 steps; times 1000 and divided by 100 gives
        // milliseconds per step. The limits below depend on how much the build slows the code.
        double milliseconds = double(std::clock() - begin) / CLOCKS_PER_SEC * 10;
#ifdef __SANITIZE_ADDRESS__
        EXPECT_LT(milliseconds, 30);
#elif defined(__OPTIMIZE__)
        EXPECT_LT(milliseconds, 1.5);
#else
        EXPECT_LT(milliseconds, 6);
#endif
        for (auto& listener : World::Now().FindAll<Listener>()) Destroy(listener->Object());
        World::Now().RunDestruction();
    }
}

}

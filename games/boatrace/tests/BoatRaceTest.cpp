/*
 * Plays the boat race as a child would, from signing in to the end screen, and looks at the boat,
 * the gems and the requests that come of it. A test gets to a running race through Race, or
 * through SignIn, Enter and StartRacing in that order when something must be set or checked in
 * between. Answer and GoBefore cut short what would take long, while SteerOn drives a whole
 * course. What a test sets going mostly needs a Wait before it shows.
 */
#include <gtest/gtest.h>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/tests/The.h"
#include "engine/animation/Reach.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/log/Errors.h"
#include "engine/object/tests/SetFields.h"
#include "games/boatrace/BoatRaceGame.h"
#include "games/boatrace/GemCounter.h"
#include "games/boatrace/course/SectionManager.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::BoatRace;
namespace Games = Kelvex::Games;

namespace {

class BoatRaceTest : public testing::Test {
protected:
    void SignIn() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("No thanks");
        child.Press("No thanks");
        child.Wait(1);
    }
    void Enter(const std::string& scene) {
        child.GoTo(scene);
        child.Wait(3);
    }
    /// With the instructions read.
    void StartRacing() {
        // Five points at once are enough to end question time. The wait gives the instructions
        // time to come up, and they are pressed away only if they are there.
        Answer(5);
        child.Wait(0.6);
        child.PressIfThere("Okay");
        child.Wait(0.1);
    }
    void Race(const std::string& scene) {
        SignIn();
        Enter(scene);
        StartRacing();
    }
    static SceneObject& Boat() { return The<BoatSteering>().Object(); }
    static Vec3 Speed() { return Boat().Find<RigidBody>()->Velocity(); }
    // Stands in for the question on the screen: the game hears of a correct answer worth so many
    // points, and straight after it that the lockout is over.
    static void Answer(int value) {
        Games::Common::Answer answer;
        answer.Correct = true, answer.Value = value;
        The<BoatRaceGame>().QuestionAnsweredCorrectly(answer);
        The<BoatRaceGame>().CorrectAnswerLockoutEnded(answer);
    }
    /// Right before the first thing of that tag that lies at least so far down the course, as quick as boats are.
    void GoBefore(const std::string& tag, float from = 0) {
        // Looks through the current section only, so a thing further on can't be reached before
        // its section is laid out.
        for (auto& collider : The<SectionManager>().CurrentSection()->FindAllBelow<Collider>()) {
            Vec3 at = collider->Object().Position();
            if (collider->Object().Tag() != tag || at.z < from) continue;
            // At 20 metres a second, the 8 metres to the thing take about 0.4 seconds.
            Boat().SetPosition({at.x, 0, at.z - 8});
            Boat().Find<RigidBody>()->SetVelocity({0, 0, 20});
            return;
        }
        // This leaves the helper but not the test that called it, which goes on with the boat
        // where it was.
        FAIL() << "there is no " << tag;
    }
    /// Steers as a child does that looks so many metres ahead: along the gems, and round what is in the way.
    void SteerOn(float look = 10) {
        Vec3 boat = Boat().Position();
        float nearest = 60, to = boat.x;
        for (auto& gem : World::Now().FindAll<Games::Common::HarvestableObject>()) {
            Vec3 at = gem->Object().Position();
            // A gem nearer than the look ahead is let go, as it is too late to turn for it. Of the
            // others within 60 metres the nearest gives the aim; without one the boat keeps its x.
            if (gem->Object().Tag() == "Gem" && at.z - boat.z > look && at.z - boat.z < nearest) nearest = at.z - boat.z, to = at.x;
        }
        constexpr float room = 2.6f;
        for (auto& thing : World::Now().FindAll<Collider>()) {
            Vec3 at = thing->Object().Position();
            // With a look of 10 this reaches from 1 metre behind the boat to 22 metres ahead, and
            // takes in what lies less than 2.6 metres beside the aim.
            bool isAhead = at.z > boat.z - 1 && at.z < boat.z + look * 2.2f && std::abs(to - at.x) < room;
            if (!isAhead || thing->Object().Tag() != "Obstacle") continue;
            // Passes on the side where the middle between boat and aim lies. With the obstacle at
            // 0, the boat at 1 and the aim at 0.5, the sum 1.5 is above 0, so the new aim is 2.6.
            to = at.x + (to + boat.x > 2 * at.x ? room : -room);
        }
        // 640 is straight on, and each metre aside moves the finger by 90, up to 320. From about
        // 3.6 metres on it pulls no further.
        child.TheHands().Pull(1, child.PlaceAt({640 + std::clamp((to - boat.x) * 90, -320.0f, 320.0f), 400}), 0.03);
        child.Wait(0.2);
    }
    Child child;
};

TEST_F(BoatRaceTest, FivePointsStartTheRaceAndEachSectionEndAsksAgain) {
    SignIn();
    Enter("BoatRace");
    auto& steering = The<BoatSteering>();
    auto& bar = The<Kelvex::Questions::PowerBar>().Object();
    // These make 4, one short of the five that start the race. The wrong answer after them must
    // not start it either.
    for (int value : {1, 2, 1}) Answer(value);
    The<BoatRaceGame>().QuestionAnsweredIncorrectly({});
    EXPECT_TRUE(The<BoatRaceGame>().IsQuestionTime());
    EXPECT_TRUE(steering.stopped);
    EXPECT_GT(bar.LocalScale().x, 0);
    Answer(1);
    EXPECT_FALSE(The<BoatRaceGame>().IsQuestionTime());
    EXPECT_FALSE(steering.stopped);
    EXPECT_EQ(bar.LocalScale().x, 0);
    child.Wait(0.6);
    child.PressIfThere("Okay");
    child.Wait(1);
    EXPECT_TRUE(World::Now().Find("RightSpray"));

    // Far enough down the course to be in the SectionEnd of the first section, without the ride
    // there.
    Boat().SetPosition({0, 0, 310});
    child.Wait(1);
    EXPECT_TRUE(The<BoatRaceGame>().IsQuestionTime());
    EXPECT_TRUE(steering.stopped);
    EXPECT_FALSE(World::Now().Find("RightSpray"));
    EXPECT_EQ(The<SectionManager>().CurrentSectionIndex(), 1);
    // The first section's end is gone with its copy, and the second section has brought its own.
    EXPECT_EQ(World::Now().FindAll<SectionEnd>().size(), 1u);
    // It drifts on, and nothing asks twice.
    EXPECT_GT(Speed().z, 1);
    // Four points alone are too few, so a single one kept from the first round would start the
    // race here.
    Answer(4);
    EXPECT_TRUE(steering.stopped) << "the last round's points were spent";
}

TEST_F(BoatRaceTest, ItTurnsToWhereTheFingerIsFromTheBoatOn) {
    Race("BoatRace");
    auto& hands = child.TheHands();
    auto expectTurn = [&](float screens, float degrees) {
        auto& camera = The<Camera>();
        // Measured afresh for each turn, because the finger counts from where the boat is on the
        // screen and not from the middle.
        float width = float(Screen::Now().Size().x), boat = camera.WorldToScreen(Boat().Below("Neutral")->Position()).x;
        hands.Hold(1, {boat + screens * width, 100});
        EXPECT_NEAR(AngleBetween(0, Boat().Euler().y), degrees, 1) << screens;
        hands.LetGo(1);
        child.Wait(0.1);
        EXPECT_NEAR(AngleBetween(0, Boat().Euler().y), 0, 0.1f) << "without a finger it goes straight on";
    };
    // The turn grows with the distance, 8.5 degrees at a tenth of the screen, and is full at 16.7:
    // 0.2 and 0.45 give the same.
    for (auto [screens, degrees] : {std::pair{0.0f, 0.0f}, {0.1f, 8.5f}, {0.2f, 16.7f}, {0.45f, 16.7f}, {-0.1f, -8.5f}, {-0.45f, -16.7f}})
        expectTurn(screens, degrees);
}

TEST_F(BoatRaceTest, HoweverFarAsideItGoesItPassesTheBigDucks) {
    Race("RuvuveDevod");
    int passed = 0;
    for (float side : {60.0f, 1220.0f}) {
        child.TheHands().Hold(1, child.PlaceAt({side, 400}));
        for (int i = 0; i < 100; ++i) {
            child.Wait(0.05);
            for (auto& thing : World::Now().Find("Bathroom")->FindAllBelow<Animator>()) {
                Vec3 way = thing->Object().Position() - Boat().Position();
                // Leaves only ducks that are level with the boat to within a metre, and on the
                // side it steers to.
                if (thing->Object().Name() != "Duck" || std::abs(way.z) > 1 || way.x * (side - 640) < 0) continue;
                ++passed;
                EXPECT_GT(std::abs(way.x), 2);
            }
        }
        child.TheHands().LetGo(1);
    }
    // Without this the test would also pass if no duck ever came near. It counts looks, not ducks:
    // one duck may be met in several steps.
    EXPECT_GT(passed, 2);
}

TEST_F(BoatRaceTest, WhatIsInTheWayCostsGemsAndASecondRampsLeadToTricksAndBoostsPush) {
    Race("BoatRace");
    auto& gems = The<GemCounter>();
    auto hit = [&](int has, float from) {
        // The difference may be negative, so this sets the count to what the case needs whatever
        // was there before.
        gems.IncrementScore(has - gems.Score());
        // With the gems gone, none caught on the way can blur what the obstacle costs.
        for (auto& thing : World::Now().FindAll<Games::Common::HarvestableObject>())
            if (thing->Object().Tag() == "Gem") Destroy(thing->Object());
        GoBefore("Obstacle", from);
        // Waits for the bump itself, 1.2 seconds at most, since the speed back is greatest right
        // after it.
        for (int i = 0; i < 60 && Speed().z > 0; ++i) child.Wait(0.02);
        EXPECT_LT(Speed().z, -7);
        EXPECT_GT(Speed().y, 7);
        child.Wait(0.5);
        EXPECT_LT(Speed().z, 0) << "nothing drives it yet";
        child.Wait(2);
        EXPECT_GT(Speed().z, 5);
    };
    // A hit costs 15 gems but never leaves fewer than none: 10 become 0 here, and 40 become 25
    // below.
    hit(10, 0);
    child.ExpectToSeeIn("0", "Gems");
    hit(40, 100);
    child.ExpectToSeeIn("25", "Gems");
    EXPECT_EQ(The<BoatSteering>().Wipeouts(), "2");
    EXPECT_EQ(The<BoatSteering>().MostAirTime(), "5 m");

    GoBefore("BoatRace - Trick");
    bool didTrick = false;
    for (int i = 0; i < 40; ++i) {
        child.Wait(0.05);
        // Gathered over two seconds, because the boat is upside down for a moment only and must be
        // upright again at the end.
        didTrick |= Boat().Below("Body")->Up().y < 0;
    }
    EXPECT_TRUE(didTrick);
    EXPECT_GT(Boat().Below("Body")->Up().y, 0.9f);
    GoBefore("Boost");
    child.Wait(0.5);
    // GoBefore sets out at 20, so more than 25 must come from the push.
    EXPECT_GT(Speed().z, 25);
}

TEST_F(BoatRaceTest, ACarefulChildBringsMostGemsToTheFinish) {
    SignIn();
    for (auto [scene, usual, badge, gems] : {std::tuple{"BoatRace", 285, "PowerboatBadge", 270}, {"RuvuveDevod", 185, "ToyRacerBadge", 180}}) {
        Enter(scene);
        auto& counter = The<GemCounter>();
        auto request = std::string("PUT /api/v2/badges/") + badge;
        // One gem short of the badge, so the request has to come with the next gem and not before
        // the race or at its end.
        counter.IncrementScore(gems - 1);
        child.Wait(0.5);
        EXPECT_FALSE(child.FindRequest(request));
        counter.CollectGem();
        child.Wait(0.5);
        child.ExpectRequest(request, {{"achieved", true}});
        // Back to nothing, so that the score at the finish holds only what was caught on the way.
        counter.IncrementScore(-gems);

        StartRacing();
        child.TheHands().Hold(1, child.PlaceAt({640, 400}));
        // The limit ends a race that never finishes: 2000 steps of 0.2 seconds are 400 seconds,
        // less than the 480 after which time is up.
        for (int i = 0; i < 2000 && !child.Sees("Well played!"); ++i) {
            if (The<BoatRaceGame>().IsQuestionTime()) Answer(5);
            SteerOn();
        }
        // A fifth either way, in whole numbers: 228 to 342 for the first course and 148 to 222 for
        // the second.
        EXPECT_NEAR(counter.Score(), usual, usual / 5) << scene;
        child.ExpectToSee("Well played!");
        child.TheHands().LetGo(1);
    }
}

TEST_F(BoatRaceTest, After480SecondsItIsOverWhereverTheBoatIs) {
    Race("BoatRace");
    // Without thrust the boat reaches no section end, so no question breaks into the 440 seconds.
    SetFields(The<BoatSteering>(), {{"thrust", 0}});
    The<GemCounter>().IncrementScore(12);
    child.Wait(440);
    EXPECT_FALSE(The<BoatRaceGame>().IsQuestionTime());
    // 440 and at most 45 seconds more take in the 480.
    child.WaitToSee("Time's up!", 45);
    child.WaitToSee("Well played!");
    child.ExpectToSee("Not finished this time");
    // The 12 gems don't count for a race that wasn't finished: -1 is sent in their place.
    child.ExpectRequest("POST /api/games/boatrace/best_scores", {{"score", "-1"}});
    // Whoever drifts over a line meanwhile changes nothing.
    The<BoatRaceGame>().CrossFinishLine(12);
    Boat().SetPosition({0, 0, 312});
    child.Wait(2);
    child.ExpectToSee("Not finished this time");
}

TEST_F(BoatRaceTest, ThePilotHoldsTheWheelAndTheBoatRacesWithoutOneToo) {
    child.TheHardware().isChromebook = true;
    SignIn();
    Enter("BoatRace");
    auto pilot = Boat().FindBelow<Kelvex::Avatar3D::PlacedAvatar>();
    auto expectHandsAtTheWheel = [&] {
        // Each hand may be 15 centimetres from its target, for the first avatar as for the one in
        // a wheelchair after it.
        for (auto [hand, target] : {std::pair{"RightHand", "RightHandTarget"}, {"LeftHand", "LeftHandTarget"}})
            EXPECT_LT(glm::distance(pilot->Avatar()->Object().Below(hand)->Position(), Boat().Below(target)->Position()), 0.15f) << hand;
    };
    expectHandsAtTheWheel();
    auto model = pilot->Model();
    model.EnforceWheelchair();
    pilot->Show(model);
    child.Wait(0.5);
    expectHandsAtTheWheel();

    // With a mouse it is enough to point.
    StartRacing();
    Input::FeedPointer({1200, 300});
    child.Wait(0.2);
    // The full turn, the same as a finger far to the right gives.
    EXPECT_NEAR(Boat().Euler().y, 16.7f, 0.5f);

    // From here on there are no avatars to load. The next race must still start, run and count its
    // wipeout with an empty boat.
    Kelvex::Avatar3D::AvatarAssetBundleLoader::Instance()->Collection = nullptr;
    Kelvex::Avatar3D::AvatarAssetBundleLoader::Instance()->Failed = true;
    Log::ExpectError("[BoatRaceGame] AvatarAssetBundleLoader.Collection is null.");
    Enter("RuvuveDevod");
    StartRacing();
    GoBefore("Obstacle");
    child.Wait(2);
    EXPECT_EQ(The<BoatSteering>().Wipeouts(), "1");
}

}

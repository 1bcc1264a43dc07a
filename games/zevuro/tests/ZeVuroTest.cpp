/*
 * Plays the supermarket race from the home screen to the result, alone and with others, and checks
 * what driving, collecting and finishing lead to. The fixture holds a child at the screen and,
 * after Begin or Find, the game, the trolley and its body. Most tests take short cuts: Answer
 * hands over coins without a question, PutAt moves the trolley and Collect fills it. The race test
 * steers with a thumb instead, by way of DriveTo. The last ones add friends, a second app and many
 * newly filled shops.
 */
#include <gtest/gtest.h>

#include <set>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/tests/Ear.h"
#include "engine/camera/Camera.h"
#include "engine/log/Errors.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/Questions.h"
#include "framework/game/IGameLifecycle.h"
#include "games/zevuro/ZeVuroGame.h"
#include "games/zevuro/ZeVuroMultiplayer.h"
#include "games/zevuro/shop/Granny.h"
#include "games/zevuro/shop/RandomSpawner.h"
#include "games/zevuro/things/CollectablesController.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::ZeVuro;

namespace {

/// A child alone in the shop.
class ZeVuroTest : public testing::Test {
protected:
    explicit ZeVuroTest(Int2 screen = Child::UsualScreen()) : child({.screen = screen}) {
        child.ComeHome();
    }
    // Enters the shop anew; tests with several cases call it for each. Find has to follow, as the
    // references of the round before belong to the old scene.
    void Begin() {
        child.EnterLobby("zevuro-scene");
        child.Press("Start now");
        child.Wait(0.5);
        Find();
    }
    void Find() {
        game = World::Now().Find<ZeVuroGame>();
        things = World::Now().Find<CollectablesController>();
        trolley = World::Now().Find<ZeVuroMultiplayer>()->MyCart;
        body = trolley->Object().Find<RigidBody>();
    }
    /// As if a question worth so much had been answered.
    void Answer(int value) {
        // Goes straight to the end of the lockout, where the coins are counted.
        game->CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(0.1);
        child.PressIfThere("Okay");
    }
    Vec3 Place() const { return trolley->Object().Position(); }
    // The trolley drives against its Forward, which is why PutAt makes it look the other way.
    Vec3 Ahead() const { return -trolley->Object().Forward(); }
    /// Puts it somewhere, at rest and ready to drive that way.
    void PutAt(Vec3 place, Vec3 ahead = {0, 0, -1}) {
        trolley->Object().SetPosition(place);
        trolley->Object().LookAt(place - ahead);
        body->SetVelocity(Vec3(0));
        body->SetSpin(Vec3(0));
    }
    void Collect(int count) {
        // The count is a total: Collect(20) after Collect(7) adds 13.
        for (auto& thing : World::Now().FindAll<CollectableObject>())
            if (things->TotalCollected() < count) things->Collect(*thing);
    }
    /// Of its tightest turn, in metres.
    static constexpr float TURNING_RADIUS = 2.6f;
    /// Steers with one thumb until it is there or past it, and answers in between; false when it takes too long.
    bool DriveTo(Vec3 place, double atMost = 5) {
        // The way from the last target to this one. Once the trolley is past the target along it,
        // the leg is over, even if it went by at some distance.
        Vec3 ahead = Normalise(place - std::exchange(last, place));
        int held = 0;
        // Touches the screen only when the side changes: 1 is right, -1 left, 0 no thumb. The
        // finger is lifted before it comes down on the other side.
        auto hold = [&](int side) {
            if (side == held) return;
            if (held) child.TheHands().LetGo(1);
            if (side) child.TheHands().Hold(1, child.PlaceAt({side > 0 ? 700.f : 20.f, 400}));
            held = side;
        };
        for (double waited = 0; waited < atMost; waited += 0.1) {
            // Lifts the thumb and pays five coins, enough for a batch, so the way goes on.
            if (game->IsQuestionTime()) hold(0), Answer(5);
            Vec3 way = place - Place();
            way.y = 0;
            if (glm::length(way) < 0.6f || glm::dot(way, ahead) < 0 || trolley->finished) return hold(0), true;
            float off = SignedAngle(Ahead(), way, {0, 1, 0});
            // No trolley turns as tightly as that: a child lets it go, too.
            float aside = std::abs(glm::dot(way, trolley->Object().Right()));
            // Tells whether the place lies inside the circle of the tightest turn. One metre ahead
            // and two aside gives 5 < 2 * 2.6 * 2 = 10.4, out of reach; four ahead and one aside
            // gives 17 > 5.2, and it steers on.
            if (glm::dot(way, way) < 2 * TURNING_RADIUS * aside) return hold(0), true;
            // Within 8 degrees it goes straight, or the thumb would change sides all the time.
            hold(off > 8 ? 1 : off < -8 ? -1 : 0);
            child.Wait(0.1);
        }
        return hold(0), false;
    }

    Child child;
    Ref<ZeVuroGame> game;
    Ref<CollectablesController> things;
    Ref<CartObject> trolley;
    Ref<RigidBody> body;
    /// Where it was to drive to last.
    Vec3 last{0, 0, 4};
};

class ZeVuroRaceTest : public ZeVuroTest, public testing::WithParamInterface<Int2> {
protected:
    ZeVuroRaceTest() : ZeVuroTest(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(LyingAndUpright, ZeVuroRaceTest, testing::Values(Int2(1280, 720), Int2(720, 1280)));

TEST_P(ZeVuroRaceTest, AThumbSteersFromTheLaunchScreenToTheResult) {
    child.Press("Games");
    child.Wait(1);
    child.Press("Trolley Dash");
    child.Press("The computer");
    child.WaitToSee("Ready!");
    child.Press("Ready!");
    child.Wait(1);
    // Came here through the menus rather than Begin, so the references are still to be fetched.
    Find();
    // The upright screen gets the wheelchair as well, so both are covered in two rounds.
    if (GetParam().x < GetParam().y) {
        // Who sits goes just the same way.
        auto driver = trolley->Object().FindBelow<Kelvex::Avatar3D::PlacedAvatar>();
        auto model = driver->Model();
        model.EnforceWheelchair();
        driver->Show(model);
        child.Wait(0.1);
        EXPECT_TRUE(trolley->IsWheelchairCart());
    }
    // Spots without a thing are passed over, but 9, 19, 29 and 39 are driven to in any case, to
    // get round the shelves.
    for (int i = 1; i <= 48; ++i) {
        auto spot = World::Now().Find("Spot " + std::to_string(i));
        // Every tenth lies between two aisles.
        if (!spot->ChildCount() && i % 10 != 9) continue;
        EXPECT_TRUE(DriveTo(spot->Position())) << "stuck on the way to " << i;
    }
    EXPECT_GE(things->TotalCollected(), 20);
    child.ExpectToSee("Checkout");
    // In two legs, so that it stands straight before the checkout and then goes through. Whether
    // they succeed shows in the result.
    DriveTo({21.6f, 0, -28});
    DriveTo({21.6f, 0, -34});
    child.WaitToSee("Well played!");
    child.Wait(1);
    child.ExpectRequest("POST /api/games/zevuro/best_scores");
}

TEST_F(ZeVuroTest, CoinsBuySecondsOfDriving) {
    Begin();
    float speed = 0;
    // What is answered, and how long one then drives
    for (auto& [values, seconds] : std::vector<std::pair<std::vector<int>, double>>{{{2, 2, 1}, 10}, {{7}, 14}, {{3, 3}, 12}}) {
        // Until five coins are there the question stays and nothing pushes the trolley. 2 + 2 + 1
        // make 5 coins and 10 seconds; 3 + 3 make 6 and 12, as what is over counts, too.
        for (std::size_t i = 0; i < values.size(); ++i) {
            EXPECT_TRUE(game->IsQuestionTime());
            EXPECT_EQ(body->force, Vec3(0));
            Answer(values[i]);
        }
        PutAt({0, 0, 3});
        EXPECT_FALSE(game->IsQuestionTime());
        child.Wait(1);
        speed = glm::length(body->Velocity());
        EXPECT_GT(speed, 4);
        // With the 0.1 of Answer and the second above, this is 0.3 seconds before the end: still
        // driving. Half a second more is 0.2 past it.
        child.Wait(seconds - 1.4);
        EXPECT_FALSE(game->IsQuestionTime()) << seconds;
        child.Wait(0.5);
        EXPECT_TRUE(game->IsQuestionTime()) << seconds;
    }
    child.Wait(3);
    EXPECT_LT(glm::length(body->Velocity()), 0.1f) << "it rolls out";
}

TEST_F(ZeVuroTest, TheCheckoutIsForThoseWithTwentyThings) {
    // On both sides of the two limits: 20 things to finish, 25 for the badge.
    struct {
        int things;
        bool finishes, earnsBadge;
    } cases[] = {{19, false, false}, {20, true, false}, {24, true, false}, {25, true, true}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.things);
        Begin();
        Ear ear("25 Items in Ze Vuro");
        Answer(9);
        Collect(c.things);
        // Somebody else has enough, so it stands open
        if (!c.finishes) things->OpenFlaps();
        child.Wait(1.5);
        // One more has: they don't shut again
        things->OpenFlaps();
        child.Wait(0.1);
        EXPECT_NEAR(World::Now().Find("Flap1")->LocalEuler().y, 90, 1);
        // Straight before the checkout, with a clean log, so the request found later belongs to
        // this finish.
        PutAt({21.6f, 0, -28});
        child.TheSchool().ClearLog();
        // The bit added stands for the time until the race has begun; both sides round down to
        // whole seconds.
        double start = Time::Seconds() + 0.05;
        // Begins the race once more, so that the time to be compared is short. That brings a
        // question, hence another Answer.
        game->StartRace();
        Answer(9);
        for (int i = 0; i < 60 && !trolley->finished; ++i) child.Wait(0.03);
        int seconds = int(Time::Seconds() - start);
        child.Wait(0.5);
        EXPECT_EQ(trolley->finished, c.finishes);
        // Heard once or not at all: a badge given twice would fail here, too.
        EXPECT_EQ(ear.heard, c.earnsBadge);
        EXPECT_EQ(child.Sees("Well played!"), c.finishes);
        if (c.finishes) child.ExpectRequest("POST /api/games/zevuro/best_scores", {{"score", std::to_string(seconds * 10)}});
        if (c.finishes) continue;
        // It goes on, and there is a way back
        EXPECT_LT(Place().z, -33);
        // With 19 things it rolled through without finishing. Now it turns on the spot behind the
        // checkout until it looks back into the shop, for four seconds at most.
        child.TheHands().Hold(1, child.PlaceAt({20, 400}));
        for (int i = 0; i < 40 && Ahead().z < 0.9f; ++i) child.Wait(0.1);
        child.TheHands().LetGo(1);
        // DriveTo measures its leg from here. Set behind the trolley, it makes the leg point back
        // into the shop.
        last = {21.6f, 0, -38};
        EXPECT_TRUE(DriveTo({21.6f, 0, -33}));
        EXPECT_TRUE(DriveTo({21.6f, 0, -26}));
        EXPECT_GT(Place().z, -27);
    }
    {
        SCOPED_TRACE("Shut, it keeps everybody in");
        Begin();
        // Nothing was collected, so the flaps are shut, and three seconds of driving must end
        // before them.
        Answer(9);
        PutAt({21.6f, 0, -26});
        child.Wait(3);
        EXPECT_GT(Place().z, -28.6f);
    }
}

TEST_F(ZeVuroTest, WhatLiesInTheWay) {
    Begin();
    // Ninety coins are 180 seconds, so no question comes in between.
    Answer(90);
    auto at = [](const char* name) { return World::Now().Find(name)->Position(); };
    /// How slow it gets once it has come to speed.
    auto bump = [&] {
        // Stands for not up to speed yet. The least speed is taken from the first moment above 3,
        // as the start from rest would otherwise count as a stop.
        float least = 99;
        for (int i = 0; i < 60; ++i) {
            child.Wait(0.03);
            float speed = glm::length(body->Velocity());
            if (speed > 3 || least < 99) least = std::min(least, speed);
        }
        return least;
    };
    {
        SCOPED_TRACE("An obstacle stops it once, and is then pushed aside");
        PutAt(at("Boxes") + Vec3(0, 0, 4));
        EXPECT_LT(bump(), 0.5f);
        // The same run again: the boxes have been hit once, so now it must keep some speed.
        PutAt(at("Boxes") + Vec3(0, 0, 4));
        EXPECT_GT(bump(), 1);
    }
    {
        SCOPED_TRACE("A wet floor turns it once round");
        PutAt(at("WetFloorSign") + Vec3(-1, 0, 3));
        Vec3 ahead = Ahead();
        float turned = 0;
        for (int i = 0, slips = 0; i < 90; ++i) {
            child.Wait(0.03);
            // Adds up the turn from frame to frame. Comparing the first direction with the last
            // would give about 0 after a full round.
            turned += SignedAngle(std::exchange(ahead, Ahead()), Ahead(), {0, 1, 0});
            // A thumb on the screen changes nothing.
            slips += slips || std::abs(body->Spin().y) > 100;
            // slips counts the frames since the spin set in, so the thumb is down from the first
            // to the twentieth, while it is turning.
            if (slips == 1) child.TheHands().Hold(1, child.PlaceAt({700, 400}));
            if (slips == 20) child.TheHands().LetGo(1);
        }
        EXPECT_NEAR(std::abs(turned), 360, 20);
    }
    for (int side : {20, 700}) {
        SCOPED_TRACE(side);
        // Beside the checkout, against the wall, either thumb turns it round.
        PutAt({24.3f, 0, -27});
        child.Wait(1);
        child.TheHands().Hold(1, child.PlaceAt({float(side), 400}));
        for (int i = 0; i < 40 && Place().z < -26; ++i) child.Wait(0.1);
        child.TheHands().LetGo(1);
        EXPECT_GT(Place().z, -26);
    }
    {
        SCOPED_TRACE("A boost lasts until the next question");
        PutAt(at("Boost") + Vec3(0, 0, 2));
        child.Wait(1);
        EXPECT_EQ(body->force.z, -525);
    }
    {
        SCOPED_TRACE("Whoever is asked whether to leave does not steer");
        PutAt({0, 0, 3});
        child.TheHands().Hold(1, child.PlaceAt({700, 400}));
        child.Wait(0.1);
        EXPECT_EQ(body->torque.y, 100);
        // A second finger taps while the first stays down, so a thumb is on the screen the whole
        // time the game asks.
        child.TheHands().Tap(2, child.PlaceOf("Home"));
        child.Wait(0.3);
        EXPECT_EQ(body->torque.y, 0);
        child.TheHands().LetGo(1);
        child.Press("Play on");
        child.Wait(0.1);
        // The keys steer as well, and to the left the torque has the other sign.
        child.TheHands().HoldKey("Left");
        child.Wait(0.1);
        EXPECT_EQ(body->torque.y, -100);
        child.TheHands().LetKeyGo("Left");
    }
}

TEST_F(ZeVuroTest, TimeUpEndsItWhateverOneDoes) {
    for (bool drives : {false, true}) {
        SCOPED_TRACE(drives);
        Begin();
        Ear ear("25 Items in Ze Vuro");
        child.TheSchool().ClearLog();
        // One coin is less than a batch, so the question is still up when time runs out; nine
        // start the trolley.
        Answer(drives ? 9 : 1);
        Collect(25);
        child.Wait(1.5);
        // The rest of the eight minutes passes at once.
        Time::BeginFrame(World::Now().Find<Kelvex::Common::UI::CountdownClock>()->RemainingSeconds());
        child.Wait(0.1);
        PutAt({21.6f, 0, -31});
        // Pushed over the line after time is up, with enough things for the badge. It does roll
        // across, but neither a finish nor the badge may come of it, and the score sent is -1.
        body->SetVelocity({0, 0, -5});
        child.WaitToSee("Well played!");
        EXPECT_LT(Place().z, -31.8f);
        EXPECT_EQ(ear.heard, 0);
        child.ExpectToSee("Did not finish");
        child.ExpectRequest("POST /api/games/zevuro/best_scores", {{"score", "-1"}});
    }
}

TEST_F(ZeVuroTest, WhoTurnsItsBackToTheWallIsSeenDuringAQuestion) {
    Begin();
    PutAt({-2.2f, 0, 6.5f}, {-.4f, 0, -.9f});
    // No answer was given, so the question is up, and the camera's glide of a second is over.
    child.Wait(2);
    Vec3 eye = Camera::Main()->Object().Position(), head = Place() + Vec3(0, 1, 0);
    // Nothing may stand between eye and head. The ray ends 0.6 metres short, so what is right
    // around the head doesn't count.
    EXPECT_FALSE(Solid::Ray(eye, Normalise(head - eye), glm::distance(head, eye) - 0.6f));
}

TEST_F(ZeVuroTest, OneShopsEvenWithoutAvatars) {
    Kelvex::Avatar3D::AvatarAssetBundleLoader::Instance()->Failed = true;
    // Both announced before Begin, since the trolley and the granny each report it while the shop
    // loads.
    Log::ExpectError("[CartObject] AvatarAssetBundleLoader.Collection is null.");
    Log::ExpectError("[Granny] AvatarAssetBundleLoader.Collection is null.");
    Begin();
    Answer(5);
    child.Wait(1);
    EXPECT_GT(glm::length(body->Velocity()), 3);
}

TEST_F(ZeVuroTest, SomebodyShopsEvenIfNobodyKnowsHerLooks) {
    Begin();
    auto granny = World::Now().Find<Granny>();
    // The eyewear tells the looks from the scene apart from the preset that takes their place.
    auto looks = [&] { return granny->Object().Find<Kelvex::Avatar3D::PlacedAvatar>()->Model().features->Find("Eyewear"); };
    EXPECT_TRUE(looks());
    SetFields(*granny, {{"_grannyModelJson", "{oops"}});
    Log::ExpectError("Exception loading granny: ");
    // Runs a second time, now with JSON that can't be parsed. The error is logged, and somebody is
    // still there to be seen.
    granny->OnStarted();
    child.Wait(0.1);
    EXPECT_FALSE(looks());
    EXPECT_TRUE(granny->Object().FindBelow<Kelvex::Avatar3D::AvatarVisualiser>());
}

TEST_F(ZeVuroTest, WhoeverIsNotThereLeavesTheWayFree) {
    auto& friends = child.TheFriends();
    // A trolley nobody has taken stands aside, at an x above 2; those in use wait at the start.
    auto place = [](int slot) { return World::Now().Find("Trolley " + std::to_string(slot))->Position(); };
    auto driver = [](int slot) { return World::Now().Find("Trolley " + std::to_string(slot))->FindBelow<Kelvex::Avatar3D::AvatarVisualiser>(); };
    // So late that it comes when its trolley has been given up. The last check of this test is
    // about that.
    child.TheSchool().Obey({.which = "GET /api/v2/users/105/avatar", .delay = 20});
    child.EnterLobby("zevuro-scene", 3);
    Find();
    ASSERT_EQ(trolley, World::Now().Find("Trolley 3")->Find<CartObject>());
    for (int who : {1, 2, 3}) {
        friends.Join(who);
        child.Wait(0.5);
        EXPECT_TRUE(who == 3 || place(2).x > 2) << "it waits for somebody";
        // Leaves when the second has come, so the third finds a place free and trolley 2 stays
        // unused.
        if (who == 2) friends.Leave(1);
    }
    child.Press("Start now");
    child.Wait(1);
    // Whoever came last has the place of the one who left.
    for (int slot : {0, 1, 3}) EXPECT_NEAR(place(slot).z, 3.6f, 0.01f) << slot;
    EXPECT_GT(place(2).x, 2);
    EXPECT_TRUE(driver(1));
    EXPECT_FALSE(driver(2));
    friends.Leave(2);
    child.Wait(0.5);
    EXPECT_GT(place(1).x, 2);
    EXPECT_FALSE(driver(1));

    // The others don't wait for whoever reads how it is done, but no driving is lost.
    SetFields(*game, {{"_batchSize", 1}});
    Answering::Right(child);
    child.Wait(3);
    // Unread instructions hold the trolley back. Coins are used up only while one drives, so after
    // Okay the whole time is left.
    EXPECT_EQ(body->Velocity(), Vec3(0));
    child.Press("Okay");

    // The own line drops in mid-move, and one drives on through an empty shop.
    child.Wait(1);
    friends.Cut(0);
    child.Wait(1.5);
    EXPECT_GT(place(0).x, 2);
    EXPECT_GT(glm::length(body->Velocity()), 3);
    // Long enough for the delayed avatar to come in and the driving time to run out. No driver may
    // appear in a trolley that was cleared.
    child.Wait(22);
    EXPECT_TRUE(game->IsQuestionTime());
    for (int slot : {0, 1, 2}) EXPECT_FALSE(driver(slot)) << slot;
}

TEST_F(ZeVuroTest, TwoAppsSeeTheSameTrolleysAndFlags) {
    auto& friends = child.TheFriends();
    auto mia = [&](const std::string& line) { friends.Lead(1, line); };
    // Lines for the other app, in the order in which it is to do them.
    mia(R"(do "sign in at school" with "mia" and "moon")");
    mia(R"(go to scene "zevuro-scene")");
    mia(R"(wait 20 seconds to see "Who will play")");
    child.GoTo("zevuro-scene");
    child.WaitToSee("Mia O");
    friends.Join(2);
    child.Wait(1);
    mia(R"(press "Start now")");
    // She starts three seconds later.
    child.Wait(3);
    Find();
    ASSERT_EQ(trolley, World::Now().Find("Trolley 1")->Find<CartObject>());
    mia("answer right");
    mia("wait 1 second");
    mia("answer right");
    mia("wait 1 second");
    mia(R"(press "Okay")");
    Answer(5);
    Collect(7);
    auto hers = World::Now().Find("Trolley 0");
    Vec3 before = hers->Position();
    float farthest = 0;
    for (int i = 0; i < 60; ++i) {
        child.Wait(0.04);
        // The longest way hers goes between two looks, 0.04 seconds apart. More than 0.8 metres
        // would be a jump.
        farthest = std::max(farthest, glm::length(hers->Position() - std::exchange(before, hers->Position())));
    }
    EXPECT_LT(before.z, 0) << "it follows her";
    // Another one goes: the trolley is aside at once, on all devices.
    friends.Leave(2);
    // Looks ten times over two seconds, so a trolley that goes aside and comes back is noticed.
    for (int i = 0; i < 10; ++i) {
        child.Wait(0.2);
        EXPECT_GT(World::Now().Find("Trolley 2")->Position().x, 2) << i;
    }
    EXPECT_LT(farthest, 0.8f) << "without jumps";
    mia(R"(see "7/20" in "Trolley 1")");
    // Nobody writes messages on a flag.
    auto flag = hers->FindBelow<Text>();
    // Handed in as if it had come from the other app: the flag must not show a sentence, but a
    // name such as the one below.
    hers->Find<CartObject>()->ReadStream({0, 1.0f, std::string("You are slow")}, 0);
    EXPECT_NE(flag->GetText(), "You are slow");
    hers->Find<CartObject>()->ReadStream({0, 1.0f, std::string("Til")}, 0);
    EXPECT_EQ(flag->GetText(), "Til");
    Collect(20);
    child.Wait(2.5);
    mia(R"(see "Checkout" in "Trolley 1")");
    PutAt({21.6f, 0, -28});
    child.Wait(2);
    child.WaitToSee("Well played!");
    child.ExpectToSee("Still playing");
    // She goes without a word. After 20 seconds the result must no longer call her playing.
    friends.Vanish(1);
    child.Wait(20);
    child.ExpectToSee("Did not finish");
}

TEST_F(ZeVuroTest, EveryThingInEveryShopIsInReach) {
    Begin();
    PutAt({10, 0, 6});
    child.Wait(0.1);
    for (int i = 1; i <= 48; ++i) {
        auto place = World::Now().Find("Spot " + std::to_string(i))->Position();
        // Somewhere beside it there is room for a trolley.
        bool hasRoom = false;
        std::array<Hit, 4> near;
        // A ball of 0.36 metres must fit in at the spot or 0.6 to one side of it; one of the three
        // is enough.
        for (float aside : {0.f, -0.6f, 0.6f}) hasRoom |= !Solid::InBall(place + Vec3(aside, 0.5f, 0), 0.36f, near);
        EXPECT_TRUE(hasRoom) << i;
        EXPECT_GT(glm::length(place - World::Now().Find("Finish")->Position()), 4);
    }
    std::set<std::string> drawn;
    for (int shop = 0; shop < 10; ++shop) {
        for (auto& thing : World::Now().FindAll<CollectableObject>()) Destroy(thing->Object());
        // Lets a frame pass, so that what was destroyed is gone before the shop is filled again.
        child.Wait(0.04);
        World::Now().Find<RandomSpawner>()->OnStarted();
        std::set<std::string> places;
        for (auto& thing : World::Now().FindAll<CollectableObject>()) places.insert(thing->Object().Parent()->Name());
        // Names of places, not things: two things in one place would leave fewer than 40.
        EXPECT_EQ(places.size(), 40u);
        // Comes after the count, as merge takes the names out of places.
        drawn.merge(places);
    }
    // 40 of 48 places are filled each time, so one stays empty in a sixth of the shops, and hardly
    // ever in ten running.
    EXPECT_EQ(drawn.size(), 48u) << "each place comes up";
}

}

/*
 * Plays the gum bomb game through a signed-in child and checks its turns, cuts, blasts, camera,
 * stars and written levels. The first fixture opens the game and gives an answer worth nothing, so
 * a test starts without turns and hands out its own. Tests then call the game's objects directly
 * and let time pass with child.Wait. The second fixture switches off questions and the time limit
 * and drives only the world, which lets it blow up the listed towers many times over.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/drawing/Screen.h"
#include "engine/content/Assets.h"
#include "engine/content/Library.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/Physics.h"
#include "engine/object/World.h"
#include "games/bubblegum3d/Bubblegum3DGame.h"
#include "games/bubblegum3d/guide/HintController.h"
#include "games/bubblegum3d/guide/Kelvex.h"
#include "games/bubblegum3d/gum/BombComponent.h"
#include "games/bubblegum3d/gum/DetonatorController.h"
#include "games/bubblegum3d/levels/CandyCollector.h"
#include "games/bubblegum3d/levels/LevelLoader.h"
#include "games/bubblegum3d/levels/StarRatingController.h"
#include "games/bubblegum3d/sweets/CandyObjectCreator.h"
#include "games/bubblegum3d/sweets/SpriteSplitter.h"
#include "games/bubblegum3d/view/BubblegumCamera.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Bubblegum3D;
using Kelvex::GamesFramework::Manager::DragAndHoverInput;

namespace {

/// Before the first tower, after the first answer. It was worth nothing: turns are given without one, and gum is put
/// without a finger.
struct GumBombTest : testing::Test {
    Child child;

    GumBombTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo("bubblegum3D");
        child.Wait(1.5);
        // Gets the opening question out of the way without leaving a turn, so the count a test
        // sees later comes from its own GiveTurns.
        GiveTurns(0);
        child.Wait(1);
    }
    static Bubblegum3DGame& Game() { return The<Bubblegum3DGame>(); }
    static const Candies& Tower() { return The<LevelLoader>().CurrentLevelCandies(); }
    // Enters where the game goes on once the lockout after a right answer has ended, so no
    // question has to be on the screen.
    static void GiveTurns(int count) {
        Kelvex::Games::Common::Answer answer;
        answer.Value = count;
        Game().CorrectAnswerLockoutEnded(answer);
    }
    // The first striped sweet with no gum below it. The reference is empty if each one has gum or
    // there is none at all, so check it where a level may lack one.
    static Ref<StripedCandy> FreeStick() {
        for (auto& stick : World::Now().FindAll<StripedCandy>())
            if (!stick->Object().FindBelow<GumObject>()) return stick;
        return {};
    }
    /// Drags gum there and lets go; whether it holds.
    static bool PutGum(Vec3 at) {
        // The finger goes 0.2 below the wanted place: for gum at height 1 the drag is told 0.8. A
        // refused drag is never ended, so its gum stays in the air until something clears it;
        // GumHoldsOnAFreeStripedStickOnly counts on that.
        auto& drag = The<DragAndHoverInput>();
        Vec3 finger = at - Vec3(0, 0.2f, 0);
        drag.DragStart(finger);
        drag.DragUpdate(finger);
        bool holds = drag.IsDragAccepted();
        if (holds) drag.DragEnd(finger);
        return holds;
    }
    static void Blast() { The<DetonatorController>().HandleDetonated(); }
    static CandyGameObject& Make(CandyObjectEnum kind, Vec2 at, float turn = 0) {
        return The<CandyObjectCreator>().InstantiateCandyObjectFromWorldUnits({at.x, at.y, turn, int(kind)}, false);
    }
    // Half the width and half the height that are seen: an aspect of 1.6 and a half height of 5
    // give (8, 5). With the camera at the origin the edges lie at plus and minus these.
    static Vec2 View() {
        auto camera = Camera::Main();
        return Vec2(camera->Aspect(), 1) * camera->HalfHeight();
    }
};

TEST_F(GumBombTest, EachGumAndTheBlastTakeATurnAndWithoutOneAQuestionComes) {
    GiveTurns(1);
    EXPECT_TRUE(The<GumButtonObject>().Object().IsActiveInScene());
    auto stick = FreeStick();
    // This spends the only turn, so the question is due at once, and the gum button goes with it.
    EXPECT_TRUE(PutGum(stick->Object().Position()));
    EXPECT_TRUE(Game().IsQuestionTime());
    EXPECT_FALSE(The<GumButtonObject>().Object().IsActiveInScene());
    child.Wait(0.5);
    EXPECT_LE(The<DetonatorObject>().Object().LocalScale().x, 0);
    // The gum is still there after the answer, and the detonator comes.
    GiveTurns(1);
    child.Wait(0.5);
    EXPECT_TRUE(stick->Object().FindBelow<GumObject>());
    EXPECT_GT(The<DetonatorObject>().Object().LocalScale().x, 0.9f);
    child.Tap(child.PlaceOf("Detonator"));
    EXPECT_TRUE(Game().Detonating());
    // The two waits bracket the delay: no question yet after 6.5 seconds, but one a second later.
    child.Wait(6.5);
    EXPECT_FALSE(Game().IsQuestionTime());
    child.Wait(1);
    EXPECT_TRUE(Game().IsQuestionTime());
}

TEST_F(GumBombTest, AfterAWorthlessAnswerDuringABlastAnotherQuestionComes) {
    // A delay of 1 lets each wait of 1.5 reach the next question. The same delay has to run again
    // after the worthless answer, or the child would be left with neither turns nor a question.
    SetFields(Game(), {{"_detonationQuestionDelay", 1}});
    GiveTurns(1);
    Blast();
    child.Wait(1.5);
    ASSERT_TRUE(Game().IsQuestionTime());
    GiveTurns(0);
    EXPECT_FALSE(Game().IsQuestionTime());
    child.Wait(1.5);
    EXPECT_TRUE(Game().IsQuestionTime());
}

TEST_F(GumBombTest, TheLastBlastEndsTheGameWithoutAQuestion) {
    // Stands in for seven rated levels, which makes the blast below the last one.
    for (int i = 0; i < 7; ++i) The<StarRatingController>().RatingAnimationDone();
    GiveTurns(1);
    Blast();
    // Looks once a second, so a question that turns up on the way is noticed and not just one at
    // the end. It stops early when the words appear; the check after the loop fails if they never
    // do.
    for (int i = 0; i < 18 && !child.Sees("Well played!"); ++i) {
        child.Wait(1);
        EXPECT_FALSE(Game().IsQuestionTime());
    }
    child.ExpectToSee("Well played!");
}

TEST_F(GumBombTest, GumHoldsOnAFreeStripedStickOnly) {
    GiveTurns(9);
    auto stick = FreeStick();
    Vec3 middle = stick->Object().Position();
    EXPECT_FALSE(PutGum({-3, 2.5f, 0}));
    for (auto& candy : Tower())
        if (candy->CandyEnum == CandyObjectEnum::SolidSquare) {
            // With the 0.2 that PutGum takes off, the finger is 0.35 below the middle of the
            // square.
            EXPECT_FALSE(PutGum(candy->Object().Position() - Vec3(0, 0.15f, 0)));
        }
    // Refused gum costs nothing. Of the two tries on the stick below only the first is paid for,
    // which leaves 8.
    EXPECT_EQ(Game().TurnsRemaining(), 9);
    EXPECT_TRUE(PutGum(middle));
    EXPECT_FALSE(PutGum(middle));
    EXPECT_EQ(Game().TurnsRemaining(), 8);
    // What is left in the air goes with the blast, and cuts nothing.
    Blast();
    child.Wait(0.1);
    // The one that remains sits on the stick; those from the refused drags are gone.
    EXPECT_EQ(World::Now().FindAll<GumObject>().size(), 1u);
}

TEST_F(GumBombTest, ACutTakesAThirdOfAUnitAndWhatWouldBeTooShort) {
    struct {
        // The stick is 2.4 long and loses 0.32, half of it on each side of the cut. In the middle
        // that leaves 1.2 - 0.16 = 1.04 twice; at the left end only 2.4 - 0.16 = 2.24 on the
        // right. At 0.15 the left part would be 0.36 - 0.16 = 0.2, less than a tenth of the whole,
        // so there is none.
        float at, left, right;
    } cases[] = {{0.5f, 1.04f, 1.04f}, {0, 0, 2.24f}, {1, 2.24f, 0}, {0.15f, 0, 1.88f}, {0.25f, 0.44f, 1.64f}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.at);
        auto& stick = Make(CandyObjectEnum::LargeStripedCandy, {3, 2});
        float left = 0, right = 0, scale = 2.4f / 720;
        auto& splitter = *stick.Object().Find<SpriteSplitter>();
        // A part that is missing counts as length 0, so the table can hold it like any other.
        splitter.Split.Add([&](auto& l, auto& r) { left = l ? l->Size().x : 0, right = r ? r->Size().x : 0; });
        splitter.CutAtNormalizedLength(c.at);
        EXPECT_NEAR(left * scale, c.left, 0.01f);
        EXPECT_NEAR(right * scale, c.right, 0.01f);
        Destroy(stick.Object());
    }
}

TEST_F(GumBombTest, HalvesLieWhereTheStickLay) {
    GiveTurns(9);
    auto stick = FreeStick();
    // Measured before the blast, because the stick and its collider are gone afterwards.
    Bounds whole = stick->Object().Find<Collider>()->WorldBounds();
    auto before = Tower().size();
    ASSERT_TRUE(PutGum(stick->Object().Position()));
    Blast();
    while (stick) child.Wait(1 / 30.0);
    // One stick goes and two halves come. They are the last two of the tower: with 10 sweets
    // before there are 11 now, and the halves are at 9 and 10.
    ASSERT_EQ(Tower().size(), before + 1);
    // One box round both halves. The gap of the cut lies inside it, so it can be compared with the
    // whole stick.
    Bounds halves = Tower()[before - 1]->Object().Find<Collider>()->WorldBounds().With(Tower()[before]->Object().Find<Collider>()->WorldBounds());
    EXPECT_LT(glm::distance(halves.centre, whole.centre), 0.02f);
    EXPECT_LT(glm::distance(halves.size, whole.size), 0.03f);
}

TEST_F(GumBombTest, ABombSetsOffAnotherAndPushesWhatIsNear) {
    GiveTurns(9);
    auto& one = Make(CandyObjectEnum::Bomb, {3, 1.5f});
    auto& other = Make(CandyObjectEnum::Bomb, {4.4f, 1.5f});
    auto& ball = Make(CandyObjectEnum::CandyBall, {2.2f, 1.5f});
    int bangs = 0;
    for (auto* bomb : {&one, &other}) bomb->Object().Find<BombComponent>()->Explode.Add([&] { ++bangs; });
    one.Object().Find<BombComponent>()->BlowUp();
    // No time has passed since BlowUp, so the second bomb has to go off within that same call.
    EXPECT_EQ(bangs, 2);
    // 1.6 / .8 · 4
    EXPECT_NEAR(ball.Object().Find<FlatBody>()->Velocity().x, -8, 0.1f);
    // Taken while the bomb still exists: this reference turns empty when the bomb is destroyed,
    // which a plain C++ reference can't show.
    Ref<CandyGameObject> first = one;
    Destroy(ball.Object());
    child.Wait(1);
    EXPECT_FALSE(first);
}

TEST_F(GumBombTest, WhatLeavesThePictureCountsAndWhatOnlyTouchesItsEdgeStays) {
    GiveTurns(9);
    Blast();
    auto& judge = The<CandyCollector>();
    float before = judge.GetPercentageThatFellOffScreen();
    auto throwUp = [&](float speed, float y) -> Ref<CandyGameObject> {
        auto& ball = Make(CandyObjectEnum::CandyBall, {-View().x * 0.7f, y});
        // It stands until it is pushed.
        child.Wait(0.1);
        ball.Object().Find<FlatBody>()->SetVelocity({0, speed, 0});
        return ball;
    };
    // Just over the upper edge, and back.
    Ref<CandyGameObject> ball = throwUp(2, View().y - 0.35f);
    child.Wait(0.5);
    EXPECT_TRUE(ball);
    EXPECT_EQ(judge.GetPercentageThatFellOffScreen(), before);
    // At 9 a second downwards it covers at least 2.7 in 0.3 seconds, well past the edge that is
    // 0.6 below it.
    ball = throwUp(-9, -View().y + 0.6f);
    child.Wait(0.3);
    EXPECT_FALSE(ball);
    EXPECT_GT(judge.GetPercentageThatFellOffScreen(), before);
}

TEST_F(GumBombTest, ASweetThatHitsTheDogMakesItGrowl) {
    GiveTurns(9);
    int hits = 0;
    The<KelvexController>().KelvexHit.Add([&](Collider&) { ++hits; });
    for (bool upright : {false, true}) {
        if (upright) child.Turn();
        child.Wait(0.2);
        // Cleared after the wait, so that only this round's ball is counted.
        hits = 0;
        // The dog's place is known on the screen only. It is read anew in each round, since
        // turning the screen moves it.
        Vec2 dog = Camera::Main()->ScreenToWorld(Vec3(child.PlaceOf("Puppy"), 0));
        auto& ball = Make(CandyObjectEnum::CandyBall, dog);
        child.Wait(0.2);
        EXPECT_EQ(hits, 1);
        Destroy(ball.Object());
        child.Wait(0.1);
    }
}

TEST_F(GumBombTest, TheDishKeepsItsPlaceAndSizeWhileTheCameraZooms) {
    GiveTurns(9);
    // As a share of half the view's height, because the width in the world has to grow with the
    // zoom while this stays the same.
    auto widthOnScreen = [] { return The<GumButtonObject>().Object().Find<SpriteRenderer>()->WorldBounds().size.y / View().y; };
    child.Wait(0.1);
    Vec2 place = child.PlaceOf("Gum button");
    float width = widthOnScreen(), height = View().y;
    // The two sweets are 8 apart across and 6 up, which asks for a half height of 6 / 0.6 / 2 = 5
    // or a width of 8 / 0.6 = 13.3, whichever shows more.
    The<LevelLoader>().LoadLevel({.quickBodyObjects = {{-4, -3, 0, 5}, {4, 3, 0, 5}}});
    child.Wait(0.1);
    EXPECT_GT(View().y, height * 1.2f);
    EXPECT_LT(glm::distance(child.PlaceOf("Gum button"), place), 2);
    EXPECT_NEAR(widthOnScreen(), width, 0.01f);

    auto& picture = SceneObject::Create("Picture");
    picture.Add<SpriteRenderer>().sprite = The<GumButtonObject>().Object().Find<SpriteRenderer>()->sprite;
    picture.Add<Background>().ReScale(View().y * 2);
    Vec2 size = picture.Find<SpriteRenderer>()->WorldBounds().size;
    EXPECT_GE(size.x, View().x * 2 - 0.01f);
    EXPECT_GE(size.y, View().y * 2 - 0.01f);
}

TEST_F(GumBombTest, StarsGoByTheShareAndTwentyAreTold) {
    struct {
        float share;
        // A limit belongs to the lower rating: 0.5 still gives one star and 0.8 two. More than the
        // whole gives three, and so does a share that is not a number, as 0 / 0 would be.
        int stars;
    } cases[] = {{0, 0}, {0.01f, 1}, {0.5f, 1}, {0.51f, 2}, {0.8f, 2}, {0.81f, 3}, {1.4f, 3}, {std::nanf(""), 3}};
    for (auto& c : cases) EXPECT_EQ(StarRatingController::ComputeRating(c.share), c.stars) << c.share;

    Ear ear("Reached Target Score in Bubblegum");
    auto award = [&](int stars) {
        The<StarRatingController>().AwardRating(stars);
        child.Wait(0.1);
        return ear.heard;
    };
    // Six times three are 18 stars. The next one makes 19 and is silent, and the one after makes
    // 20 and is heard.
    for (int i = 0; i < 6; ++i) award(3);
    EXPECT_EQ(award(1), 0);
    EXPECT_EQ(award(1), 1);
    // The sum stays at 20, yet it is told again: being at the target is enough, it need not have
    // been reached just now.
    EXPECT_EQ(award(0), 2);
    child.ExpectToSee("Try another place!");
}

TEST_F(GumBombTest, TheTimeRunsOutInTheMiddleOfABlast) {
    GiveTurns(9);
    // With the 2.5 seconds that the fixture waits this comes to 480, so that the time runs out
    // while the blast below is going on.
    child.Wait(477.5);
    The<StarRatingController>().AwardRating(2);
    PutGum(FreeStick()->Object().Position());
    Blast();
    child.WaitToSee("Well played!");
    // Leaves the interrupted blast time to finish. The end screen must still show the 2 stars
    // awarded before it.
    child.Wait(15);
    child.ExpectToSeeIn("2", "EndScreen");
    EXPECT_FALSE(The<GumButtonObject>().Object().IsActiveInScene());
}

TEST_F(GumBombTest, WhoeverNeverPressesTheDetonatorIsTold) {
    GiveTurns(20);
    The<LevelLoader>().GoToLevel(0);
    for (int i = 0; i < 4; ++i) {
        child.ExpectNotToSee("Now press the plunger!");
        while (!FreeStick()) The<LevelLoader>().GoToNextLevel();
        // Reports gum as put without putting any. Four reports with no blast between them bring
        // the hint, and it must not show before the fourth.
        The<GumDraggingController>().PositionedSuccessfully();
    }
    child.Wait(0.5);
    child.ExpectToSee("Now press the plunger!");
    Blast();
    child.Wait(0.5);
    child.ExpectNotToSee("Now press the plunger!");
}

TEST_F(GumBombTest, AWrittenLevelReadsAsItStands) {
    auto& level = The<LevelLoader>();
    std::vector<Ref<SceneObject>> tower;
    for (auto& candy : Tower()) tower.push_back(candy->Object());
    auto written = Level::SerializeLevel(tower);
    for (std::size_t i = 0; i < tower.size(); ++i) {
        auto& sweet = written.quickBodyObjects[i];
        auto& again = The<CandyObjectCreator>().InstantiateCandyObjectFromWorldUnits(sweet, false);
        EXPECT_EQ(again.CandyEnum, Tower()[i]->CandyEnum);
        EXPECT_TRUE(AreNear(again.Object().Position(), tower[i]->Position()));
        EXPECT_GE(sweet.rotation, 0);
        // A quaternion and its negative are the same turn, so the dot product may be 1 or -1.
        EXPECT_NEAR(std::abs(glm::dot(again.Object().Rotation(), tower[i]->Rotation())), 1, 1e-5);
        Destroy(again.Object());
    }
    level.GoToLevel(99);
    EXPECT_EQ(Tower().size(), tower.size());
}

/// Blows towers up with gum at random, as many as they take.
struct TowersTest : GumBombTest {
    // The fixed seed makes each run throw the same gum, so the shares checked below don't vary by
    // chance.
    std::minstd_rand dice{5};
    int par = 0;
    // Empty until a rating is given; StarsFor waits on that.
    std::optional<int> stars;

    TowersTest() {
        // Puts the question off practically for ever. With the time limit off as well, nothing
        // breaks into the long row of blasts.
        SetFields(Game(), {{"_detonationQuestionDelay", 1e9}});
        World::Now().Find<Kelvex::Games::Common::TimeLimit>()->SetOn(false);
        The<LevelLoader>().ParForLevel.Add([this](int gums) { par = gums; });
        The<StarRatingController>().AwardRating.Add([this](int given) { stars = given; });
    }
    /// The scene alone, without its school and interface.
    static void Pass(double seconds) {
        auto& world = World::Now();
        Time::BeginFrame(seconds);
        world.RunStarts();
        Physics::BeginSteps();
        while (Time::BeginFixedStep()) {
            Physics::Step();
            Time::EndFixedStep();
        }
        world.RunFrames();
        Routines::RunDue();
        // Comes last, so that whatever this frame destroyed is gone when the caller looks next.
        world.RunDestruction();
    }
    void PutGumAnywhere() {
        static const auto original = std::static_pointer_cast<const Template>(Library::Now().Find("bubblegum3d/Gum", typeid(Template)));
        auto sticks = World::Now().FindAll<StripedCandy>();
        // Leaves the sticks that can still take gum. At least one has to remain for the choice
        // below.
        std::erase_if(sticks, [](auto& stick) { return bool(stick->Object().template FindBelow<GumObject>()); });
        auto length = [](auto& stick) { return stick->Object().template Find<SpriteRenderer>()->Extent().x; };
        // Every place on a stick is as likely: long ones are hit more often.
        float all = 0;
        for (auto& stick : sticks) all += length(stick);
        // A point along all sticks laid end to end. With lengths 2.4 and 1.2 and a throw of 7500
        // it is 2.7; the loop takes off 2.4 and stops on the second stick at 0.3, which is 0.3
        // left of its middle.
        float at = all * float(dice() % 10000) / 10000;
        auto hit = sticks.begin();
        for (; at > length(*hit); ++hit) at -= length(*hit);
        auto& stick = (*hit)->Object();
        auto& gum = *Copy(original->Object()).Find<GumObject>();
        gum.Object().SetPosition(stick.PointToWorld({at - length(*hit) / 2, 0, 0}));
        The<GumAttachingService>().SnapGumToCandy(gum, *stick.Find<Collider>());
    }
    static void Build(const Level& level) {
        The<LevelLoader>().LoadLevel(level);
        // Clears the old tower at once, so that its sweets are not there when the new one is first
        // stepped.
        World::Now().RunDestruction();
    }
    int StarsFor(const Level& level) {
        Build(level);
        GiveTurns(9);
        for (int i = 0; i < par; ++i) PutGumAnywhere();
        // Emptied just before the blast, so the loop below ends with this blast's rating and not
        // an earlier one.
        stars.reset();
        Blast();
        while (!stars) Pass(0.04);
        // Keeps the stars of this rating from running on into the next try.
        Animate::StopAllOf(The<RatingStars>());
        return *stars;
    }
    /// Whether all is in view and stays where it is.
    static bool Stands(const Level& level) {
        Build(level);
        // 25 frames of 0.04 are one second for the tower to settle or fall.
        for (int i = 0; i < 25; ++i) Pass(0.04);
        return std::all_of(Tower().begin(), Tower().end(), [](auto& candy) {
            Bounds box = candy->Object().template Find<Collider>()->WorldBounds();
            auto body = candy->Object().template Find<FlatBody>();
            // What rests does so for ever.
            return glm::all(glm::lessThan(glm::abs(Vec2(box.centre)) + Vec2(box.size) * 0.5f, View())) && (body->kind == BodyKind::Standing || body->IsAtRest());
        });
    }
};

TEST_F(TowersTest, TheyStandAndAreNeitherLuckNorLabour) {
    auto list = std::static_pointer_cast<const LevelList>(Library::Now().Find("bubblegum3d/Levels", typeid(LevelList)));
    ASSERT_GE(list->levels.size(), 24u);
    constexpr int tries = 60;
    for (bool upright : {false, true}) {
        // Both shapes are tried because the zoom depends on the screen, and Stands and the rating
        // depend on what is in view.
        Screen::Now().Resize(upright ? Int2(720, 1280) : Int2(1280, 720));
        for (auto& level : list->levels) {
            SCOPED_TRACE("level " + std::to_string(level.levelNr) + (upright ? ", upright" : ", lying"));
            EXPECT_TRUE(Stands(level));
            int stars[4] = {};
            for (int i = 0; i < tries; ++i) ++stars[StarsFor(level)];
            // Whole-number sums: of 60 tries at most 21 may end without a star, and between 4 and
            // 36 with all three.
            EXPECT_LE(stars[0], tries * 35 / 100);
            EXPECT_GE(stars[3], tries * 8 / 100);
            EXPECT_LE(stars[3], tries * 60 / 100);
        }
    }
}

}

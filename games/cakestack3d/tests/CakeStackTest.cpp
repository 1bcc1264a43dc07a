/*
 * Plays the game through a simulated child with fingers and checks what costs a turn, what merges,
 * what the monster eats and how a round ends. The fixture signs in once for each test; Begin opens
 * the game, sets its fields and gives one turn, and can be called again for another round. Finger
 * 1 holds, pulls and lets go of slices, while Feed and Join act on the objects directly. Slices
 * may be eaten or merged while a test still has a Ref to them, so an empty Ref is often the
 * expected result.
 */
#include <gtest/gtest.h>

#include "core/outlets/Outlets.h"
#include "core/tests/Ear.h"
#include "engine/input/Cursor.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "engine/random/Random.h"
#include "games/cakestack3d/CakeStack3DGame.h"
#include "games/cakestack3d/cake/CakeSliceSpawner.h"
#include "games/cakestack3d/cake/CakeStack.h"
#include "games/cakestack3d/hand/GrabbingHandCursor.h"
#include "games/cakestack3d/monster/CakeMonster.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::CakeStack3D;

namespace {

/// A cake and a monster. No answers are needed: `Give` brings the turns.
struct CakeStackTest : testing::Test {
    Child child;

    CakeStackTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
    }
    void Begin(Json game = Json::object()) {
        child.GoTo("cakestack");
        // Set before the waiting and the first turn, so that a changed time limit is in place when
        // play begins.
        SetFields(Game(), game);
        child.Wait(5);
        Give(1);
        child.Wait(0.1);
        child.PressIfThere("Okay");
        Settle();
    }
    /// Until the cake is whole and stands, and the camera has come back from the question.
    void Settle() {
        child.Wait(1);
        auto stands = [] {
            // The count is asked first, so back() isn't reached on an empty cake. Only the top
            // slice's speed is looked at, and it must be exactly zero.
            auto slices = Slices();
            return slices.size() >= 8 && slices.back()->Object().Find<FlatBody>()->Velocity() == Vec3(0);
        };
        // Gives up after 8 more seconds without failing; the checks that follow then meet an
        // unfinished cake.
        for (int i = 0; i < 80 && !stands(); ++i) child.Wait(0.1);
    }
    static CakeStack3DGame& Game() { return *World::Now().Find<CakeStack3DGame>(); }
    static CakeStack& Cake() { return *World::Now().Find<CakeStack>(); }
    // Also finds the monster after a test has switched it off.
    static CakeMonster& Monster() { return *World::Now().Find<CakeMonster>(Also::Inactive); }
    // Stands for a correct answer to the question. Tests count on it setting the turns rather than
    // adding to them: Begin gives one, yet after Give(2) the second dropped slice brings the
    // question.
    static void Give(int turns) { Game().CorrectAnswerLockoutEnded({.Correct = true, .Value = turns}); }

    /// Those in the cake, the lowest first.
    static std::vector<Ref<CakeSlice>> Slices(int worth = 0) {
        auto slices = Cake().GetExistingSlices();
        // A worth of 0 lets slices of every value through.
        std::erase_if(slices, [&](auto& slice) { return !slice->IsInStack() || (worth && slice->PointValue != worth); });
        std::sort(slices.begin(), slices.end(), [](auto& a, auto& b) { return a->Position().y < b->Position().y; });
        return slices;
    }
    /// Three thin ones of a kind. While there are none, others take the place of the top one.
    std::vector<Ref<CakeSlice>> Alike() {
        for (;;) {
            std::map<int, std::vector<Ref<CakeSlice>>> kinds;
            for (auto& slice : Slices(1)) {
                auto& kind = kinds[slice->Object().Find<ContactCombiner2D>()->CombineTypeId];
                kind.push_back(slice);
                // Slices come lowest first, so the three returned are in that order too.
                if (kind.size() == 3) return kind;
            }
            // Without three of a kind, removing the top thin one makes room for another; Settle
            // must wait for it before the next count.
            Slices(1).back()->Eat();
            Settle();
        }
    }
    /// Lays them on each other, up in the air.
    void Join(const std::vector<Ref<CakeSlice>>& slices, float thick) {
        // Each lies 0.005 less than a thickness above the last, so that neighbours surely touch:
        // with 0.5 they are at 12, 12.495 and 12.99.
        for (std::size_t i = 0; i < slices.size(); ++i) slices[i]->Object().SetPosition({0, 12 + (thick - 0.005f) * float(i), 0});
        child.Wait(0.1);
    }

    static Vec2 PixelOf(Vec3 place) { return Vec2(Camera::Main()->WorldToScreen(place)); }
    void Hold(CakeSlice& slice) { child.TheHands().Hold(1, PixelOf(slice.Position())); }
    /// So far to the right, at so many units a second.
    void Pull(float way, float speed = 6) {
        auto& hands = child.TheHands();
        // The difference of two projected points turns a way in the world into pixels, whatever
        // the camera's position. The last value is the duration: 2.4 units at speed 6 take 0.4 s.
        hands.Pull(1, hands.PlaceOf(1) + PixelOf({way, 0, 0}) - PixelOf({0, 0, 0}), std::abs(way) / speed);
    }
    void LetGo() { child.TheHands().LetGo(1); }
    void PullOut(CakeSlice& slice, float way = 2.4f, float speed = 6) {
        Hold(slice);
        Pull(way, speed);
        LetGo();
    }

    /// The monster gets slices of 12, 4 and 1.
    static void Feed(int points) {
        auto spawner = Cake().Object().Find<CakeSliceSpawner>();
        while (points > 0) {
            // Takes the largest slice that still fits: 28 becomes 12, 12 and 4, and 5 becomes 4
            // and 1.
            auto& slice = points >= 12 ? spawner->SpawnLargeSlice({0, 12, 0}, {1, 0, 0, 0}) : points >= 4 ? spawner->SpawnMediumSlice({0, 12, 0}, {1, 0, 0, 0}) : spawner->SpawnThinSlice();
            Contact bite{.other = slice.Object().Find<Collider>()};
            // The bite is handed over directly, so the monster's position and the physics don't
            // matter.
            Monster().OnContactBegin(bite);
            // The value must be read before the slice is destroyed.
            points -= slice.PointValue;
            Destroy(slice.Object());
        }
    }
};

TEST_F(CakeStackTest, APulledSliceComesAlone) {
    // A hundred rounds of at least a second each need a far longer time limit.
    Begin({{"_gameTimeout", 1000}});
    Monster().SetActive(false);
    int free = 0, fell = 0;
    World::Now().Find<DisableZone2D>()->OnDisableObject.Add([&](SceneObject&) { ++fell; });
    for (int i = 0; i < 100; ++i) {
        // Renewed each round, so that no question stops the pulling.
        Give(9);
        auto slices = Slices();
        Ref<CakeSlice> slice = slices[std::size_t(i) % slices.size()];
        // Every third pull goes left, and speeds run from 2 to 8 units a second.
        PullOut(*slice, i % 3 ? 2.4f : -2.4f, 2 + float(i % 7));
        // Eaten at once, so that a freed slice can't disturb the next round. The Ref is asked
        // first because the slice may already be gone.
        if (slice && !slice->IsInStack()) ++free, slice->Eat();
        Settle();
    }
    // Two of the hundred pulls may fail to free their slice.
    EXPECT_GE(free, 98);
    EXPECT_LE(fell, 2);
}

TEST_F(CakeStackTest, OnlyWhatIsDroppedFreeOfTheCakeCosts) {
    Begin();
    // The lowest, a middle one and the eighth from below.
    for (std::size_t which : {0, 3, 7}) {
        SCOPED_TRACE(which);
        Give(2);
        Settle();
        // Half-way out it only moves sideways, and stays.
        Ref<CakeSlice> slice = Slices().at(which);
        Vec3 before = slice->Position();
        Hold(*slice);
        // The finger also goes 2 up, but a slice still held by its neighbours must follow only
        // sideways.
        child.TheHands().Pull(1, PixelOf(before + Vec3(0.7f, 2, 0)));
        EXPECT_NEAR(slice->Position().x, before.x + 0.7f, 0.05f);
        EXPECT_NEAR(slice->Position().y, before.y, 0.05f);
        LetGo();
        child.Wait(1);
        EXPECT_TRUE(slice->IsInStack());
        EXPECT_FALSE(Game().IsQuestionTime());

        // Free of the others it follows the finger, until that lets go for good.
        Hold(*slice);
        Pull(2);
        child.TheHands().Pull(1, PixelOf({2.2f, 5, 0}));
        EXPECT_GT(slice->Position().y, 4.5f);
        LetGo();
        // Either it is gone already or it can't be dragged a second time.
        EXPECT_FALSE(slice && slice->Object().Find<DraggableObject>());
        child.Wait(1);
        // One of the two turns is left.
        EXPECT_FALSE(Game().IsQuestionTime());
        PullOut(*Slices().back());
        // The last turn is spent, but the question comes only after a short delay.
        EXPECT_FALSE(Game().IsQuestionTime());
        child.Wait(0.6);
        EXPECT_TRUE(Game().IsQuestionTime());
        // Now nothing can be pulled.
        slice = Slices()[1];
        Hold(*slice);
        EXPECT_FALSE(slice->IsGrabbed());
        LetGo();
        Settle();
    }
    SCOPED_TRACE("an answer worth nothing");
    Give(0);
    child.Wait(0.6);
    EXPECT_TRUE(Game().IsQuestionTime());
}

TEST_F(CakeStackTest, LetGoTooEarlyItTipsOver) {
    Begin();
    for (std::size_t which : {0, 2, 4, 6}) {
        SCOPED_TRACE(which);
        Give(1);
        Settle();
        Ref<CakeSlice> slice = Slices().at(which);
        // 1.75 is less than the usual 2.4, so the slice is let go while partly over the cake.
        // Slices 2 and 6 go left, 0 and 4 right.
        PullOut(*slice, which % 4 ? -1.75f : 1.75f);
        child.Wait(3);
        // All others hold the lowest one fast.
        bool tips = which > 0;
        // The only turn is lost exactly when the slice falls out.
        EXPECT_EQ(Game().IsQuestionTime(), tips);
        EXPECT_EQ(slice && slice->IsInStack(), !tips);
        // The tipping slice may be missing, but it must not take others with it.
        EXPECT_GE(Slices().size(), 7u);
    }
}

TEST_F(CakeStackTest, WhoeverStandsOutsideComesBackWhenTheDeviceIsTurned) {
    Begin();
    // Far enough to the side to be outside the narrower view after the turn.
    Monster().Object().SetPosition({5.5f, 0, -1});
    child.Wait(0.1);
    child.Turn();
    child.Wait(2);
    EXPECT_LT(std::abs(Monster().Object().Position().x), 3.3f);
    EXPECT_NEAR(Monster().Object().Position().y, 0, 2);
}

TEST_F(CakeStackTest, WhatIsEatenOutOfTheHandCostsATurn) {
    Begin();
    Give(1);
    int before = Monster().Score();
    Ref<CakeSlice> slice = Slices()[4];
    Hold(*slice);
    Pull(2.2f);
    // The monster moves, so each pull aims at its present place, one unit up. The loop ends as
    // soon as the slice is eaten, or after 20 pulls.
    for (int i = 0; i < 20 && slice; ++i) child.TheHands().Pull(1, PixelOf(Monster().Object().Position() + Vec3(0, 1, 0)), 0.1);
    EXPECT_FALSE(slice);
    EXPECT_EQ(Monster().Score(), before + 1);
    child.Wait(0.6);
    EXPECT_TRUE(Game().IsQuestionTime());
    // The finger is still down although nothing is left in it.
    LetGo();
    // Thrown about, it stays in the room.
    child.Wait(2);
    EXPECT_LT(std::abs(Monster().Object().Position().x), 8);
    EXPECT_NEAR(Monster().Object().Position().y, 0, 0.1f);
}

TEST_F(CakeStackTest, ThreeAlikeBecomeABiggerOne) {
    Begin();
    // Otherwise it could eat slices that are meant to merge.
    Monster().SetActive(false);
    Give(1);
    {
        SCOPED_TRACE("by pulling out what lies between them");
        auto alike = Alike();
        auto all = Slices();
        auto between = *std::find_if(all.begin(), all.end(), [&](auto& slice) { return std::find(alike.begin(), alike.end(), slice) == alike.end(); });
        std::vector<Ref<CakeSlice>> order{alike[0], between, alike[1], alike[2]};
        // Lifts the whole cake out of the way, 2 units apart, so that only the four placed next
        // lie together.
        for (std::size_t i = 0; i < all.size(); ++i) all[i]->Object().SetPosition({0, 30 + 2 * float(i), 0});
        // Heights are 0.96, 1.46, 1.96 and 2.46. The odd one in second place keeps the lowest from
        // the two above until it is pulled out.
        for (std::size_t i = 0; i < order.size(); ++i) order[i]->Object().SetPosition({0, 0.96f + 0.5f * float(i), 0});
        child.Wait(0.2);
        Hold(*between);
        Pull(2.2f);
        child.Wait(0.3);
        EXPECT_EQ(Slices(4).size(), 1u);
        EXPECT_FALSE(alike[0] || alike[1] || alike[2]);
        LetGo();
        child.Wait(3);
    }
    // Pulling out the one between has used the turn.
    Give(1);
    {
        SCOPED_TRACE("with one of them in the hand");
        auto alike = Alike();
        ASSERT_EQ(alike.size(), 3u);
        Hold(*alike[0]);
        EXPECT_TRUE(Cake().IsSliceHeld());
        Vec3 at = alike[0]->Position();
        // One just above and one just below, each 0.005 closer than a thin slice's 0.5, so both
        // touch the held one.
        alike[1]->Object().SetPosition(at + Vec3(0, 0.495f, 0));
        alike[2]->Object().SetPosition(at - Vec3(0, 0.495f, 0));
        child.Wait(0.1);
        // The one from the first part and the new one.
        EXPECT_EQ(Slices(4).size(), 2u);
        EXPECT_FALSE(Cake().IsSliceHeld());
        LetGo();
        child.Wait(3);
        // A held slice that merges doesn't count as dropped, so the turn is still there.
        EXPECT_FALSE(Game().IsQuestionTime());
    }
    {
        SCOPED_TRACE("three big ones");
        // Each round turns three thin slices into one worth 4. Five rounds are allowed, as a merge
        // may fail to leave one in the cake.
        for (int i = 0; i < 5 && Slices(4).size() < 3; ++i) {
            Join(Alike(), 0.5f);
            child.Wait(3);
        }
        auto big = Slices(4);
        // Slices worth 4 are laid out by a thickness of 0.75, and three of them make one worth 12.
        if (big.size() == 3) Join(big, 0.75f);
        child.Wait(3);
        EXPECT_EQ(Slices(12).size(), 1u);
        EXPECT_FALSE(Game().IsQuestionTime());
    }
}

TEST_F(CakeStackTest, OnlyTimeOfPlayCountsAndOnlyQuickOnesEarnTheBadge) {
    int badges = 0;
    // 70.0 s still earns the badge, 70.1 s doesn't; 0 stands for the case where the clock has
    // stopped.
    for (int tenths : {700, 701, 0}) {
        SCOPED_TRACE(tenths);
        Begin();
        Ear ear("Rari Duzazazu Quick Completion");
        // Leaves the monster just short of bursting, so that the later Feed(4) sets the moment of
        // the end.
        Feed(24);
        EXPECT_NEAR(Monster().Object().Find<CakeMonsterCharacter>()->SpeedMultiplier(), 0.52f, 0.001f);
        if (tenths) {
            // Despite its name, SecondsSinceStart counts tenths here. One long wait leads to about
            // 68 s, then steps of a thirtieth of a second hit the wanted tenth.
            child.Wait(68 - Game().SecondsSinceStart() / 10.0);
            while (Game().SecondsSinceStart() < tenths) child.Wait(1.0 / 30);
        } else {
            // It bursts long after the next question was asked.
            Game().UseTurn();
            child.Wait(0.6);
            // The time at the question is the expected result; the 80 s that follow must not be
            // added.
            tenths = Game().SecondsSinceStart();
            child.Wait(80);
        }
        Feed(4);
        EXPECT_TRUE(Game().IsOver());
        child.WaitToSee("Well played!");
        // 701 is shown as 70.1 s.
        child.ExpectToSee(std::to_string(tenths / 10) + "." + std::to_string(tenths % 10) + " s");
        badges += ear.heard;
    }
    // The first and the third round earn it.
    EXPECT_EQ(badges, 2);
}

TEST_F(CakeStackTest, WhatHasBurstStaysGoneWhenTheGroundBelowItGoes) {
    using State = CakeMonsterCharacter::MonsterState;
    Begin();
    auto& character = *Monster().Object().Find<CakeMonsterCharacter>();
    Feed(28);
    // Polls for up to 6 s, as the burst has to play before the fading begins.
    for (int i = 0; i < 60 && character.State() != State::FadingGuts; ++i) child.Wait(0.1);
    ASSERT_EQ(character.State(), State::FadingGuts);
    // Lifted off the ground in the middle of fading, it must not change over to falling.
    Monster().Object().SetPosition(Monster().Object().Position() + Vec3(0, 2, 0));
    child.Wait(2);
    EXPECT_EQ(character.State(), State::Faded);
}

TEST_F(CakeStackTest, TheTimeRunsOut) {
    for (bool inHand : {false, true}) {
        SCOPED_TRACE(inHand);
        Begin({{"_gameTimeout", 8}});
        Give(9);
        // Requests from before this round must not be found by the check for a sent score.
        child.TheSchool().ClearLog();
        // Five points, well short of the 25 needed.
        Feed(5);
        Ref<CakeSlice> slice = Slices()[4];
        if (inHand) {
            Hold(*slice);
            Pull(2.2f);
        }
        child.WaitToSee("Time's up!");
        // The end of the time takes the slice out of the hand, though the finger is still down.
        EXPECT_FALSE(slice && slice->IsGrabbed());
        // Too late
        Feed(24);
        child.WaitToSee("Well played!");
        child.ExpectToSee("/ 25");
        // The 24 fed after the end would give 29 if they counted.
        EXPECT_LT(Monster().Score(), 10);
        // A round lost to the clock sends no best score.
        EXPECT_FALSE(child.FindRequest("POST /api/games/cakestack/best_scores"));
        if (inHand) LetGo();
        child.Press("Go on");
        child.Wait(3);
    }
}

TEST_F(CakeStackTest, WhoIsAskedWhetherToLeaveLosesNoTime) {
    Begin();
    Give(1);
    Ref<CakeSlice> slice = Slices()[5];
    Hold(*slice);
    Pull(2.2f);
    int before = Game().SecondsSinceStart();
    // A second finger presses the button while the first still holds the slice.
    child.TheHands().Tap(2, child.PlaceOf("Home"));
    child.Wait(5);
    child.ExpectToSee("Play on");
    LetGo();
    child.Press("Play on");
    // Five tenths of slack, while the question whether to leave stood for more than 5 s.
    EXPECT_LE(Game().SecondsSinceStart(), before + 5);
    child.Wait(1);
    // Letting go behind that question still dropped the slice and used the turn.
    EXPECT_TRUE(Game().IsQuestionTime());
    before = Game().SecondsSinceStart();
    child.Press("Home");
    child.Wait(2);
    child.Press("Play on");
    child.Wait(2);
    // While a question waits for its answer the clock stands, so the times must be equal.
    EXPECT_EQ(Game().SecondsSinceStart(), before);

    // Or leaves with a slice in the hand
    Give(1);
    Settle();
    // Leaving must also work while a finger holds a slice that goes away with the game.
    Hold(*Slices()[5]);
    Pull(2.2f);
    child.TheHands().Tap(2, child.PlaceOf("Home"));
    child.Wait(0.5);
    child.TheHands().Tap(2, child.PlaceOf("Yes"));
    child.WaitToSee("City");
}

TEST_F(CakeStackTest, AMonsterOfAnySizeGetsAllThatFalls) {
    for (int chance : {1, 2, 3}) {
        SCOPED_TRACE(chance);
        Begin();
        // Fixed seeds make the choice of slices and sides repeatable.
        Random::Seed(chance);
        int pulled = 0;
        // If the monster never bursts the count ends at 30, which the upper limit below turns into
        // a failure.
        while (!Game().IsOver() && ++pulled < 30) {
            Give(2);
            PullOut(*Slices()[std::size_t(Random::Int(0, 7))], Random::Int(0, 2) ? 2.4f : -2.4f);
            // Time for the monster to reach and eat what fell.
            child.Wait(2.5);
        }
        EXPECT_GE(pulled, 8);
        EXPECT_LE(pulled, 27);
    }
}

TEST_F(CakeStackTest, OnAChromebookAHandTakesThePlaceOfThePointer) {
    // This is shared by the whole program, so the old function is kept and put back at the end.
    auto usual = std::exchange(Kelvex::Core::Outlets::IsChromebook, [] { return true; });
    Begin();
    auto hand = World::Now().Find<GrabbingHandCursor>()->Object().Find<SpriteRenderer>();
    EXPECT_TRUE(hand->IsOn());
    EXPECT_TRUE(Cursor::Shown());
    // Remembered to see that pressing the button changes the picture.
    auto open = hand->sprite;
    Ref<CakeSlice> slice = Slices()[5];
    auto move = [&](Vec3 place) {
        Input::FeedPointer(PixelOf(place));
        child.Wait(0.1);
    };
    move(slice->Position());
    Input::FeedButton(0, true);
    child.Wait(0.1);
    EXPECT_NE(hand->sprite, open);
    // Goes out in three steps, as a pointer would, instead of one leap.
    for (float x : {0.8f, 1.6f, 2.4f}) move({x, slice->Position().y, 0});
    EXPECT_NEAR(hand->Object().Position().x, 2.4f, 0.05f);
    EXPECT_FALSE(slice->IsInStack());
    Input::FeedButton(0, false);
    child.Wait(1);
    // Dropping the slice used the only turn; after a second, hand and pointer are both hidden.
    EXPECT_FALSE(hand->IsOn());
    EXPECT_FALSE(Cursor::Shown());
    Kelvex::Core::Outlets::IsChromebook = usual;
}

}

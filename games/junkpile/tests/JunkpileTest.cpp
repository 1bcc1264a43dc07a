/*
 * Plays the game through a signed-in Child and checks what counts, what falls and when it ends.
 * Begin opens a scene and writes each joining as "+" and each fall as "-" into story. Drop hands
 * out one item and lets it go at a given place, PileUp repeats that until the heap is large
 * enough, and Demolish measures what a destroyer does to it. The waits between steps let the world
 * run on, so their lengths matter to the results.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "engine/content/Assets.h"
#include "engine/content/Library.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/Questions.h"
#include "games/junkpile/DraggedItemsController.h"
#include "games/junkpile/JunkpileGameX.h"
#include "games/junkpile/PileController.h"
#include "games/junkpile/demolition/Destroyers.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Junkpile;

namespace {

/// Things are let go over the skip and beside it, without a finger.
struct JunkpileTest : testing::Test {
    Child child;
    std::string story;

    JunkpileTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
    }
    void Begin(const std::string& scene = "junkpile") {
        child.GoTo(scene);
        // The scene needs to be running before its PileController can be found and listened to.
        child.Wait(1);
        auto& pile = Pile();
        pile.ItemCountsInPile.Add([this](JunkpileItem&) { story += "+"; });
        pile.ItemRemoved.Add([this](JunkpileItem&) { story += "-"; });
    }
    // Looked up at each call and not kept, because a test may open a scene several times.
    static PileController& Pile() { return *World::Now().Find<PileController>(); }
    static DraggedItemsController& Hand() { return *World::Now().Find<DraggedItemsController>(); }
    static JunkpileGameX& Game() { return *World::Now().Find<JunkpileGameX>(); }
    static JunkpileItemsCounterController& Counter() { return *World::Now().Find<JunkpileItemsCounterController>(); }

    JunkpileItem& Drop(Vec3 at) {
        Hand().OnPlayTimeStart(1);
        // Relies on the item handed out last being the last in FindAll.
        auto& item = *World::Now().FindAll<JunkpileItem>().back();
        Hand().DragStart();
        // Moved while it is held, so DragEnd lets it go exactly there.
        item.Object().SetPosition(at);
        Hand().DragEnd();
        return item;
    }

    /// Lets things go where the heap is lowest, until so many lie on it. The stock is no limit.
    void PileUp(std::size_t count) {
        // Counts what lies on the pile, not what was dropped, so an item that falls off is
        // replaced.
        while (Pile().ItemsInPile().size() < count) {
            // Higher than any hit, so the first ray that meets something wins.
            Vec3 lowest{0, 99, 0};
            for (float x : {-1.2f, -0.4f, 0.4f, 1.2f}) {
                // Each ray runs from y 20 down to 0. With tops at 1.1, 0.7, 0.9 and 1.5 the second
                // is lowest, and the item is let go at x -0.4, y 1.3.
                auto top = Flat::Ray({x, 20, 0}, {0, -1, 0}, 20);
                if (top && top->point.y < lowest.y) lowest = top->point;
            }
            // Gives back the one item that the Drop below takes, so the stock stays the same.
            Counter().DecrementItems(-1);
            Drop(lowest + Vec3(0, 0.6f, 0));
            child.Wait(0.8);
        }
    }

    /// Which part of the heap the destroyer moves, or sends to the ground, before the end screen comes.
    float Demolish(const std::string& name) {
        // Holds references, so an item destroyed on the ground shows up as empty later.
        std::vector<std::pair<Ref<JunkpileItem>, Vec3>> heap;
        for (auto& item : Pile().ItemsInPile()) heap.emplace_back(item, item->Object().Position());
        auto original = std::static_pointer_cast<const Template>(Library::Now().Find("junkpile/" + name, typeid(Template)));
        auto& destroyer = Copy(original->Object().Find<PileDestroyer>());
        destroyer.DestroyPile(Pile().Height());
        child.Wait(4.5);
        // Gone or more than 0.3 away counts as moved: of 20 items, 3 gone and 2 shifted give 0.25.
        auto moved = std::count_if(heap.begin(), heap.end(), [](auto& thing) { return !thing.first || glm::distance(thing.first->Object().Position(), thing.second) > 0.3f; });
        Destroy(destroyer.Object());
        // What is left makes room for the next heap.
        for (auto& [item, at] : heap)
            if (item) item->Object().SetPosition({9, 1, 0});
        child.Wait(1.5);
        // An empty heap gives 0 instead of a division by zero.
        return heap.empty() ? 0 : float(moved) / float(heap.size());
    }
};

TEST_F(JunkpileTest, AThingTellsInEachStepWhatItStillTouches) {
    Begin();
    auto& item = Drop({0, 1.5f, 0});
    int begun = 0, steps = 0;
    item.CollisionEnter2D.Add([&](JunkpileItem&, Contact&) { ++begun; });
    item.CollisionStay2D.Add([&](JunkpileItem&, Contact& contact) {
        // A stay must not be told before the contact has begun, nor without the other collider.
        EXPECT_TRUE(begun && contact.other);
        ++steps;
    });
    child.Wait(2);
    // The two seconds include the fall, so only a part of the steps can report a contact.
    EXPECT_GT(steps, 20);
}

TEST_F(JunkpileTest, OnlyWhatStaysInTheSkipCounts) {
    Begin();
    Drop({0, 2, 0});
    child.Wait(2);
    EXPECT_EQ(story, "+");
    EXPECT_EQ(Pile().ItemsInPile().size(), 1u);
    EXPECT_GT(Pile().Height(), 0.3f);
    // Lands beside the skip: it touches the ground without ever joining, so the story gains a "-"
    // but no second "+", and the pile keeps its one item.
    Drop({4, 2, 0});
    child.Wait(2);
    EXPECT_EQ(story, "+-");
    EXPECT_EQ(Pile().ItemsInPile().size(), 1u);
    // Plenty of stock is left, so a fallen item does not end the game.
    EXPECT_FALSE(Game().IsOver());
}

TEST_F(JunkpileTest, WhatIsLetGoLastIsSeenToLandWhileTheNextQuestionIsAsked) {
    for (bool upright : {false, true}) {
        SCOPED_TRACE(upright);
        if (upright) child.Turn();
        Begin();
        // Held as a reference so that the assertion below can tell whether the item still exists.
        Ref<JunkpileItem> last = Drop({0, 2, 0});
        child.Wait(2);
        ASSERT_TRUE(Game().IsQuestionTime() && last);
        // Above the question's sheet
        float height = World::Now().Find("Eye")->Find<Camera>()->WorldToView(last->Object().Position()).y;
        EXPECT_GT(height, 0.45f);
        EXPECT_LT(height, 1);
    }
}

TEST_F(JunkpileTest, WhatIsLetGoBelowAnotherComesOutAbove) {
    Begin();
    Drop({0, 2, 0});
    child.Wait(2);
    // These start at y -0.1, low inside the heap, and are held for a moment before release. Four
    // plus signs mean that the first item and all three of these joined and none touched the
    // ground.
    for (float x : {0.2f, -0.2f, 0.0f}) {
        Hand().OnPlayTimeStart(1);
        World::Now().FindAll<JunkpileItem>().back()->Object().SetPosition({x, -0.1f, 0});
        Hand().DragStart();
        child.Wait(0.05);
        Hand().DragEnd();
        child.Wait(1.5);
    }
    EXPECT_EQ(story, "++++");
}

TEST_F(JunkpileTest, TheGameEndsWithTheLastThingAndNothingIsHandedOutAfterwards) {
    // In the second case the first item falls from 9 and is still in the air when the last one
    // lands from 2, so only one "+" is written before the game ends. In the third the last item
    // lands beside the skip, which ends the game as well.
    struct {
        /// The last thing but one and the last one.
        Vec3 first, last;
        const char* story;
    } cases[] = {{{0, 2, 0}, {1, 9, 0}, "++"}, {{0, 9, 0}, {1, 2, 0}, "+"}, {{0, 2, 0}, {4, 9, 0}, "+-"}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.story);
        Begin();
        // The fixture lives through all three cases, so the story of the one before must go.
        story.clear();
        // Of the 30 items 2 are left; the first Drop takes one, and the release further down takes
        // the other.
        Counter().DecrementItems(28);
        Drop(c.first);
        // Worth more than what is left
        Hand().OnPlayTimeStart(5);
        // An item in the hand is still in stock; only letting it go uses it up.
        EXPECT_FALSE(Counter().NoMoreItems());
        auto& last = *World::Now().FindAll<JunkpileItem>().back();
        Hand().DragStart();
        last.Object().SetPosition(c.last);
        Hand().DragEnd();
        EXPECT_TRUE(Counter().NoMoreItems());
        // Letting go is not enough: the game ends when the last item touches something.
        EXPECT_FALSE(Game().IsOver());
        // Waits 3 seconds at most, and stops early so that story holds only what happened up to
        // the end.
        for (int i = 0; i < 60 && !Game().IsOver(); ++i) child.Wait(0.05);
        EXPECT_TRUE(Game().IsOver());
        EXPECT_EQ(story, c.story);
        auto things = World::Now().FindAll<JunkpileItem>().size();
        Hand().OnPlayTimeStart(3);
        EXPECT_EQ(World::Now().FindAll<JunkpileItem>().size(), things);
    }
}

TEST_F(JunkpileTest, TheTimeRunsOutWithAQuestionOpenOrAThingInHand) {
    for (bool inHand : {false, true}) {
        child.GoTo("junkpile");
        // Cut short before the first wait, so the test need not sit through a full game.
        SetFields(Game(), {{"_gameTimeout", 8}});
        child.Wait(1);
        if (inHand) {
            Answering::Right(child);
            child.Wait(2);
            child.PressIfThere("Okay");
            child.Wait(1);
            // Takes hold of the item and keeps it, so the time runs out in mid-drag; the finger is
            // lifted only once the end screen is there.
            child.TheHands().Hold(1, child.PlaceAt({640, 90}));
            child.TheHands().Pull(1, child.PlaceAt({640, 400}));
        }
        child.WaitToSee("Well played!");
        if (inHand) child.TheHands().LetGo(1);
        child.Press("Go on");
        // With a question answered rightly the way on leads to "Collect", without one to "City".
        child.WaitToSee(inHand ? "Collect" : "City");
    }
}

TEST_F(JunkpileTest, ATallPileIsToldWithEachFurtherThing) {
    struct {
        const char *scene, *message;
        std::size_t amount;
    } cases[] = {{"junkpile", "TallPileInJunkPile", 18}, {"foodpile", "TallPileInJunkFood", 20}, {"beachpile", "TallPileInBeachPile", 18}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.scene);
        Begin(c.scene);
        Ear ear(c.message);
        int tall = 0;
        // Counts the joinings that should be told, by the same rule as the pile; the item is
        // already in the list when the event comes.
        Pile().ItemCountsInPile.Add([&](JunkpileItem&) { tall += Pile().ItemsInPile().size() >= c.amount; });
        // One more than needed, so at least two joinings reach the amount: the 18th and 19th in
        // junkpile. Items that slip off and are replaced can add more, hence the comparison with
        // tall and not with a fixed number.
        PileUp(c.amount + 1);
        child.Wait(0.1);
        EXPECT_GE(tall, 2);
        EXPECT_EQ(ear.heard, tall);
    }
}

TEST_F(JunkpileTest, AHighHeapLiesStillUntilItIsDemolished) {
    for (auto* name : {"WreckingBall", "Arm", "Rabbit", "Weight"}) {
        SCOPED_TRACE(name);
        // Each in a game of its own, which would end by itself after five minutes.
        Begin();
        PileUp(20);
        // What lies on the rim may still slip off.
        child.Wait(6);
        std::vector<Vec3> places;
        for (auto& item : Pile().ItemsInPile()) places.push_back(item->Object().Position());
        child.Wait(10);
        // The list is in order of joining, so with an unchanged size the same index means the same
        // item in the loop below.
        ASSERT_EQ(Pile().ItemsInPile().size(), places.size());
        // Ten seconds may not shift any item by 0.02 or more, which LetRest sees to by putting a
        // calm pile to rest.
        for (std::size_t i = 0; i < places.size(); ++i) EXPECT_LT(glm::distance(Pile().ItemsInPile()[i]->Object().Position(), places[i]), 0.02f);
        // At least a fifth of the heap must move or vanish, which is 4 of 20.
        EXPECT_GE(Demolish(name), 0.2f);
    }
}

}

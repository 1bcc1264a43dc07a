#include <gtest/gtest.h>

#include "engine/content/Assets.h"
#include "engine/content/Library.h"
#include "engine/object/World.h"
#include "games/junkpile/DraggedItemsController.h"
#include "games/junkpile/JunkpileGameX.h"
#include "games/junkpile/PileController.h"
#include "games/junkpile/demolition/Destroyers.h"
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
        child.GoTo("junkpile");
        child.Wait(1);
        auto& pile = Pile();
        pile.ItemCountsInPile.Add([this](JunkpileItem&) { story += "+"; });
        pile.ItemRemoved.Add([this](JunkpileItem&) { story += "-"; });
    }
    static PileController& Pile() { return *World::Now().Find<PileController>(); }
    static DraggedItemsController& Hand() { return *World::Now().Find<DraggedItemsController>(); }

    JunkpileItem& Drop(Vec3 at) {
        Hand().SetTurns(1);
        Hand().GetNewItem();
        auto& item = *World::Now().FindAll<JunkpileItem>().back();
        Hand().DragStart();
        item.Object().SetPosition(at);
        Hand().DragEnd();
        return item;
    }
};

TEST_F(JunkpileTest, OnlyWhatStaysInTheSkipCounts) {
    Drop({0, 2, 0});
    child.Wait(2);
    EXPECT_EQ(story, "+");
    EXPECT_EQ(Pile().ItemsInPile().size(), 1u);
    EXPECT_GT(Pile().Height(), 0.3f);
    Drop({4, 2, 0});
    child.Wait(2);
    EXPECT_EQ(story, "+-");
    EXPECT_EQ(Pile().ItemsInPile().size(), 1u);
    EXPECT_FALSE(World::Now().Find<JunkpileGameX>()->IsOver());
}

TEST_F(JunkpileTest, TheGameEndsWithTheLastThingAndNothingIsHandedOutAfterwards) {
    auto counter = World::Now().Find<JunkpileItemsCounterController>();
    Drop({0, 2, 0});
    child.Wait(2);
    counter->DecrementItems(28);
    EXPECT_FALSE(counter->NoMoreItems());
    Drop({1, 3, 0});
    EXPECT_TRUE(counter->NoMoreItems());
    auto game = World::Now().Find<JunkpileGameX>();
    EXPECT_FALSE(game->IsOver());
    child.Wait(1);
    EXPECT_TRUE(game->IsOver());
    auto things = World::Now().FindAll<JunkpileItem>().size();
    Hand().SetTurns(3);
    Hand().GetNewItem();
    EXPECT_EQ(World::Now().FindAll<JunkpileItem>().size(), things);
}

TEST_F(JunkpileTest, EachDemolitionHitsAHighPile) {
    for (auto* name : {"WreckingBall", "Arm", "Rabbit", "Weight"}) {
        std::vector<std::pair<Ref<JunkpileItem>, Vec3>> heap;
        for (int i = 0; i < 6; ++i) {
            auto& item = Drop({i % 3 - 1.0f, 2 + float(i / 3), 0});
            heap.emplace_back(&item, Vec3(0));
            child.Wait(1);
        }
        for (auto& [item, at] : heap)
            if (item) at = item->Object().Position();
        auto original = std::static_pointer_cast<const Template>(Library::Now().Find(std::string("junkpile/") + name, typeid(Template)));
        auto& destroyer = Copy(original->Object().Find<PileDestroyer>());
        destroyer.DestroyPile(Pile().Height());
        child.Wait(5);
        int moved = 0;
        for (auto& [item, at] : heap) moved += !item || glm::distance(item->Object().Position(), at) > 0.1f;
        EXPECT_GE(moved, 2) << name;
        Destroy(destroyer.Object());
        for (auto& [item, at] : heap)
            if (item) Destroy(item->Object());
        child.Wait(0.2);
    }
}

}

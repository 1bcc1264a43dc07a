/*
 * Drops many copies of the marble on each board of the real scene, and checks that they all land
 * in a bucket and that hardly a gem on their way goes unnoticed. A Rider on each copy keeps two
 * accounts: the gems that the trigger callback reported, and those that were near enough at a
 * fixed step to have been crossed. The test compares the two once the marbles have had time to
 * fall.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "games/pegboard/boards/PegboardBoardChooserManager.h"
#include "games/pegboard/disk/PegboardDisk.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Pegboard;

namespace {

/// Rides on a marble and keeps an account of what that meets.
class Rider : public Component, public IContactBegin, public ITriggerBegin {
public:
    std::vector<Ref<PegboardScoreStateMessage>> gemsOnBoard;
    // Both hold object ids, so a gem counts once per marble however many steps the crossing takes.
    std::set<int> gems, crossedGems;
    bool landed = false;

    void OnTriggerBegin(Contact& contact) override { gems.insert(contact.other->Object().Id()); }
    void OnContactBegin(Contact& contact) override {
        auto score = contact.other->Object().Find<PegboardScoreStateMessage>();
        // Other things can carry a score message too; only a slot ends the fall.
        if (!score || score->ScoreType() != PegboardScoreTypeEnum::Slot) return;
        landed = true;
        // Taken out of play but not destroyed, because the test still has to read its account.
        Object().SetActive(false);
    }
    // Measures without the help of the trigger callback: centres less than 0.34 apart count as a
    // crossing, and a slighter graze is left out.
    void OnFixedStep() override {
        // The radii of gem and marble together, less a hair's breadth.
        constexpr float reach = 0.19f + 0.16f - 0.01f;
        for (auto& gem : gemsOnBoard)
            if (glm::distance(Vec2(gem->Object().Position()), Vec2(Object().Position())) < reach) crossedGems.insert(gem->Object().Id());
    }
    DESCRIBE(Rider, (Component))
};

/// From everywhere on the bar, and while the obstacles are anywhere on their way.
TEST(PegboardDropsTest, NoBoardKeepsAMarbleOrMissesAGem) {
    // A thousand on each board take twenty seconds.
    constexpr int marbles = 200;
    Child child;
    child.Open();
    child.SignIn("sa12", "apple");
    child.GoTo("Pegboard");
    child.Wait(1);
    auto marble = World::Now().Find<PegboardDiskTrigger>();
    int layer = Layers::Use("Falling");
    // The copies pass through one another, so many can fall at once as if each were alone.
    Physics::Ignore(layer, layer);
    auto field = World::Now().Find("Field");
    std::vector<Ref<SceneObject>> boards;
    for (int i = 0; i < field->ChildCount(); ++i)
        if (!FindOnBoard(field->Child(i), PegboardScoreTypeEnum::Slot).empty()) boards.emplace_back(field->Child(i));
    ASSERT_EQ(boards.size(), 4u);
    for (auto& board : boards) {
        SCOPED_TRACE(board->Name());
        // One board at a time, so that the marbles meet only its own obstacles.
        for (auto& other : boards) other->SetActive(other == board);
        auto gems = FindOnBoard(*board, PegboardScoreTypeEnum::Gem);
        EXPECT_EQ(gems.size(), 15u);
        std::vector<Ref<Rider>> riders;
        for (int i = 0; i < marbles; ++i) {
            auto& copy = Copy(marble->Object());
            copy.SetLayer(layer);
            // 389 and 200 share no factor, so the marbles get 200 different places, evenly spread
            // from -2.2 to 2.2 but in scattered order: the first starts at -2.2, the second at
            // about 1.98.
            copy.SetPosition({-2.2f + 4.4f * float(i * 389 % marbles) / (marbles - 1), 7.4f, 0});
            auto& rider = copy.Add<Rider>();
            rider.gemsOnBoard = gems;
            auto body = copy.Find<FlatBody>();
            copy.Find<PegboardDiskSettings>()->OnEnter(*body, 2, 2.5f);
            body->kind = BodyKind::Free;
            riders.emplace_back(rider);
            // A pause follows every tenth marble from the first on, twenty in all, so the
            // obstacles have moved on between the groups.
            if (i % (marbles / 20) == 0) child.Wait(0.21);
        }
        child.Wait(8);
        int crossed = 0, missed = 0, stuck = 0;
        for (auto& rider : riders) {
            stuck += !rider->landed;
            crossed += int(rider->crossedGems.size());
            for (int gem : rider->crossedGems) missed += !rider->gems.contains(gem);
            Destroy(rider->Object());
        }
        EXPECT_EQ(stuck, 0);
        // Without enough crossings the next check would prove nothing, as no misses out of none
        // would pass. There the division is whole: 250 crossings allow 2 misses.
        EXPECT_GT(crossed, marbles);
        EXPECT_LE(missed, crossed / 100);
    }
}

}

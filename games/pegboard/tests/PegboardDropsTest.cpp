#include <gtest/gtest.h>

#include <map>
#include <set>

#include "core/tests/SetFields.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "games/pegboard/boards/PegboardBoardChooserManager.h"
#include "games/pegboard/disk/PegboardDisk.h"
#include "games/pegboard/score/PegboardTriggers.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Pegboard;

namespace {

/// Rides on a marble and keeps its own account of what that meets.
class Rider : public Component, public IContactBegin, public ITriggerBegin {
public:
    std::set<int> gems, crossedGems;
    int points = 0;
    bool landed = false;
    float start = 0;
    std::vector<Ref<PegboardScoreStateMessage>> gemsOnBoard;

    void OnTriggerBegin(Contact& contact) override { Count(contact); }
    void OnContactBegin(Contact& contact) override { Count(contact); }
    void OnFixedStep() override {
        for (auto& gem : gemsOnBoard)
            // Their radii together, less a hair's breadth.
            if (glm::distance(Vec2(gem->Object().Position()), Vec2(Object().Position())) < 0.19f + 0.16f - 0.01f) crossedGems.insert(gem->Object().Id());
    }

private:
    void Count(const Contact& contact) {
        auto score = !landed && contact.other ? contact.other->Object().Find<PegboardScoreStateMessage>() : nullptr;
        if (!score) return;
        if (score->ScoreType() == PegboardScoreTypeEnum::Gem && !gems.insert(score->Object().Id()).second) return;
        points += score->PointAmount();
        if (score->ScoreType() != PegboardScoreTypeEnum::Slot) return;
        landed = true;
        Object().Find<FlatBody>()->kind = BodyKind::Standing;
        Object().SetPosition({99, 0, 0});
    }
    DESCRIBE(Rider, (Component))
};

/// A thousand marbles fall over each board, from everywhere on the bar and while the obstacles are anywhere on their way.
TEST(PegboardDropsTest, NoBoardKeepsAMarbleOrMissesAGem) {
    Child child;
    child.Open();
    child.SignIn("sa12", "apple");
    child.GoTo("Pegboard");
    child.Wait(1);
    auto marble = World::Now().Find<PegboardDiskTrigger>();
    int layer = Layers::Use("Falling");
    Physics::Ignore(layer, layer);
    for (const char* name : {"Rows", "Planets", "Saucers", "Ring"}) {
        SCOPED_TRACE(name);
        Ref<SceneObject> board;
        for (const char* other : {"Rows", "Planets", "Saucers", "Ring"}) {
            auto& scene = World::Now().ActiveScene();
            for (int i = 0; i < scene.RootCount(); ++i)
                if (scene.Root(i).Name() == other) scene.Root(i).SetActive(other == std::string(name)), board = other == std::string(name) ? Ref(scene.Root(i)) : board;
        }
        auto gems = FindOnBoard(*board, PegboardScoreTypeEnum::Gem);
        EXPECT_EQ(gems.size(), 15u);
        std::vector<Ref<Rider>> riders;
        for (int i = 0; i < 1000; ++i) {
            auto& copy = Copy(marble->Object());
            copy.SetLayer(layer);
            float x = -2.2f + 4.4f * float(i * 389 % 1000) / 999;
            copy.SetPosition({x, 7.4f, 0});
            auto& rider = copy.Add<Rider>();
            rider.gemsOnBoard = gems;
            rider.start = x;
            auto body = copy.Find<FlatBody>();
            copy.Find<PegboardDiskSettings>()->OnEnter(*body, 2, 2.5f);
            body->kind = BodyKind::Free;
            riders.emplace_back(rider);
            if (i % 50 == 49) child.Wait(0.21);
        }
        child.Wait(8);
        int crossed = 0, missed = 0;
        auto stuck = std::count_if(riders.begin(), riders.end(), [](auto& rider) { return !rider->landed; });
        double sum = 0;
        std::map<int, std::pair<double, int>> bins;
        for (auto& rider : riders) {
            crossed += int(rider->crossedGems.size());
            for (int gem : rider->crossedGems) missed += !rider->gems.contains(gem);
            sum += rider->points;
            auto& bin = bins[int(std::floor(rider->start / 0.22f + 0.5f))];
            bin.first += rider->points, ++bin.second;
            Destroy(rider->Object());
        }
        std::printf("%s: stuck %d, crossed %d, missed %d, mean %.1f:", name, int(stuck), crossed, missed, sum / 1000);
        for (auto& [at, bin] : bins) std::printf(" %d:%.0f", at, bin.first / bin.second);
        std::printf("\n");
        EXPECT_LE(stuck, 2);
        EXPECT_LE(missed, crossed / 100);
        child.Wait(0.1);
    }
}

}

#include "core/messaging/MessageBroker.h"
#include "engine/drawing/Renderer.h"
#include "games/shadowmaze/maze/SeenCells.h"
#include "games/shadowmaze/panels/ShadowMazeDecorator.h"
#include "games/shadowmaze/shadow/ShadowMonster.h"
#include "games/shadowmaze/tests/Explorer.h"

using namespace Engine;
using namespace Kelvex::Games::ShadowMaze;

namespace {

/// In the castle, at its first question.
struct ShadowMazeTest : testing::Test {
    Child child;
    Explorer explorer{child};

    void Begin(const std::string& scene = "shadowmaze") {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo(scene);
        child.Wait(1);
    }
    static ShadowMazeGame& Game() { return Explorer::The<ShadowMazeGame>(); }
    static ShadowMonster& Monster() { return Explorer::The<ShadowMonster>(); }
    static Vec3 Place(Coordinate cell) { return Explorer::Maze().GetWorldPosition(cell); }
    void WaitFor(const std::function<bool()>& holds, double atMost = 20) {
        for (double time = 0; time < atMost && !holds(); time += 0.1) child.Wait(0.1);
        EXPECT_TRUE(holds());
    }
};

/// In the order of the way each panel shows the picture of the one that comes next.
void ExpectPicturesToLeadOut(const std::vector<Coordinate>& path) {
    auto panels = World::Now().FindAll<ShadowMazeHintPanel>();
    const Sprite* next = nullptr;
    int count = 0;
    for (auto cell : path)
        for (auto& panel : panels) {
            if (glm::distance(panel->Object().Position(), Explorer::Maze().GetWorldPosition(cell)) > 0.1f) continue;
            auto picture = [&](const char* name) { return panel->Object().Below(name)->Find<SpriteRenderer>()->sprite.get(); };
            EXPECT_TRUE(count == 0 || picture("This") == next);
            next = picture("Next");
            ++count;
        }
    EXPECT_GE(count, 4);
}

TEST_F(ShadowMazeTest, ThePicturesLeadOutAndTheTimeThatOneWalkedCounts) {
    Begin();
    auto end = Explorer::Maze().EndRoom;
    ExpectPicturesToLeadOut(Explorer::PathTo(end));
    while (!ShadowMazeGame::GameWon) {
        explorer.EarnTurn();
        explorer.WalkTo(end);
        ASSERT_TRUE(Game().QuestionTime);
    }
    child.WaitToSee("Well played!");
    child.Wait(2);
    child.ExpectRequest("PUT /api/v2/badges/ShadowMazeBadge", {{"achieved", true}});
    auto* post = child.FindRequest("POST /api/games/shadowmaze/best_scores");
    ASSERT_TRUE(post);
    int tenths = std::stoi(School::Json::parse(post->body)["score"].get<std::string>());
    EXPECT_NEAR(tenths, 370, 30);
}

}

#include "games/shadowmaze/tests/Explorer.h"

using namespace Engine;
using namespace Kelvex::Games::ShadowMaze;

namespace {

struct ShadowMazeTest : testing::Test {
    Child child;
    Explorer explorer{child};
    void Begin(const std::string& scene) {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo(scene);
        child.Wait(2);
    }
};

TEST_F(ShadowMazeTest, WhoKnowsTheWayGetsOut) {
    Begin("shadowmaze");
    auto end = Explorer::Maze().EndRoom;
    for (int turn = 0; turn < 12 && !ShadowMazeGame::GameWon; ++turn) {
        explorer.EarnTurn();
        explorer.WalkTo(end);
        std::printf("turn %d at %s path %zu\n", turn, Explorer::Place().ToString().c_str(), Explorer::PathTo(end).size());
        child.TakePicture("build/pictures/out-" + std::to_string(turn) + ".png");
    }
    child.Wait(1);
    child.TakePicture("build/pictures/out-won.png");
    child.WaitToSee("Well played!");
    child.TakePicture("build/pictures/out-result.png");
}

}

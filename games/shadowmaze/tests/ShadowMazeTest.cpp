/*
 * Plays the maze with its shadow: the hints, the score, the doors, being caught, the end of a turn
 * and the controls. A test loads the scene with Begin, then changes fields of the objects that the
 * scene has made, and after that starts a turn with GiveTurn or EarnTurn, so that the turn runs
 * with the new values. The waits let time pass for the monster, the doors and the turn alike.
 */
#include "core/messaging/MessageBroker.h"
#include "engine/drawing/Renderer.h"
#include "engine/maths/Numbers.h"
#include "games/shadowmaze/maze/SeenCells.h"
#include "games/shadowmaze/panels/ShadowMazeDecorator.h"
#include "games/shadowmaze/shadow/ShadowMonster.h"
#include "games/shadowmaze/tests/Explorer.h"
#include "games/shadowmaze/walking/FirstPersonInputX.h"

using namespace Engine;
using namespace Kelvex::Games::ShadowMaze;

namespace {

struct ShadowMazeTest : ExplorerTest {
    static ShadowMonster& Monster() { return The<ShadowMonster>(); }
    static Vec3 MonstersPlace() { return The<ShadowMonsterAvatar>().Object().Position(); }
    // Turns to the mirror image of the place: standing at 3 with the place at 0, one looks towards
    // 6.
    void LookAwayFrom(Vec3 place) { explorer.TurnTo(Explorer::Me().Position() * 2.0f - place); }
    /// It comes quickly.
    void BeginWithTheShadow(float turn = 100) {
        Begin("shadowmaze");
        SetFields(Monster(), {{"_moveDelay", 0.6}, {"_moveTime", 0.6}});
        SetFields(Game(), {{"_playTimeDuration", turn}});
        GiveTurn();
    }
};

/// In the order of the way each panel shows the picture of the one that comes next.
void ExpectPicturesToLeadOut(const std::vector<Coordinate>& path) {
    auto panels = World::Now().FindAll<ShadowMazeHintPanel>();
    const Sprite* next = nullptr;
    int count = 0;
    for (auto cell : path)
        for (auto& panel : panels) {
            // A panel belongs to the cell whose middle is within 0.1 metres of it; panels off the
            // way are passed over.
            if (glm::distance(panel->Object().Position(), Explorer::Maze().GetWorldPosition(cell)) > 0.1f) continue;
            // Sprites are compared by address, so both panels must share one picture and not hold
            // equal copies.
            auto picture = [&](const char* name) { return panel->Object().Below(name)->Find<SpriteRenderer>()->sprite.get(); };
            // The first panel on the way has none before it to compare with.
            EXPECT_TRUE(count == 0 || picture("This") == next);
            next = picture("Next");
            ++count;
        }
    // Without a least number, a maze with no panels would pass.
    EXPECT_GE(count, 4);
}

TEST_F(ShadowMazeTest, ThePicturesLeadOutAndTheTimeThatOneWalkedCounts) {
    Begin("shadowmaze");
    auto end = Explorer::Maze().EndRoom;
    ExpectPicturesToLeadOut(Explorer::PathTo(end));
    // A turn may end before the way does, so new ones are earned until the end is reached.
    while (!ShadowMazeGame::GameWon) {
        explorer.EarnTurn();
        explorer.WalkTo(end);
        // Holds after the winning walk too. It also stops the loop from going on for ever if a
        // walk breaks off for some other reason.
        ASSERT_TRUE(Game().QuestionTime);
    }
    child.WaitToSee("Well played!");
    child.Wait(2);
    child.ExpectRequest("PUT /api/v2/badges/ShadowMazeBadge", {{"achieved", true}});
    auto* post = child.FindRequest("POST /api/games/shadowmaze/best_scores");
    ASSERT_TRUE(post);
    // The score is sent as text; 340 to 400 tenths are 34 to 40 seconds.
    int tenths = std::stoi(School::Json::parse(post->body)["score"].get<std::string>());
    EXPECT_NEAR(tenths, 370, 30);
}

TEST_F(ShadowMazeTest, TheShadowComesWhileNobodyLooksAndCatchesWhoStays) {
    BeginWithTheShadow();
    auto path = Explorer::PathTo(Explorer::Maze().EndRoom);
    EXPECT_FALSE(Monster().IsUnleashed());
    explorer.WalkTo(path[6]);
    EXPECT_TRUE(Monster().IsUnleashed());
    // The cell just left lies behind the child, so the shadow can come from there unseen.
    LookAwayFrom(PlaceOf(path[5]));
    WaitFor([] { return glm::distance(MonstersPlace(), Explorer::Me().Position()) < 8; });

    // Who looks at it is safe.
    explorer.TurnTo(MonstersPlace());
    // Gives the shadow a moment to settle under the child's look before its place is noted.
    child.Wait(0.5);
    Vec3 place = MonstersPlace();
    child.Wait(2);
    EXPECT_EQ(MonstersPlace(), place);
    // So is who has it beside them.
    Vec3 way = place - Explorer::Me().Position();
    // A quarter turn: a way of (0, 0, 3) becomes (3, 0, 0), which puts the shadow at the edge of
    // the view and not behind.
    Explorer::Me().LookAt(Explorer::Me().Position() + Vec3(way.z, 0, -way.x));
    child.Wait(2);
    EXPECT_EQ(MonstersPlace(), place);

    LookAwayFrom(MonstersPlace());
    WaitFor([] { return glm::distance(MonstersPlace(), Explorer::Me().Position()) < 2.5f; });
    child.Wait(2);
    child.ExpectNotToSee("Boo! Got you!");
    // Being near is not yet being caught: that comes between two and four seconds after the shadow
    // is within 2.5 metres.
    child.WaitToSee("Boo! Got you!", 2);
    // It lets nobody walk away.
    child.TheHands().HoldKey("Up");
    Vec3 here = Explorer::Me().Position();
    child.Wait(2.5);
    // Exactly equal, although the key has been held down all the while.
    EXPECT_EQ(Explorer::Me().Position(), here);
    child.TheHands().LetKeyGo("Up");
    child.Wait(1);
    EXPECT_TRUE(Explorer::Maze().GetMazeCell(Explorer::Me().Position())->IsInStartRoom);
    child.ExpectNotToSee("Boo! Got you!");
    child.Wait(3);
    // Nothing is left open behind it.
    for (auto& door : World::Now().FindAll<ShadowMazeDoorway>()) EXPECT_EQ(door->CurrentState(), ShadowMazeDoorway::State::Closed);
}

TEST_F(ShadowMazeTest, WhoIsCaughtAsTheTurnEndsBeginsAnewWithTheNextOne) {
    // Twelve seconds are few enough for the turn to run out while the child is being caught.
    BeginWithTheShadow(12);
    auto path = Explorer::PathTo(Explorer::Maze().EndRoom);
    explorer.WalkTo(path[3]);
    LookAwayFrom(PlaceOf(path[2]));
    child.WaitToSee("Boo! Got you!");
    WaitFor([] { return Game().QuestionTime; });
    // The way back to the start must be finished while the question is still up, without waiting
    // for a new turn.
    child.Wait(4);
    EXPECT_EQ(Explorer::Me().Position(), PlaceOf(Explorer::Maze().StartRoom));
    EXPECT_FALSE(Monster().IsUnleashed());
    EXPECT_FALSE(World::Now().Find("Pad")) << "nobody walks behind a question";
    GiveTurn();
    // The old path is used again, so being caught must leave the maze as it was.
    explorer.WalkTo(path[3]);
    EXPECT_EQ(Explorer::Place(), path[3]);
}

TEST_F(ShadowMazeTest, ADoorStaysOpenAsLongAsAnybodyIsThere) {
    Begin("shadowmaze");
    GiveTurn();
    using enum ShadowMazeDoorway::State;
    auto path = Explorer::PathTo(Explorer::Maze().EndRoom);
    auto start = Explorer::Maze().StartRoom + Coordinate::One();
    auto& door = dynamic_cast<ShadowMazeDoorway&>(*Explorer::Maze().GetDoor(start, MazeDirection::NORTH));
    EXPECT_EQ(door.CurrentState(), Closed);
    Explorer::Me().SetPosition(PlaceOf(start) + Vec3(0, 0, 0.5f));
    child.Wait(1.5);
    EXPECT_EQ(door.CurrentState(), Open);
    // Stands in for a second visitor: with one still near, the child's leaving must not close the
    // door.
    door.EnterProximity();
    Explorer::Me().SetPosition(PlaceOf(Explorer::Maze().StartRoom));
    child.Wait(1.5);
    EXPECT_EQ(door.CurrentState(), Open);
    door.LeaveProximity();
    child.Wait(0.3);
    EXPECT_EQ(door.CurrentState(), Closing);
    // It comes down on the child, who is pushed aside and not into the ground.
    Explorer::Me().SetPosition(PlaceOf(start) + Vec3(0, 0, 1.45f));
    explorer.Press("Up", true);
    child.Wait(1.2);
    explorer.LetGo();
    // FirstPersonAvatar::Move puts back the height from before the step, so this is exactly 0.
    EXPECT_EQ(Explorer::Me().Position().y, 0);
}

TEST_F(ShadowMazeTest, AfterTheTimeIsUpNobodyGetsOut) {
    Begin("shadowmaze");
    SetFields(Game(), {{"_timeout", 4}});
    // Started once more, so that the game runs with the new timeout.
    Game().StartGame();
    GiveTurn();
    child.Wait(3.5);
    child.ExpectNotToSee("Time's up!");
    child.WaitToSee("Time's up!", 1);
    // Put there and not walked, since arriving late must not win.
    Explorer::Me().SetPosition(PlaceOf(Explorer::Maze().EndRoom));
    child.WaitToSee("Not finished this time");
    child.Wait(2);
    EXPECT_FALSE(ShadowMazeGame::GameWon);
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/ShadowMazeBadge"));
    // A game that was not finished still sends a score, and that is -1.
    child.ExpectRequest("POST /api/games/shadowmaze/best_scores", {{"score", "-1"}});
}

TEST_F(ShadowMazeTest, AThumbThatStaysOnAnArrowWalksNoFurtherThanTheTurn) {
    Begin("shadowmaze");
    SetFields(Game(), {{"_playTimeDuration", 1}});
    GiveTurn();
    explorer.Press("Up", true);
    child.Wait(1.2);
    EXPECT_TRUE(Game().QuestionTime);
    Vec3 place = Explorer::Me().Position();
    EXPECT_NE(place, PlaceOf(Explorer::Maze().StartRoom));
    child.Wait(1);
    GiveTurn();
    child.Wait(0.3);
    // The thumb has been down since the last turn, and must be lifted and pressed again before it
    // counts.
    EXPECT_EQ(Explorer::Me().Position(), place);
    explorer.LetGo();
    Explorer::Me().SetPosition(PlaceOf(Explorer::Maze().StartRoom));
    explorer.Press("Up", true);
    child.Wait(0.3);
    // 0.3 seconds at the avatar's default of 3.2 metres a second are 0.96 metres, well over 0.5.
    EXPECT_GT(Explorer::Me().Position().z, PlaceOf(Explorer::Maze().StartRoom).z + 0.5f);
}

TEST_F(ShadowMazeTest, DraggingTheViewTurnsItUnlessTheFingerIsOnAButton) {
    using ::Games::ShadowMaze::Controllers::FirstPersonInputX;
    Begin("shadowmaze");
    SetFields(Game(), {{"_playTimeDuration", 60}});
    // Tank controls would leave out dragging altogether. The other values fix the numbers expected
    // below.
    SetFields(The<FirstPersonInputX>(), {{"_tankControls", false}, {"_lookSpeed", 0.2}, {"_pitchMinimum", -20}, {"_pitchMaximum", 20}});
    GiveTurn();
    auto& hands = child.TheHands();
    auto yaw = [] { return AngleBetween(0, Explorer::Me().Euler().y); };
    auto pitch = [] { return AngleBetween(0, World::Now().Find("Head")->Euler().x); };
    hands.Hold(1, child.PlaceAt({500, 300}));
    hands.Pull(1, child.PlaceAt({600, 250}));
    // 100 units at 0.2 degrees are 20, negative because Rotate counts to the left.
    EXPECT_NEAR(yaw(), -20, 0.1f) << "the scene is dragged";
    EXPECT_NEAR(pitch(), 10, 0.1f);
    // Another 200 units would add 40 degrees to the 10, so the maximum of 20 stops it.
    hands.Pull(1, child.PlaceAt({600, 50}));
    EXPECT_NEAR(pitch(), 20, 0.1f);
    // Over a button the view waits until the finger is back.
    hands.Pull(1, child.PlaceOf("Up"));
    // Read once the finger is on the button, since the way there may have turned the view.
    float before = yaw();
    hands.Pull(1, child.PlaceOf("Down"));
    EXPECT_NEAR(yaw(), before, 0.1f);
    hands.LetGo(1);
    // A touch that begins on a button does not turn the view, even after it has slid off.
    hands.Hold(1, child.PlaceOf("Up"));
    hands.Pull(1, child.PlaceAt({600, 300}));
    EXPECT_NEAR(yaw(), before, 0.1f);
    hands.LetGo(1);
}

}

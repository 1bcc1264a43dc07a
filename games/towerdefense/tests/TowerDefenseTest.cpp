/*
 * Plays the whole game as a child would, with fingers, time and friends on the network, and checks
 * what becomes of mowers, items and scores. Most tests start with Begin, which clears the lawns so
 * that mowers come just from the test. Expected places follow from a lane 9.05 long that takes 40
 * seconds, about 0.226 units a second. Items are either put straight onto the lane by Drop or
 * dragged there by hand.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/network/GameRecords.h"
#include "engine/network/Things.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/IGameLifecycle.h"
#include "games/towerdefense/TowerDefenseBotController.h"
#include "games/towerdefense/TowerDefenseGame.h"
#include "games/towerdefense/items/ItemsSpawner.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowerController.h"
#include "games/towerdefense/mowers/MowerMovement.h"
#include "games/towerdefense/mowers/MowersSpawner.h"
#include "games/towerdefense/score/ScoreController.h"
#include "games/towerdefense/score/StorageController.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::TowerDefense;
using Handler = TowerDefensePlayersInfoHandler;

namespace {

TEST(TowerDefenseItemsTest, TheMightyOnesAreRare) {
    std::map<ItemType, int> shares;
    // The draws 0 to 99 are all tried once, so the counts are percentages and add up to 100.
    for (int drawn = 0; drawn < 100; ++drawn) ++shares[ItemsSpawner::TypeFor(drawn)];
    EXPECT_EQ(shares, (std::map<ItemType, int>{{ItemType::Gnome, 6}, {ItemType::BuildingBlocks, 13}, {ItemType::WaterPistol, 16},
                                               {ItemType::SandSpit, 19}, {ItemType::Hoop, 22}, {ItemType::Ball, 24}}));
}

/// A signed-in child. `Begin` brings a match from whose lawns all mowers were taken.
class TowerDefenseTest : public testing::Test {
protected:
    TowerDefenseTest() {
        child.ComeHome();
    }
    void EnterLobby() {
        child.EnterLobby("zodaverezazevar");
    }
    void Begin(int friends = 0) {
        EnterLobby();
        // Friends have to be in the lobby before the start, as the match takes its players from
        // there.
        for (int i = 1; i <= friends; ++i) child.TheFriends().Join(i);
        child.Wait(1);
        child.Press("Start now");
        child.Wait(2);
        // By now the first mowers may be on the lawns. StopSpawn also kills those, so a test
        // counts just its own.
        World::Now().Find<MowersSpawner>()->StopSpawn();
        World::Now().Find<TowerDefenseBotController>()->Stop();
        World::Now().Find<Kelvex::Games::Common::IGameLifecycle>()->HideQuestions();
        child.Wait(1);
    }
    static Network::Things& Shared() { return Network::Client::Now().Shared(); }
    // The player must be in the table; there is no check for null.
    static int Score(int player) { return Handler::GetPlayerInfoData(player)->Score; }

    /// So far along the own lawn, or the computer's.
    static MowerController& AddMower(float x, int player = 0) {
        auto mower = Shared().Make("RedPusher", Vec3(0), {player}).Find<MowerController>();
        // Added to where the new mower stands, so it keeps the height and depth of its lane.
        mower->Object().SetLocalPosition(mower->Object().LocalPosition() + Vec3(x, 0, 0));
        return *mower;
    }
    /// On the own lawn, as if a finger had let it go there.
    static ItemController& Drop(const char* name, float x) {
        auto& lane = *Handler::GetRemoteLaneForPlayer(0);
        auto item = Shared().Make(name, lane.Object().PointToWorld({x, 0, 0}), {0, 0.0f, 0.0f}).Find<ItemController>();
        item->DropOnLane(x);
        return *item;
    }
    static float XOf(const MowerController& mower) { return mower.Object().LocalPosition().x; }
    Child child;
};

TEST_F(TowerDefenseTest, EachThingDealsWithMowersInItsWay) {
    Begin();
    {
        SCOPED_TRACE("The ball knocks one back");
        auto& mower = AddMower(5);
        auto& ball = Drop("Ball", 5.9f);
        child.Wait(1.3);
        // Knocked back by 0.4 of the lane: 5 - 3.62 = 1.38. The tolerance covers what it drives
        // before and after.
        EXPECT_NEAR(XOf(mower), 5 - 0.4f * 9.05f, 0.2f);
        EXPECT_LT(mower.MovementController()->Fuel(), 100 - 5);
        EXPECT_FALSE(ball.Alive());
        float before = XOf(mower);
        child.Wait(1);
        // A second's drive is about 0.226, so more than 0.1 shows that it goes on after the push.
        EXPECT_GT(XOf(mower), before + 0.1f);
        mower.DoDeath();
        // But not off the lawn
        auto& late = AddMower(1);
        Drop("Ball", 1.9f);
        child.Wait(1.3);
        // 1 - 3.62 would be -2.62, so it has to stop at the start of the lane.
        EXPECT_NEAR(XOf(late), 0, 0.1f);
        late.DoDeath();
    }
    {
        SCOPED_TRACE("The hoop holds one for six seconds, once it is in the middle");
        auto& mower = AddMower(3);
        auto& hoop = Drop("Hoop", 3.7f);
        child.Wait(3);
        float held = XOf(mower);
        // It needs some 0.9 seconds from 3 to 3.2, so after 3 seconds it is held and after 9 it is
        // free.
        EXPECT_NEAR(held, 3.2f, 0.1f);
        child.Wait(3);
        // Compared exactly, because a held mower must not creep at all.
        EXPECT_EQ(XOf(mower), held);
        child.Wait(3);
        EXPECT_GT(XOf(mower), held);
        EXPECT_FALSE(hoop.Alive());
        // Two of them: who is free again is not held once more while it keeps the other
        auto &early = AddMower(3), &late = AddMower(2.3f);
        Drop("Hoop", 3.7f);
        child.Wait(10);
        held = XOf(early);
        child.Wait(1);
        EXPECT_GT(XOf(early), held);
        for (auto* one : {&mower, &early, &late}) one->DoDeath();
    }
    {
        SCOPED_TRACE("Sand slows one down, twice where two lie, and not any more behind them");
        auto& mower = AddMower(2);
        Drop("Sand", 2.5f);
        child.Wait(0.2);
        // The factor makes the crossing take longer: 40 seconds become 72, and 129.6 with the
        // second heap.
        EXPECT_FLOAT_EQ(mower.MovementController()->CrossingTime(), 40 * 1.8f);
        Drop("Sand", 2.7f);
        child.Wait(0.2);
        EXPECT_FLOAT_EQ(mower.MovementController()->CrossingTime(), 40 * 1.8f * 1.8f);
        // Jumps over both heaps at once, so each has to take back its own factor.
        mower.Object().SetLocalPosition(mower.Object().LocalPosition() + Vec3(4, 0, 0));
        child.Wait(0.2);
        // Exactly 40 again: no rounding error from the factors may remain.
        EXPECT_EQ(mower.MovementController()->CrossingTime(), 40);
        mower.DoDeath();
    }
    {
        SCOPED_TRACE("Each pistol adds half of what one uses");
        auto& mower = AddMower(2);
        Drop("Pistol", 2.4f);
        Drop("Pistol", 2.4f);
        child.Wait(0.2);
        // Two halves in a row give 2.25 * 1.5 * 1.5, and 1.5 * 1.5 happens to be 2.25 too. Adding
        // both halves to the first value would give 4.5.
        EXPECT_FLOAT_EQ(mower.MovementController()->FuelUse(), 2.25f * 2.25f);
        mower.DoDeath();
    }
    {
        SCOPED_TRACE("The gnome finishes one off");
        auto& mower = AddMower(2);
        Drop("Gnome", 2.5f);
        child.Wait(0.8);
        // The gnome takes its time: after 0.8 seconds the mower still lives, after 1.3 it doesn't.
        EXPECT_TRUE(mower.IsAlive());
        child.Wait(0.5);
        EXPECT_FALSE(mower.IsAlive());
    }
    {
        SCOPED_TRACE("Blocks toss one to the neighbour, whom it then costs points");
        auto &mower = AddMower(8), &dying = AddMower(3);
        // The neighbour needs points to lose, since no score falls below 0.
        ScoreController::UpdateScore(1, 20);
        int own = Score(0);
        Drop("Blocks", 8.2f);
        child.Wait(1.2);
        EXPECT_EQ(mower.LaneIndex(), 1);
        // When the blocks were dropped, 1.05 units were left, about 4.6 seconds of driving.
        child.Wait(6);
        EXPECT_FALSE(mower.IsAlive());
        // 20 less the 6 that a mower costs when it gets through.
        EXPECT_EQ(Score(1), 14);
        EXPECT_EQ(Score(0), own);
        // Who dies while stunned does not come back
        Drop("Blocks", 4.3f);
        // The other mower has been driving from 3 for some 7.2 seconds and is near 4.6, within
        // reach of the blocks at 4.3. The short wait lets them take hold before it dies.
        child.Wait(0.2);
        // As much as a full tank, so it is empty whatever was used on the way.
        dying.MovementController()->ReduceFuel(100);
        child.Wait(2);
        EXPECT_FALSE(dying.IsAlive());
        // Dead mowers wait down there, below the height at which the network view ignores a
        // message.
        EXPECT_LT(dying.Object().Position().y, -500);
        EXPECT_EQ(dying.LaneIndex(), 0);
    }
}

TEST_F(TowerDefenseTest, MowersThatGetThroughCostPoints) {
    Begin();
    ScoreController::UpdateScore(0, 10);
    // 0.05 units from the end it gets through after about 0.2 seconds, the next one from 8.8 after
    // about 1.1. Together they cost 6 of the 10 points.
    AddMower(9);
    AddMower(8.8f);
    child.Wait(2.5);
    EXPECT_EQ(Score(0), 4) << "two within two seconds cost once";
    // Lets the two seconds run out, so that the next one costs points again.
    child.Wait(1);
    AddMower(9);
    child.Wait(1.5);
    // Another 6 are due but 4 are left, so the score stops at 0 and the label says what was really
    // lost.
    EXPECT_EQ(Score(0), 0);
    EXPECT_TRUE(child.Sees("-4")) << "no more than there was";
}

TEST_F(TowerDefenseTest, TheFingerDecidesWhatAThingIsFor) {
    Begin();
    auto add = [&](const char* name) -> ItemController& {
        // All kinds are put where balls appear, so one after the other can be dragged from the
        // same place.
        auto& place = World::Now().Find<ItemsSpawner>()->GetSpawnPoint(ItemType::Ball);
        auto& made = Shared().Make(name, place.Position(), {0, 0.0f, 0.0f});
        made.SetParent(&place);
        return *made.Find<ItemController>();
    };
    // The limits tell a change from none: the ball takes the mower from 3.6 to about 0, and one
    // pistol raises the use from 2.25 to 3.375.
    struct {
        const char* name;
        int points;
        /// What it does to a mower that it is put on.
        bool (*works)(const MowerController&);
    } things[] = {{"Ball", 3, [](auto& mower) { return XOf(mower) < 2; }},
                  {"Hoop", 4, [](auto& mower) { return !mower.MovementController()->Pace(); }},
                  {"Sand", 4, [](auto& mower) { return mower.MovementController()->CrossingTime() > 40; }},
                  {"Pistol", 5, [](auto& mower) { return mower.MovementController()->FuelUse() > 3; }},
                  {"Blocks", 6, [](auto& mower) { return mower.LaneIndex() == 1; }},
                  {"Gnome", 8, [](auto& mower) { return !mower.IsAlive(); }}};
    int points = 0;
    auto stars = Handler::GetPlayerInfoData(0)->Storage->Object().Below("Stars")->Find<ParticleSystem>();
    for (auto& thing : things) {
        SCOPED_TRACE(thing.name);
        auto& mower = AddMower(3.6f);
        // Named so that the drag can find it, and renamed after its death so that the next round's
        // target is the one that is found.
        mower.Object().SetName("Target");
        // Over a mower it acts on that, and does not lie in the slot below as well
        auto& item = add(thing.name);
        child.Drag("Waiting", "Target");
        EXPECT_TRUE(item.Dropped());
        child.Wait(1.2);
        EXPECT_TRUE(thing.works(mower));
        mower.DoDeath();
        mower.Object().SetName("Gone");
        item.FastHide();
        add(thing.name);
        child.Drag("Waiting", "Basket 0");
        // Added up over the rounds: 3, 7, 11, 16, 22 and 30.
        EXPECT_EQ(Score(0), points += thing.points);
        EXPECT_FALSE(stars->Particles().empty()) << "each time";
    }
    auto& sand = add("Sand");
    child.Drag("Waiting", "Slot4");
    EXPECT_TRUE(sand.Alive());
    auto& gnome = add("Gnome");
    // The basket of the other player takes nothing from this hand, so the gnome goes on waiting.
    child.Drag("Waiting", "Basket 1");
    EXPECT_FALSE(gnome.Dropped());
    // A pause takes it out of the hand
    child.TheHands().Hold(1, child.PlaceOf("Waiting"));
    child.TheHands().Pull(1, child.PlaceOf("Basket 0"));
    // A second finger opens the pause while the first still holds the gnome over the basket.
    // Letting go afterwards must not count as a drop.
    child.TheHands().Tap(2, child.PlaceOf("Home"));
    child.Wait(0.5);
    child.TheHands().LetGo(1);
    EXPECT_FALSE(gnome.Dropped());
    // Back at the place it hangs from, ready to be dragged again after the pause.
    EXPECT_EQ(gnome.Object().LocalPosition(), Vec3(0));
    child.Press("Play on");
    child.Wait(0.5);
    child.Drag("Waiting", "Basket 0");
    EXPECT_EQ(Score(0), points + 8);
}

TEST_F(TowerDefenseTest, FiftyPointsEarnTheBadge) {
    // One point short and just enough, so the limit itself is tested.
    for (int points : {49, 50}) {
        EnterLobby();
        Ear ear("Score 50 points in Zodave Rezazevar");
        // A short match, because the badge is asked about after the closing words.
        SetFields(*World::Now().Find<TowerDefenseGame>(), {{"m_TimeOut", 5}});
        child.Press("Start now");
        child.Wait(1);
        ScoreController::UpdateScore(0, points);
        child.WaitToSee("Well played!");
        EXPECT_EQ(ear.heard, points == 50);
    }
}

TEST_F(TowerDefenseTest, PlayersFormARingWhoeverLeftTheLobby) {
    EnterLobby();
    auto& lanes = *World::Now().Find<LanesController>();
    // Each case names who plays and who looks on. The onlooker comes first in `seen`, the others
    // follow round the ring, also across empty places.
    struct {
        std::vector<int> players;
        int local;
        /// Who is seen on lanes 0, 1, 2 …
        std::vector<int> seen;
    } cases[] = {{{0, 1}, 1, {1, 0}}, {{0, 1, 2}, 1, {1, 2, 0}}, {{0, 1, 2}, 2, {2, 0, 1}}, {{1, 3}, 3, {3, 1}}, {{1, 2, 3}, 2, {2, 3, 1}}, {{0, 1, 2, 3}, 3, {3, 0, 1, 2}}, {{0, 3}, 3, {3, 0}}};
    for (auto& c : cases) {
        std::vector<TowerDefensePlayerInfo> list;
        // All four places are listed, as in a room. Those without a name must be left out by
        // InitDB.
        for (int place = 0; place < 4; ++place)
            list.push_back({.PlayerIndex = place, .NickName = std::count(c.players.begin(), c.players.end(), place) ? "Ada" : ""});
        Handler::InitDB(list, c.local, lanes);
        ASSERT_EQ(Handler::All().size(), c.players.size());
        for (std::size_t lane = 0; lane < c.seen.size(); ++lane)
            EXPECT_EQ(Handler::GetRemoteLaneForPlayer(c.seen[lane])->Index(), int(lane)) << "player " << c.seen[lane] << " for " << c.local;
        // Whoever is seen on lane 1 is also the one who gets the mowers: with 1 and 3 playing, 3
        // sends to 1.
        EXPECT_EQ(Handler::GetPlayerInfoData(c.local)->EnemyPlayerIndex, c.seen[1]);
    }
}

TEST_F(TowerDefenseTest, NobodySpeaksForAnother) {
    auto& friends = child.TheFriends();
    Begin(1);
    auto living = [] {
        int count = 0;
        for (auto& mower : World::Now().FindAll<MowerController>()) count += mower->IsAlive();
        return count;
    };
    auto& mower = AddMower(3);
    // The friend tries to kill a mower that isn't theirs, make one for player 0 and give player 0
    // points.
    friends.Call(1, "Death", {}, "RedPusher");
    friends.Make(1, "YellowRider", {0});
    friends.Tell(1, 1, {0, 50});
    // Their own score, but a negative subtraction, which would add 50 if it were let through.
    friends.Tell(1, 2, {1, -50});
    child.Wait(0.3);
    EXPECT_TRUE(mower.IsAlive());
    // Just the mower made above: it has survived and the friend's was not accepted.
    EXPECT_EQ(living(), 1);
    EXPECT_EQ(Score(0), 0);
    EXPECT_EQ(Score(1), 0);

    // What is the friend's own counts
    friends.Make(1, "BlueRider", {1});
    friends.Tell(1, 1, {1, 7});
    child.Wait(0.3);
    EXPECT_EQ(living(), 2);
    EXPECT_EQ(Score(1), 7);
    auto copy = World::Now().Find("BlueRider")->Find<MowerController>();
    EXPECT_EQ(copy->LaneIndex(), 1);

    // A copy follows, also onto another lawn that it has not been seen to go to
    for (int second = 0; second < 4; ++second) {
        // Laid out as WriteStream does it, with owner 0 at the end though the copy is on lane 1.
        // The third message in a row moves it over, and the fourth leads it on.
        friends.Stream(1, {0.5 + 0.025 * second, 0.0001, 0.025, 0.0001, 0}, "BlueRider");
        child.Wait(1);
    }
    EXPECT_EQ(copy->LaneIndex(), 0);
    // The last message said 0.575, and a second of driving adds 1 / 40, which makes 0.6 of the
    // lane.
    EXPECT_NEAR(XOf(*copy), 9.05f * 0.6f, 0.3f);
    // But to no place, and from no time, that there can't be
    auto number = std::uint32_t(copy->Object().Find<Network::NetworkView>()->number);
    // A time that is not a number, one far beyond the 60 seconds allowed, and a good time with a
    // place beyond 2000.
    for (auto [x, sent] : {std::pair{0.5f, std::nan("")}, {0.5f, 1e300}, {1e30f, Network::Client::Now().SharedTime()}}) {
        friends.Get(1).Send(Rooms::ToService::Say, Rooms::Body().Rest(Network::StreamRecord(number, sent, {{x, 0.0f, 0.0f, 0.0f, 0}})));
        child.Wait(0.5);
        // It drives on by itself meanwhile, some 0.34 units in all three rounds, so the tolerance
        // is wider than before.
        EXPECT_NEAR(XOf(*copy), 9.05f * 0.6f, 1);
    }
    // The same call had no effect on the mower of player 0; for one that the friend made it
    // counts.
    friends.Call(1, "Death", {}, "BlueRider");
    child.Wait(0.3);
    EXPECT_FALSE(copy->IsAlive());

    // Who goes takes mowers along, also one that is just being held
    friends.Make(1, "BluePusher", {1});
    child.Wait(0.3);
    Ref<MowerController> held = World::Now().Find("BluePusher")->Find<MowerController>();
    // Brought over by hand, so that the things on the own lawn get hold of a mower that belongs to
    // the friend.
    held->SetLane(*Handler::GetRemoteLaneForPlayer(0), 0);
    held->SetParent(Handler::GetRemoteLaneForPlayer(0)->Object());
    Drop("Hoop", 0.4f);
    Drop("Blocks", 0.4f);
    child.Wait(0.2);
    friends.Leave(1);
    // Longer than the hoop holds anything, so its end comes when the mower is already gone and
    // must do no harm.
    child.Wait(8);
    EXPECT_FALSE(held);
    // Player 0's own mower stays. From 3 it has come to about 6.4 in 15 seconds, still short of
    // the end.
    EXPECT_TRUE(mower.IsAlive());
}

TEST_F(TowerDefenseTest, TwoAppsShowTheSameScoresOverWobblingLines) {
    auto& friends = child.TheFriends();
    // Steers a second app that plays as the friend, one line of script at a time.
    auto mia = [&](const std::string& line) { friends.Lead(1, line); };
    mia(R"(do "sign in at school" with "mia" and "moon")");
    EnterLobby();
    mia(R"(go to scene "zodaverezazevar")");
    child.WaitToSee("Mia O");
    // Both lines get uneven delays, so messages from the two apps arrive at varying times.
    for (int who : {0, 1}) friends.LineOf(who).jitter = 0.4;
    child.Press("Start now");
    child.Wait(3);
    // Without both players in the table the scores below could not be looked up, so the test ends
    // here.
    ASSERT_EQ(Handler::All().size(), 2u);
    // Compares after each round, so a difference shows up in the round that caused it.
    for (int round = 0; round < 4; ++round) {
        Answering::Right(child);
        mia("answer right");
        child.Wait(3);
        // The message to confirm is expected in the first round, in both apps.
        if (!round) {
            child.Press("Okay");
            mia(R"(press "Okay")");
            child.Wait(1);
        }
        // Basket 0 is the own one in either app, so the two drags give points to different
        // players.
        child.Drag("Waiting", "Basket 0");
        mia(R"(drag "Waiting" to "Basket 0")");
        child.Wait(2);
        EXPECT_GT(Score(0), 0);
        EXPECT_GT(Score(1), 0);
        // Hers is the lowest lawn there
        for (int player : {0, 1}) mia("see \"" + std::to_string(Score(player)) + "\" in \"Basket " + std::to_string(1 - player) + "\"");
    }
}

}

/*
 * Plays against simulated friends who send messages a normal app wouldn't, and checks that the
 * child's game goes on. The first test is about getting from the lobby into a match, the second
 * about keeping the own place, vehicle and avatar during one. The friends' messages go through the
 * service, so each is followed by a wait before anything is checked.
 */
#include <gtest/gtest.h>

#include "avatars/look/PlacedAvatar.h"
#include "engine/network/GameRecords.h"
#include "engine/network/NetworkView.h"
#include "engine/object/World.h"
#include "framework/together/MultiplayerLobby.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/chef/players/ChefPlayer.h"
#include "tools/look/Child.h"

using namespace Engine;
using Kelvex::Games::Chef::ChefPlayer;

namespace {

/// Friends whose apps are old, broken or mean harm.
struct StrangeFriendsTest : testing::Test {
    Child child;
    Friends& friends = child.TheFriends();

    void EnterLobby(const char* scene = "chef") {
        child.GoTo(scene);
        child.WaitToSee("Who will play", 20);
        child.Wait(1);
    }
};

TEST_F(StrangeFriendsTest, KeepNobodyFromPlaying) {
    child.ComeHome();
    EnterLobby();
    auto own = World::Now().Find<ChefPlayer>();
    friends.Join(1);
    child.Wait(1);
    // Who claims the child's place and goes takes nothing along
    auto& ann = friends.Get(1);
    // Slot 0 is already the child's, so SlotAssigned has to refuse this claim, and the friend's
    // departure must not remove the child's player.
    ann.Send(Rooms::ToService::Set, Rooms::Body().Number(ann.number).Table({{"slot", Network::ToBytes(0)}}));
    child.Wait(0.5);
    friends.Leave(1);
    child.Wait(0.5);
    EXPECT_TRUE(own);
    EXPECT_EQ(World::Now().FindAll<ChefPlayer>().size(), 1u);

    // The child comes back into a room whose master gives nobody a place, and begins to count anew again and again
    friends.Join(2);
    child.GoTo("vovez");
    child.Wait(1);
    EnterLobby();
    EXPECT_FALSE(Network::Client::Now().IsMaster());
    // Every ordered comparison with NaN is false, so a countdown that took it over would never
    // reach its end.
    World::Now().Find<Multiplayer::MultiplayerLobby>()->ReadStream({std::nanf("")}, 0);
    for (int second = 0; second < 20; ++second) {
        // A far too large progress each second, for longer than the lobby's default 10 seconds;
        // the match must begin all the same.
        friends.Stream(2, {1e30}, "Lobby");
        child.Wait(1);
    }
    EXPECT_EQ(World::Now().FindAll<ChefPlayer>().size(), 2u) << "the child and a computer";
}

TEST_F(StrangeFriendsTest, TouchNothingThatIsTheChilds) {
    child.ComeHome();
    // The child is master in the first round and the friend in the second.
    for (bool isMaster : {false, true}) {
        SCOPED_TRACE(isMaster);
        // Who stays behind in a room is its master when the child comes back.
        if (isMaster) {
            child.GoTo("vovez");
            friends.Get(1).Send(Rooms::ToService::Open, Rooms::Body().Byte(1));
        }
        EnterLobby("zevuro-scene");
        if (!isMaster) friends.Join(1);
        auto& ann = friends.Get(1);
        auto me = Network::Client::Now().Me();
        auto set = [&](std::uint32_t who, int place) {
            ann.Send(Rooms::ToService::Set, Rooms::Body().Number(who).Table({{"slot", Network::ToBytes(place)}}));
        };
        // As master the friend sits on 0 and puts the child on 1, which is why the expected place
        // below equals isMaster.
        if (isMaster) set(ann.number, 0), set(me->number, 1);
        child.Wait(1);
        if (isMaster) friends.Call(1, "LobbyFinishedRpc", {}, "Lobby");
        else child.Press("Start now");
        child.Wait(1);
        auto places = World::Now().Find<Multiplayer::MultiplayerPlayerManager>();
        int place = places->LocalPlayerIndex();
        ASSERT_EQ(place, int(isMaster));
        auto trolley = World::Now().Find("Trolley " + std::to_string(place));
        auto view = trolley->Find<Network::NetworkView>();
        auto driver = trolley->FindBelow<Kelvex::Avatar3D::PlacedAvatar>()->Avatar();
        Vec3 before = trolley->Position();

        set(me->number, 3);
        set(ann.number, place);
        // After claiming the child's slot, the friend also claims the trolley's network object,
        // then sends a position far away for it.
        ann.Send(Rooms::ToService::Keep, Rooms::Body().Number(std::uint32_t(view->number)).Byte(std::uint8_t(Rooms::Kept::Owned)).Byte(0));
        Network::Values far{0.0f, Vec3(2, 0, -20), Vec3(0)};
        auto moved = Network::StreamRecord(std::uint32_t(view->number), Network::Client::Now().SharedTime(), {far, far});
        ann.Send(Rooms::ToService::Say, Rooms::Body().Rest(moved));
        child.Wait(3);
        EXPECT_TRUE(view->IsMine());
        EXPECT_EQ(places->PlayerAt(place), me);
        EXPECT_LT(glm::distance(trolley->Position(), before), 0.1f);
        // The same avatar object as before, so it has not been rebuilt for somebody else.
        EXPECT_TRUE(driver && driver == trolley->FindBelow<Kelvex::Avatar3D::PlacedAvatar>()->Avatar());
    }
}

}

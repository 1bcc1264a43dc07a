#include <gtest/gtest.h>

#include "engine/network/Client.h"
#include "engine/object/World.h"
#include "games/chef/players/ChefPlayer.h"
#include "tools/look/Child.h"

using namespace Engine;
using Kelvex::Games::Chef::ChefPlayer;

namespace {

/// Friends whose apps are old, broken or mean harm.
struct StrangeFriendsTest : testing::Test {
    Child child;
    Friends& friends = child.TheFriends();

    void EnterLobby() {
        child.GoTo("chef");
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
    ann.Send(Rooms::ToService::Set, Rooms::Body().Number(ann.number).Table({{"slot", Network::ToBytes(0)}}));
    child.Wait(0.5);
    friends.Leave(1);
    child.Wait(0.5);
    EXPECT_TRUE(own);
    EXPECT_EQ(World::Now().FindAll<ChefPlayer>().size(), 1u);

    // The child comes back into a room whose master gives nobody a place
    friends.Join(2);
    child.GoTo("vovez");
    child.Wait(1);
    EnterLobby();
    EXPECT_FALSE(Network::Client::Now().IsMaster());
    child.Wait(20);
    EXPECT_EQ(World::Now().FindAll<ChefPlayer>().size(), 2u) << "the child and a computer";
}

}

/*
 * Plays the friends' page through a simulated child and a school server whose answers can be
 * delayed. Both tests enter through Come. The first checks that late answers don't change which
 * friend is acted on or which list is shown; the second that an opened friend survives a trip to
 * the avatar editor and back.
 */
#include <gtest/gtest.h>

#include "avatars/gifts/GiftingManager.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "hub/friends/FriendsController.h"
#include "tools/look/Child.h"

using namespace Engine;
using Kelvex::ListViews::Lists::FriendsListAdapter;

namespace {

struct FriendsPageTest : testing::Test {
    Child child;

    // The order matters: each screen has to be passed before the next one can be used. It ends
    // with the friends' page requested and 2 s for it to settle.
    void Come(const std::string& name, const std::string& password) {
        child.Open();
        child.SignIn(name, password);
        child.WaitToSee("School code");
        child.Press("Try again");
        child.Type("willow", "School code");
        child.Press("Let's go!");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.WaitToSee("START");
        child.Press("Friends");
        child.Wait(2);
    }
};

}

/// What comes late belongs to whom it was asked for, whatever the rows show by then.
TEST_F(FriendsPageTest, ActOnTheFriendThatWasOpened) {
    Come("zara", "tiger");
    auto list = World::Now().Find<FriendsListAdapter>();
    // The test needs a long list: index 300 must exist, and more than 400 friends must be left at
    // the end.
    ASSERT_GE(list->Data.Count(), 500);
    // Only one matching request is held back, for 3 s. The waits of 1 and 4 s below outlast it, so
    // the late answer is in before "Part" is pressed.
    child.TheSchool().Obey({.which = "GET /api/friendships/*", .times = 1, .delay = 3});
    auto first = list->Data[0], second = list->Data[1];
    child.Press(first->screen_name);
    child.Press(second->screen_name);
    child.Wait(1);
    // Takes the first two friends far out of sight, so their rows can be given to others while the
    // second friend is still the opened one.
    list->ScrollTo(300);
    child.Wait(4);
    child.TakePicture("build/pictures/friends-many.png");
    child.Press("Part");
    child.WaitToSee("Do you want to stop being friends with " + second->screen_name);
    child.Press("Yes, stop");
    child.Wait(2);
    child.ExpectRequest("DELETE /api/friendships/" + std::to_string(second->friendship_id));
    // Each item is dereferenced, so this relies on a list without separators.
    for (auto& left : list->Data) EXPECT_NE(left->friendship_id, second->friendship_id);

    // A list that comes after its tab was left is dropped.
    child.TheSchool().Obey({.which = "GET /api/friendships/pending", .times = 1, .delay = 2});
    child.Press("Post");
    child.Press("FriendsTab");
    // Outlasts the 2 s delay, so the pending list has had time to arrive and, if it weren't
    // dropped, to replace the friends.
    child.Wait(4);
    EXPECT_GE(list->Data.Count(), 400);
}

/// Whoever comes back from choosing a present finds the friend as it was.
TEST_F(FriendsPageTest, StayOpenForAPresent) {
    Come("mia", "moon");
    child.Press("Gwen P");
    child.Wait(2);
    child.Press("Give");
    child.WaitToSee("A present for Gwen P!");
    child.Press("Back");
    child.Wait(0.5);
    child.ExpectNotToSee("A present for Gwen P!");
    // Opened a second time to show that going back left the choice usable.
    child.Press("Give");
    child.WaitToSee("A present for Gwen P!");
    child.TakePicture("build/pictures/friends-give.png");
    child.Press("Clothes");
    child.Wait(6);
    // Bound by reference, so the last check reads the context as it is after the return to the
    // hub, when it must be empty.
    auto& gift = Kelvex::Gifting::GiftingManager::Context();
    ASSERT_TRUE(gift);
    EXPECT_EQ(gift->friendship.screen_name, "Gwen P");
    EXPECT_EQ(child.SceneName(), "AvatarEditor");
    child.GoTo("vovez");
    child.WaitToSee("Give");
    child.ExpectToSee("Gwen P");
    EXPECT_FALSE(gift);
}

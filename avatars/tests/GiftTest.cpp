/*
 * Plays through the gift shop as a signed-in child whose app speaks Welsh. StartGifting names the
 * friend before the avatar editor opens, and the editor then sells for that friend. One purchase
 * succeeds and a second is refused, and neither may save the child's own avatar. The end checks
 * which players' portraits can be fetched.
 */
#include <gtest/gtest.h>

#include "avatars/editor/AvatarEditor.h"
#include "avatars/gifts/GiftingManager.h"
#include "engine/object/World.h"
#include "framework/together/PlayerPortrait.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Avatar3D;

TEST(AvatarGift, DressesTheFriendAndKeepsNothingOfTheChildsOwn) {
    Child child;
    child.Open();
    child.SignIn("gwen", "draig");
    child.WaitToSee("School code");
    child.Press("Try again");
    child.Type("willow", "School code");
    child.Press("Let's go!");
    // Gwen's app speaks Welsh.
    child.WaitToSee("Ie plîs!");
    child.Press("Ie plîs!");
    child.WaitToSee("Trysor");
    child.Wait(1);
    child.TakePicture("build/pictures/avatar-gwen.png");
    Kelvex::Gifting::GiftingManager::StartGifting(Kelvex::Core::RewardArea::Avatar,
                                                  {.friend_id = 101, .screen_name = "Sam E"});
    child.Press("Clothes");
    child.Wait(6);
    auto editor = World::Now().Find<AvatarEditor>();
    ASSERT_TRUE(editor);
    EXPECT_EQ(editor->SelectedCategory(), "Outfits");
    child.Press("Tab Earwear");
    child.Wait(1);
    child.Press("Hearing Aid");
    child.WaitToSee("Mae hwn gyda Sam E yn barod");
    // The friend owns this one already, so the editor must not offer it for sale, even at a price
    // of 0.
    child.ExpectNotToSee("Prynu: 0");
    child.Press("Tab Outfits");
    child.Wait(1);
    child.Press("Pyjamas");
    child.Wait(1);
    child.TakePicture("build/pictures/avatar-gift.png");
    child.ExpectToSee("I Sam E: Pyjamas");
    child.Press("Prynu: 180");
    child.Press("Yes");
    child.WaitToSee("Ar ei ffordd!");
    child.ExpectRequest("POST /api/avatar/items/*", {{"user_id", "101"}});
    // Buying for a friend posts an item with user_id 101 and must not go on to save the giver's
    // avatar.
    EXPECT_FALSE(child.FindRequest("PUT /api/avatar"));
    child.Press("Iawn");
    child.WaitToSee("Trysor");

    // A friend who may not have any more today
    Kelvex::Gifting::GiftingManager::StartGifting(Kelvex::Core::RewardArea::Avatar, {.friend_id = 101, .screen_name = "Sam E"});
    child.GoTo("AvatarEditor");
    child.Wait(6);
    child.Press("Pyjamas");
    child.Press("Prynu: 180");
    // The refusal is set for one request, just before Yes sends it, so the first purchase above
    // still went through.
    child.TheSchool().Obey({.which = "POST /api/avatar/items/*", .times = 1, .status = 403});
    child.Press("Yes");
    child.WaitToSee("Iawn");
    child.Press("Iawn");
    child.WaitToSee("Trysor");
    EXPECT_FALSE(child.FindRequest("PUT /api/avatar"));

    // Lobbies and tables show faces of friends and of computer opponents, and nobody else's where one can't be fetched.
    int faces = 0, failures = 0;
    // Only a portrait that isn't null counts, so an empty answer can't pass for a face.
    auto count = [&](const AssetRef<Sprite>& face) { faces += face != nullptr; };
    for (int player : {101, -2, 99999})
        Kelvex::GamesFramework::Manager::RequestPlayerPortrait(player, count, [&] { ++failures; });
    child.Wait(2);
    EXPECT_GE(faces, 2);
    EXPECT_EQ(failures, 1);
    // In a game nobody goes without one.
    faces = 0;
    // The same unknown player, now with an empty failure callback, must still get a face.
    Kelvex::GamesFramework::Manager::RequestPlayerPortrait(99999, count, {});
    child.Wait(2);
    EXPECT_GT(faces, 0);
}

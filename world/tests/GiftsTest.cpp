/*
 * Plays a child who signs in, opens presents and looks at what is left, against a school that can
 * be told to be slow or to fail. The tests compare two sides: what the app's inventory holds, and
 * what the school still has waiting. Waits stand between the steps, because scenes, animations and
 * answers take their time.
 */
#include <gtest/gtest.h>

#include "avatars/gifts/GiftingManager.h"
#include "engine/object/World.h"
#include "school/Gifts.h"
#include "tools/look/Child.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/gifts/GiftRevealScreen.h"
#include "world/gifts/UnopenedGiftsManager.h"
#include "world/gifts/WorldGiftingManager.h"
#include "world/inventory/InventoryManager.h"

using namespace Engine;
using namespace Kelvex::Games::Garden;
using namespace Kelvex::Gifting;

namespace {

// Each test starts with a fresh child who has signed in as Gwen and has waited for what follows.
struct GiftsTest : testing::Test {
    Child child;
    /// Gwen has three things for the house, from two senders, and three for her avatar.
    void SetUp() override {
        child.Open();
        child.WaitToSee("Sign in");
        child.Press("Sign in");
        child.Type("gwen", "User name");
        child.Type("draig", "Password");
        child.Type("willow", "School code");
        child.Press("Let's go!");
        child.Wait(3);
    }
    void OpenHouse() {
        // Set before the scene is opened, because house and garden share the scene "garden" and
        // this says which of them to load.
        SpaceStorageService::SpaceToLoad() = "house";
        child.GoTo("garden");
        child.Wait(5);
    }
    // Counts in the app's inventory, so the garden scene must be open.
    int Mine(const char* code) const {
        auto garden = GardenSingleton::Instance();
        return garden->inventoryManager->GetAmountOfItem(garden->itemsCollection->GetItem(code));
    }
    // Asks the school and not the app, and so shows whether the receipts really arrived there.
    int Waiting(const char* shop) const {
        return child.TheSchool().Look<School::Gifts>([&](auto& gifts) { return gifts.Pending(103, shop); });
    }
    /// Taps twice: the box opens once.
    void Unwrap() {
        child.Press("Touch");
        child.Tap(child.PlaceAt({640, 300}));
        child.Wait(2);
    }
};

}

TEST_F(GiftsTest, HousePresentsAreUnwrappedOneByOneAndAreThereAfterwards) {
    // The school is slower than the child.
    child.TheSchool().Obey({.which = "PUT /api/user/gifts/*", .delay = 2.5});
    OpenHouse();
    child.TakePicture("build/pictures/gifts-house.png");
    child.Press("GiftsWaiting");
    child.Wait(1);
    child.TakePicture("build/pictures/gifts-house-box.png");
    auto screen = World::Now().Find<GiftRevealScreen>();
    EXPECT_EQ(screen->ItemAsset->name, "Cat Picture") << "nobody's come first in the answer";
    // An answer takes 2.5 seconds and Unwrap waits 2, so "Go" is pressed while the receipt may
    // still be on its way.
    Unwrap();
    child.TakePicture("build/pictures/gifts-picture.png");
    child.Press("Go");
    child.Wait(1);
    Unwrap();
    child.Press("Go");
    child.Wait(1);
    EXPECT_TRUE(screen->ItemAsset->IsWallpaper());
    Unwrap();
    child.TakePicture("build/pictures/gifts-paper.png");
    child.Press("Go");
    // Long enough for the slow answers to come in before anything is counted.
    child.Wait(10);
    EXPECT_EQ(Waiting("house"), 0);
    EXPECT_EQ(Mine("Cat Picture"), 1);
    EXPECT_EQ(Mine("Star Wallpaper"), 1);
    EXPECT_EQ(Mine("Teddy Bear"), 2);
    EXPECT_TRUE(GardenCameraRig::CurrentCamera()->IsLive()) << "the house is seen again";
}

TEST_F(GiftsTest, AFailedReceiptLeavesTheOthersForTheNextVisit) {
    OpenHouse();
    // Only the first receipt fails. It is ordered before the box is touched, since the touch sends
    // it.
    child.TheSchool().Obey({.which = "PUT /api/user/gifts/*", .times = 1, .status = 500});
    child.Press("GiftsWaiting");
    child.Wait(1);
    child.Press("Touch");
    child.Wait(3);
    EXPECT_FALSE(World::Now().Find("Window")) << "the screen has closed, and nothing acts on";
    // All three, so the touched one is not lost either.
    EXPECT_EQ(Waiting("house"), 3);
    // The button can be reached again, so nothing of the closed screen lies over it.
    child.Press("Shop");
    child.Wait(1);
}

TEST_F(GiftsTest, ClothesThatTheAppDoesNotKnowAreKeptAllTheSame) {
    child.GoTo("AvatarEditor");
    child.Wait(6);
    child.Press("GiftsWaiting");
    // One turn for each of the three presents for the avatar.
    for (int i = 0; i < 3; ++i) {
        child.Wait(2);
        child.Press("OpenGift");
        child.Wait(3);
        child.TakePicture("build/pictures/gifts-avatar" + std::to_string(i) + ".png");
        // Which button is there depends on the present and on whether more follow, so the first
        // one found is pressed.
        child.Press(World::Now().Find("ToWardrobe") ? "ToWardrobe" : World::Now().Find("OkayGift") ? "OkayGift" : "NextGift");
    }
    child.Wait(3);
    // The school has the receipts for all of them, and the screen and its button have gone.
    EXPECT_EQ(Waiting("avatar"), 0);
    EXPECT_FALSE(World::Now().Find("MirrorWords"));
    EXPECT_FALSE(World::Now().Find("GiftsWaiting"));
}

TEST_F(GiftsTest, AScenesThingsKnowWhetherAPresentIsChosen) {
    std::string told;
    // The present comes first, then none, which gives the order of the words expected below. The
    // first sign isn't removed before the second turn, so the exact text also shows that it
    // doesn't speak again.
    for (bool chosen : {true, false}) {
        if (chosen) GiftingManager::StartGifting(Kelvex::Core::RewardArea::House, {});
        else GiftingManager::ClearGiftingContext();
        auto& sign = SceneObject::Create("sign").Add<IfGiftingOnStart>();
        sign.ifGiftingOnStart.Add([&] { told += "for a friend, "; });
        sign.ifNotGiftingOnStart.Add([&] { told += "for oneself"; });
        child.Wait(0.1);
    }
    EXPECT_EQ(told, "for a friend, for oneself");
}

// Developers try the screens out with presents that nobody sent.
TEST_F(GiftsTest, CanBeTriedOut) {
    OpenHouse();
    auto button = World::Now().Find<UnopenedGiftsManager>();
    button->ShowMultiGiftsLayout();
    child.Wait(2);
    EXPECT_TRUE(World::Now().Find("Table"));
    child.TakePicture("build/pictures/gifts-table.png");

    // The plain list tells only of what belongs here, and of what nobody knows yet.
    auto gifts = [](std::initializer_list<const char*> codes) {
        std::vector<Kelvex::Achievements::UserGift> made;
        // The id is the place in the list, from 0 for each sender.
        for (auto* code : codes) made.push_back({int(made.size()), code});
        return made;
    };
    auto screen = World::Now().Find<GiftRevealScreen>();
    screen->ShowMultiGiftsScreenAsList({{{102, "Ada"}, gifts({"Teddy Bear", "Sunflower", "Teddy Bear"})},
                                        {{103, "Ben"}, gifts({"Sunflower"})},
                                        {{{}, ""}, gifts({"Made Tomorrow", "Cat Picture"})}});
    // Four are counted: two Teddy Bears, shown as "2x", the unknown "Made Tomorrow" and the Cat
    // Picture. The two Sunflowers don't belong in the house. Ben sent nothing else, so his name
    // must not appear.
    for (auto* text : {"Fe gest ti 4 anrheg!", "Gan Ada:", "2x", "Eitem ddirgel", "Llun cath"}) child.ExpectToSee(text);
    child.ExpectNotToSee("Gan Ben:");
    EXPECT_EQ(screen->ItemAsset->name, "Cat Picture") << "where the inventory opens afterwards";
}

/*
 * Buys, sells and gives presents by pressing the shop's buttons, then checks the messages, the
 * free amount in the inventory and the scene the child ends up in. The fixture signs in when it is
 * constructed, so a test starts with a signed-in child and only has to open the garden or the
 * shop. Orders to the simulated school change or refuse its answers and must be given before the
 * request they are meant for. The place to load and the friend to be given something are likewise
 * set before the garden opens.
 */
#include <gtest/gtest.h>

#include "avatars/gifts/GiftingManager.h"
#include "engine/object/World.h"
#include "tools/look/Child.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/inventory/InventoryManager.h"
#include "world/shop/ShopController.h"

using namespace Engine;
using namespace Kelvex::Games::Garden;
using Kelvex::Core::RewardArea;
using Kelvex::Gifting::GiftingManager;

namespace {

struct ShopTest : testing::Test {
    Child child;
    ShopTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.Wait(2);
    }
    // Kept apart from OpenShop because with a present under way the shop appears by itself,
    // without Build and Shop being pressed.
    void OpenGarden() {
        child.GoTo("garden");
        child.Wait(5);
    }
    void OpenShop() {
        OpenGarden();
        child.Press("Build");
        child.Wait(1);
        child.Press("Shop");
        child.Wait(1.5);
    }
    // Counts what is free to be placed, not all that is owned. The garden is fetched anew on each
    // call, not kept in the fixture.
    int Mine(const char* code) const {
        auto garden = GardenSingleton::Instance();
        return garden->inventoryManager->GetAmountOfItem(garden->itemsCollection->GetItem(code));
    }
};

}

TEST_F(ShopTest, JustEnoughCoinsBuyAndOneTooFewDoNot) {
    // Roses cost 80.
    child.TheSchool().Obey({.which = "GET /api/v2/users/*", .change = {{"coins", 79}}});
    // Opened after the order above, so that the shop learns of 79 coins, one fewer than the roses
    // cost.
    OpenShop();
    child.Press("Shop Rose Bush");
    child.Press("Buy");
    child.ExpectToSee("Not yet!");
    child.Press("Okay");
    // Drops the order for 79 coins, so that the school answers normally again.
    child.TheSchool().ForgetOrders();
    child.Press("Shop Mushroom");
    child.Press("Buy");
    child.ExpectToSee("Do you want this?");
    child.Press("ReallyBuy");
    child.Wait(0.5);
    child.ExpectToSee("You have 1");
    EXPECT_EQ(Mine("Mushroom"), 1);
    // Nothing is said of a purchase that fails, and the shop goes on.
    child.TheSchool().Obey({.which = "POST /api/world/shop/*", .times = 1, .status = 500});
    child.Press("Buy");
    child.Press("ReallyBuy");
    child.Wait(0.5);
    EXPECT_EQ(Mine("Mushroom"), 1);
    // Selling once has to bring the amount from 1 to 0, which also shows that the failed purchase
    // left no second mushroom behind.
    child.Press("Sell");
    child.Press("ReallySell");
    child.Wait(0.5);
    EXPECT_EQ(Mine("Mushroom"), 0);
}

TEST_F(ShopTest, OnlyWhatWasBoughtAndStandsNowhereIsSold) {
    OpenShop();
    child.Press("Shop Daisy");
    child.Press("Sell");
    child.ExpectToSee("It was a present.");
    child.Press("Okay");
    // The bench and the lantern are listed under another category, which has to be opened before
    // their cells can be pressed.
    child.Press("garden_furniture");
    child.Press("Shop Garden Bench");
    child.Press("Sell");
    child.ExpectToSee("You are using it.");
    child.Press("Okay");
    child.Press("Shop Lantern");
    child.Press("Sell");
    child.ExpectToSee("You have none to sell.");
}

TEST_F(ShopTest, APresentForAFriendOpensTheirShopAndLeadsHome) {
    GiftingManager::StartGifting(RewardArea::Garden, {.friendship_id = 1, .friend_id = 103, .screen_name = "Gwen P"});
    OpenGarden();
    child.ExpectToSee("A present for Gwen P: Garden");
    child.Press("Shop Strawberries");
    // The school may refuse for other reasons than the friend: then the shop comes anew.
    child.TheSchool().Obey({.which = "POST /api/world/shop/*", .times = 1, .status = 500});
    child.Press("Buy");
    child.ExpectToSee("It will be a present for Gwen P.");
    child.Press("ReallyBuy");
    child.Wait(1);
    child.Press("Okay");
    child.Wait(1);
    // The 500 was ordered for one request only, so the same present goes through at the second
    // try. The friend must still be remembered after the failure.
    child.Press("Shop Strawberries");
    child.Press("Buy");
    child.Press("ReallyBuy");
    child.Wait(1);
    child.ExpectToSee("Strawberries for Gwen P");
    child.ExpectRequest("POST /api/world/shop/*");
    child.Press("Okay");
    child.Wait(2);
    EXPECT_EQ(child.SceneName(), "vovez");

    // What the friend may not get leads home too.
    GiftingManager::StartGifting(RewardArea::House, {.friendship_id = 1, .friend_id = 103, .screen_name = "Gwen P"});
    SpaceStorageService::SpaceToLoad() = "house";
    OpenGarden();
    child.Press("house_toys");
    child.Press("Shop Dolls House");
    child.TheSchool().Obey({.which = "GET /api/v2/users/*", .change = {{"coins", 900}}});
    // Without a number of times the refusal is not limited to one request. A 403 means that this
    // friend may not have the thing, so Okay leads home, whereas after the 500 above it led back
    // to the shop.
    child.TheSchool().Obey({.which = "POST /api/world/shop/*", .status = 403});
    // The shop is already open when the coins change, so it has to ask for them again.
    World::Now().Find<Kelvex::Games::Shop::ShopController>()->RefreshCoins();
    child.Wait(0.5);
    child.Press("Buy");
    child.Press("ReallyBuy");
    child.Wait(1);
    child.Press("Okay");
    child.Wait(2);
    EXPECT_EQ(child.SceneName(), "vovez");
}

TEST_F(ShopTest, APaperOnTheWallIsInUse) {
    SpaceStorageService::SpaceToLoad() = "house";
    OpenShop();
    child.Press("house_walls");
    child.Press("Shop Striped Wallpaper");
    child.ExpectToSee("This is yours");
    // A hung wallpaper stays in the building list for further use, yet it must be refused for sale
    // just like a bench that stands in the garden.
    child.Press("Sell");
    child.ExpectToSee("You are using it.");
}

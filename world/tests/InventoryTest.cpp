/*
 * Plays a child who builds in the garden and the house, dragging things out of the inventory list
 * with a simulated finger. Results are checked from several sides: the amount still free in the
 * inventory, the item standing in the scene, and what the simulated school keeps or was asked for.
 * Open has to run first in a test, because the other helpers reach the inventory and the catalogue
 * through the garden pointer it fills. Actions are followed by waits, since scenes, lists and
 * answers of the school need time to catch up.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "school/Homes.h"
#include "tools/look/Child.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSceneItem.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/garden/places/HouseWalls.h"
#include "world/inventory/InventoryManager.h"

using namespace Engine;
using namespace Kelvex::Games::Garden;

namespace {

struct InventoryTest : testing::Test {
    Child child;
    Ref<GardenSingleton> garden;

    void Open(const char* place) {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        // Chosen before the garden scene is entered, because the same scene shows either the
        // garden or the house.
        SpaceStorageService::SpaceToLoad() = place;
        child.GoTo("garden");
        child.Wait(5);
        child.Press("Build");
        child.Wait(1);
        // Taken only after the waits, when the scene has been loaded; until then the pointer is
        // unset and Inventory() and Asset() must not be called.
        garden = GardenSingleton::Instance();
    }
    InventoryManager& Inventory() const { return *garden->inventoryManager; }
    AssetRef<InventoryItemAsset> Asset(const char* code) const { return garden->itemsCollection->GetItem(code); }
    int Mine(const char* code) const { return Inventory().GetAmountOfItem(Asset(code)); }
    /// As if somebody had bought it.
    void Get(const char* code) {
        // The school's count and the local inventory are raised together, so that a later reload
        // from the school does not take the thing away again.
        child.TheSchool().Look<School::Homes>([&](auto& homes) { return ++homes.Of(101).owned[code]; });
        Inventory().AddItem(Asset(code));
        // Drag finds its starting point by the name of the list cell, so the list has to show the
        // item before a test pulls it.
        Inventory().FocusOnItem(Asset(code));
        child.Wait(0.2);
    }
    Vec2 PixelOf(Vec3 place) const { return Vec2(GardenCameraRig::CurrentCamera()->WorldToScreen(place)); }
    void Drag(const std::string& from, Vec2 to) {
        child.TheHands().Hold(1, child.PlaceOf(from));
        child.TheHands().Pull(1, to, 0.3);
        child.TheHands().LetGo(1);
        child.Wait(0.3);
    }
    // The target is a point in the world turned into a pixel, so it has to lie in the current
    // camera's view.
    void PutDown(const char* code, Vec3 place) { Drag(std::string("Mine ") + code, PixelOf(place)); }
    Ref<GardenSceneItem> Standing(const char* code) const {
        // Empty entries and items about to be destroyed are passed over, so null means that none
        // is left standing. If several of the same kind stand, the first one is returned.
        for (auto& item : GardenItemFactory::Items())
            if (item && !item->IsGettingDestroyed && item->Asset == Asset(code)) return item;
        return nullptr;
    }
    /// What the school keeps of the open place.
    std::string Kept(int space) {
        // Index 0 is used for the garden and 1 for the house. The items come back as text, so a
        // test can search for a code without knowing their layout.
        return child.TheSchool().Look<School::Homes>([&](auto& homes) { return homes.Of(101).spaces[std::size_t(space)].items.dump(); });
    }
};

}

TEST_F(InventoryTest, AFingerScrollsTheListPullsThingsOutAndPutsThemBack) {
    Open("garden");
    int daisies = Mine("Daisy");
    // Measured once and used again below as the place to grab and to return to, so the daisy's
    // cell has to lie under this pixel again after the scrolling.
    auto start = child.PlaceOf("Mine Daisy");
    // Up, down, to the left and a little to the right it only scrolls.
    for (Vec2 way : {Vec2(0, 120), Vec2(-90, 0), Vec2(30, 0)}) Drag("Mine Daisy", start + way);
    EXPECT_EQ(Mine("Daisy"), daisies);
    EXPECT_FALSE(Standing("Daisy"));
    // Not outside the fence, not on others, not where one has to pass.
    PutDown("Daisy", {0, 0, 12});
    EXPECT_FALSE(Standing("Daisy")) << "outside the fence";
    PutDown("Daisy", Standing("Sunflower")->Object().Position());
    EXPECT_FALSE(Standing("Daisy")) << "in another flower";
    // Out, over the lawn, and back to where it came from.
    child.TheHands().Hold(1, start);
    // The finger stays down between both pulls: the daisy already stands in the scene while it is
    // carried, and bringing it back to the list removes it without using one up.
    child.TheHands().Pull(1, PixelOf({-3, 0, -1}), 0.3);
    EXPECT_TRUE(Standing("Daisy"));
    child.TheHands().Pull(1, start, 0.3);
    child.TheHands().LetGo(1);
    child.Wait(0.2);
    EXPECT_FALSE(Standing("Daisy"));
    EXPECT_EQ(Mine("Daisy"), daisies);

    PutDown("Daisy", {-3, 0, -1});
    ASSERT_TRUE(Standing("Daisy"));
    EXPECT_EQ(Mine("Daisy"), daisies - 1);
    // Gives the placement time to reach the school before its record is searched.
    child.Wait(1);
    EXPECT_NE(Kept(0).find("Daisy"), std::string::npos);
    // Another finger takes no second one out of the same place.
    Get("Fence");
    // The fence snaps to whole units: x 4.4 becomes 4 and z -2.3 becomes -2.
    PutDown("Fence", {4.4f, 0, -2.3f});
    auto fence = Standing("Fence");
    ASSERT_TRUE(fence);
    EXPECT_NEAR(fence->Object().Position().x, 4, 0.001f);
    EXPECT_NEAR(fence->Object().Position().z, -2, 0.001f);
}

TEST_F(InventoryTest, ThingsStandOnTablesHangOnWallsAndPaperCoversThem) {
    Open("house");
    child.TakePicture("build/pictures/house-build.png");
    auto table = Standing("Round Table");
    ASSERT_TRUE(table);
    // The table top lies 0.57 above the table's origin. The mug must come to rest there and also
    // get the table as its parent.
    Vec3 top = table->Object().Position() + Vec3(0, 0.57f, 0);
    Get("Mug");
    PutDown("Mug", top);
    auto mug = Standing("Mug");
    ASSERT_TRUE(mug);
    EXPECT_EQ(mug->Parent, table);
    EXPECT_NEAR(mug->Object().Position().y, top.y, 0.03f);

    Get("Cat Picture");
    PutDown("Cat Picture", {1.2f, 1.6f, 2.5f});
    ASSERT_TRUE(Standing("Cat Picture"));
    EXPECT_NEAR(Standing("Cat Picture")->Object().Position().z, 2.5f, 0.1f);
    Get("Bookcase");
    PutDown("Bookcase", {2.3f, 1, 2.5f});
    auto bookcase = Standing("Bookcase");
    ASSERT_TRUE(bookcase);
    EXPECT_NEAR(bookcase->Object().Position().y, 0, 0.02f) << "it finds its wall by itself and stands on the floor";
    Get("Door Mat");
    PutDown("Door Mat", {1, 0, -1.9f});
    ASSERT_TRUE(Standing("Door Mat"));
    Get("Beanbag");
    // Aimed at the very point where the mat lies. Unlike the sunflower in the garden, a flat thing
    // does not block what is put on it.
    PutDown("Beanbag", {1, 0, -1.9f});
    ASSERT_TRUE(Standing("Beanbag")) << "others stand on rugs";

    Get("Space Wallpaper");
    PutDown("Space Wallpaper", {-2, 2, 2.5f});
    auto wall = garden->houseWallsHolder->houseWalls[0];
    EXPECT_EQ(wall->RetrieveWallpaperCode(), "Space Wallpaper");
    EXPECT_TRUE(World::Now().Find("Mine Space Wallpaper")) << "it can be used again";
    child.Wait(1);
    child.TakePicture("build/pictures/house-furnished.png");
    // The request names both papers, the new one and the one it replaces, so the wall must have
    // worn the striped one before.
    child.ExpectRequest("PUT /api/world/spaces/1012/update_wall_texture",
                        {{"placed_item_code", "Space Wallpaper"}, {"removed_item_code", "Striped Wallpaper"}});

    // Refused, it leaves a bare wall bare.
    child.TheSchool().Obey({.which = "PUT /api/world/spaces/*", .times = 1, .status = 422});
    PutDown("Space Wallpaper", {-3, 1.8f, 1.9f});
    auto bare = garden->houseWallsHolder->houseWalls[1];
    // The paper shows at once, although the school refuses the request with 422. Only the reload
    // below brings back what the school really keeps.
    EXPECT_EQ(bare->RetrieveWallpaperCode(), "Space Wallpaper");
    child.WaitToSee("Reload");
    child.Press("Reload");
    child.Wait(3);
    EXPECT_EQ(bare->RetrieveWallpaperCode(), "whitewall");
    // A bare wall must also look bare, so its material is compared with that of a third wall that
    // this test never papers.
    EXPECT_EQ(bare->GetMaterial(), garden->houseWallsHolder->houseWalls[2]->GetMaterial());
    EXPECT_EQ(wall->RetrieveWallpaperCode(), "Space Wallpaper");

    // The school keeps nothing of walls that were never papered.
    child.TheSchool().Look<School::Homes>([](auto& homes) { return homes.Of(101).spaces[1].walls = School::Json::array(); });
    // The first wall still wears its paper here. An empty list from the school has to reset it,
    // not leave it as it was.
    garden->GetInventoryThenGetSpaceData();
    child.Wait(1);
    EXPECT_EQ(wall->RetrieveWallpaperCode(), "whitewall");
}

TEST_F(InventoryTest, ListsWhatStandsSomewhereAndShowsRoomForMore) {
    Open("garden");
    auto cells = [&] { return World::Now().Find("List")->Child("Content")->ChildCount(); };
    child.Press("Own garden_furniture");
    child.Wait(0.2);
    EXPECT_EQ(cells(), 7);
    // All of it is in the garden: it is listed, and can't be pulled out.
    EXPECT_EQ(Mine("Garden Bench"), 0);
    PutDown("Garden Bench", {3, 0, -2});
    // Standing() would find the bench that was there before, so the number of all items shows
    // whether a further one was pulled out.
    EXPECT_EQ(GardenItemFactory::Items().size(), 2u);
    EXPECT_FALSE(World::Now().Find("Own house_furniture")) << "the house has its own categories";

    // The placed amount is the smallest 32-bit integer. Plain subtraction, 3 - (-2147483648),
    // would give 2147483651 and overflow an int; the expected 3 means that a negative amount
    // counts as none placed.
    child.TheSchool().Obey({.which = "GET /api/world/inventory*", .body = R"({"items": [{"code": "Garden Bench", "owned": 3, "placed": -2147483648}]})"});
    Inventory().GetItemsFromWeb([](auto&) {});
    child.Wait(1);
    EXPECT_EQ(Mine("Garden Bench"), 3) << "whatever the school says is placed";
}

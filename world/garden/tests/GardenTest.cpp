/*
 * Plays the garden and the house from end to end: a simulated child signs in, walks, drags, taps
 * and turns things, while a test school answers the requests and logs them. The school can be
 * ordered to give a certain body, to be slow or to fail, and orders for a layout must come before
 * the place is read. A test then compares up to three accounts of the same thing: the live scene
 * items, the snapshot taken of them, and what the school was told or has stored. Every entry into
 * a space builds the scene anew, so items and controllers are looked up again afterwards.
 */
#include <gtest/gtest.h>

#include <random>
#include <set>

#include "avatars/look/AvatarEyesRig.h"
#include "engine/json/JsonText.h"
#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "online/user/User.h"
#include "school/Homes.h"
#include "tools/look/Child.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenRotationUI.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/GardenSnapshotTaker.h"
#include "world/garden/SpaceStorageService.h"
#include "world/garden/places/EnvironmentLoader.h"
#include "world/garden/places/GardenDoorController.h"
#include "world/garden/places/HouseWalls.h"
#include "world/garden/players/GardenController.h"
#include "world/inventory/InventoryManager.h"

using namespace Engine;
using namespace Kelvex::Games::Garden;
using School::Json;

namespace {

/// Sam's garden and house, furnished as a test needs them. The school takes every change unless it is told otherwise.
struct GardenTest : testing::Test {
    static constexpr const char *garden = "/api/world/spaces/1011", *house = "/api/world/spaces/1012";
    Child child;

    // `pos` holds six numbers, the place and then three angles, of which only the one about the
    // upright axis is set. Children are given in world coordinates as well: a mug on books at
    // height .6 is written with its own .8, not with .2.
    static Json Thing(const std::string& code, Vec3 at, float turn = 0, Json children = {}) {
        return {{"code", code}, {"pos", {at.x, at.y, at.z, 0, turn, 0}}, {"children", children}};
    }
    // Version 7 is what the first change after reading must send back as its `last_version`.
    static Json Layout(Json items, Json walls = Json::array()) {
        return {{"item_layout", {{"format_version", 1}, {"items", items}}}, {"wall_texture_layout", walls}, {"version", 7}};
    }
    // This only orders what the next reading will find. It must therefore come before `Enter` or
    // before the space data are fetched again.
    void Furnish(const std::string& space, Json items, Json walls = Json::array()) {
        child.TheSchool().Obey({.which = "GET " + space, .body = Layout(items, walls).dump()});
    }

    void SetUp() override {
        child.Open();
        child.SignIn("sa12", "apple");
        child.Wait(4);
    }
    /// `space` is "garden" or "house".
    void Enter(const std::string& space) {
        // House and garden share the one scene "garden". This static value decides which of them
        // it builds, so it has to be set before going there.
        SpaceStorageService::SpaceToLoad() = space;
        child.GoTo("garden");
        child.Wait(3);
        // An ASSERT leaves only this helper, not the test that called it. It also demands an
        // avatar, so a learner without one has to be sent to the scene by other means.
        ASSERT_TRUE(GardenSingleton::Instance()->gardenController->ThirdPersonAvailable());
    }
    void Build() {
        Rig().SwitchToBuildMode();
        child.Wait(0.8);
    }

    static GardenSingleton& Garden() { return *GardenSingleton::Instance(); }
    static GardenCameraRig& Rig() { return *Garden().cameraRig; }
    // Gives the first item of that name, passing over empty slots, and throws if there is none.
    // The reference lasts only as long as the item: after the space is read again, ask by name
    // once more.
    static GardenSceneItem& Item(const std::string& code) {
        for (auto& item : GardenItemFactory::Items())
            if (item && item->Asset->name == code) return *item;
        throw PlayError("there is no " + code);
    }
    // Projects through whichever camera is current, so a pixel worked out before a change of view
    // no longer fits after it.
    static Vec2 PixelOf(Vec3 point) { return Vec2(GardenCameraRig::CurrentCamera()->WorldToScreen(point)); }

    /// From the middle of a thing to a place.
    void Drag(const std::string& code, Vec3 to) { Drag(code, PixelOf(to)); }
    // One finger takes hold, pulls and lets go, and the short wait lets the drop be handled. A
    // thing may still be gliding to its place then, so callers wait longer before they measure
    // where it rests.
    void Drag(const std::string& code, Vec2 pixel) {
        auto& hands = child.TheHands();
        hands.Hold(1, child.PlaceOf(code));
        hands.Pull(1, pixel);
        hands.LetGo(1);
        child.Wait(0.1);
    }
    /// What the school was told last of a space.
    Json Told(const std::string& space, const std::string& action) {
        // Later entries overwrite earlier ones, so the last one counts. If nothing matches, the
        // result stays null.
        Json last;
        for (auto& entry : child.TheSchool().Log())
            if (entry.path == space + "/" + action) last = Json::parse(entry.body);
        return last;
    }
};

// Reduces a layout to its names and to what stands on what. Each thing becomes an array of its
// code followed by one array per child, so a table with books that bear a mug gives ["Round
// Table",["Books",["Mug"]]]. Places and angles are left out.
Json Codes(const ItemLayoutModel& layout) {
    std::function<Json(const LayoutItem&)> of = [&](const LayoutItem& item) {
        Json codes = Json::array({item.code});
        if (item.children)
            for (auto& child : *item.children) codes.push_back(of(child));
        return codes;
    };
    Json all = Json::array();
    for (auto& item : layout.items) all.push_back(of(item));
    return all;
}

// The snapshot is fed back as the school's answer a hundred times, so the small error of each
// round adds up. A limit of 1e-3 at the end leaves about 1e-5 for one round.
TEST_F(GardenTest, WhatIsSavedAHundredTimesStaysInItsPlace) {
    // Table, books and mug are turned by 17.5, 33.3 and 211 degrees in the world, so each level
    // has an angle of its own to be carried through its parent's and back.
    Json books = Thing("Books", {1.02f, .6f, -.52f}, 33.3f, {Thing("Mug", {1.01f, .8f, -.5f}, 211)});
    Furnish(house, {Thing("Round Table", {1, .01f, -.5f}, 17.5f, {books}), Thing("Star Picture", {-1.5f, 1.4f, 2.49f}),
                    Thing("Bookcase", {-2.99f, 0, .4f}, 270)}, {"Striped Wallpaper", "", "no such paper", ""});
    Enter("house");
    auto first = GardenSnapshotTaker::GetGardenSnapshot();
    EXPECT_EQ(Codes(first).dump(), R"([["Round Table",["Books",["Mug"]]],["Star Picture"],["Bookcase"]])");
    // A paper that is not known is written back as an empty string, while the wall itself shows
    // the plain "whitewall".
    EXPECT_EQ(GardenSnapshotTaker::GetWallsSnapshot(), (std::vector<std::string>{"Striped Wallpaper", "", "", ""}));
    EXPECT_EQ(Garden().houseWallsHolder->houseWalls[2]->RetrieveWallpaperCode(), "whitewall");
    for (int i = 0; i < 100; ++i) {
        // Goes through the written text and not just the model, so the rounding of printed numbers
        // is part of what is tested.
        Json items = Json::parse(StrictJson::Write(GardenSnapshotTaker::GetGardenSnapshot())).at("items");
        // The former layout is forgotten first, so that only the new one can answer the next
        // reading.
        child.TheSchool().ForgetOrders();
        Furnish(house, items);
        Garden().GetInventoryThenGetSpaceData();
        child.Wait(0.1);
    }
    auto last = GardenSnapshotTaker::GetGardenSnapshot();
    // `compare` walks both trees by the same indices and opens the children of the second without
    // asking, so it may only run when their shapes are equal.
    ASSERT_EQ(Codes(last), Codes(first));
    // The lambda is handed itself in order to recurse. Its return type must be spelled out, as it
    // could not be deduced while the body already calls it.
    auto compare = [](auto& self, const LayoutItem& a, const LayoutItem& b) -> void {
        for (std::size_t i = 0; i < 3; ++i) EXPECT_NEAR(a.pos[i], b.pos[i], 1e-3) << a.code;
        // The remainder brings the difference to between -180 and 180: 359.98 against 0.03 counts
        // as 0.05 apart and not as nearly a whole turn.
        EXPECT_NEAR(std::remainder(a.pos[4] - b.pos[4], 360), 0, 0.1) << a.code;
        for (std::size_t i = 0; a.children && i < a.children->size(); ++i) self(self, (*a.children)[i], (*b.children)[i]);
    };
    for (std::size_t i = 0; i < first.items.size(); ++i) compare(compare, first.items[i], last.items[i]);
}

TEST_F(GardenTest, WhatCannotBeBuiltGoesBackToTheInventory) {
    child.TheSchool().Obey({.which = "PUT " + std::string(garden) + "/*", .body = R"({"version": 8})"});
    Json broken = Thing("Rock", {0, 0, 0});
    // Five numbers instead of six are no place, so the rock cannot be put up although it is a
    // known thing.
    broken["pos"].erase(5);
    Furnish(garden, {Thing("Flying Castle", {0, 0, 1}, 0, {Thing("Football", {0, 1, 1}), Thing("Log", {0, 1, 1})}), broken,
                     Thing("Pumpkin", {2, .01f, 1})});
    Enter("garden");
    child.ExpectToSee("Some things went back");
    auto told = Told(garden, "remove_items");
    // What stood on the castle is given back along with it and is named before it; the rock
    // follows. Only the pumpkin remains in the layout that is sent along.
    EXPECT_EQ(told["item_codes"].dump(), R"(["Football","Log","Flying Castle","Rock"])");
    EXPECT_EQ(told["item_layout"]["items"].size(), 1u);
    EXPECT_EQ(told["last_version"], 7);
    for (auto* code : {"Football", "Log", "Rock"})
        EXPECT_GE(Garden().inventoryManager->GetAmountOfItem(Garden().itemsCollection->GetItem(code)), 1) << code;
}

TEST_F(GardenTest, ThingsMoveWithWhatStandsOnThem) {
    child.TheSchool().Obey({.which = "PUT " + std::string(house) + "/*", .body = R"({"version": 8})"});
    Furnish(house, {Thing("Round Table", {1.6f, .01f, 1.2f}), Thing("Books", {-1.2f, .01f, -1}), Thing("Mug", {-2, .01f, -1}),
                    Thing("Star Rug", {-1.5f, .01f, 1.2f})});
    Enter("house");
    Build();
    // Onto the table, the mug onto the books.
    float top = Item("Round Table").Object().Find<Collider>()->WorldBounds().Max().y;
    // Aims at the height of the table top, not at the floor: seen aslant, the same spot at floor
    // height would be another pixel.
    Drag("Books", Vec3(1.6f, top, 1.2f));
    ASSERT_EQ(Item("Books").Parent.Get(), &Item("Round Table"));
    EXPECT_NEAR(Item("Books").Object().Position().y, top, 0.03);
    // The books must have come to rest before their upper edge is measured, or the mug would be
    // aimed at the wrong height.
    child.Wait(0.6);
    float pile = Item("Books").Object().Find<Collider>()->WorldBounds().Max().y;
    Drag("Mug", Vec3(1.6f, pile, 1.2f));
    ASSERT_EQ(Item("Mug").Parent.Get(), &Item("Books"));
    child.Wait(0.6);
    // All go along, also onto the rug, whose own place is then among what stands on it.
    Vec3 before = Item("Mug").Object().Position() - Item("Round Table").Object().Position();
    auto& hands = child.TheHands();
    // Takes hold of the table beside its middle, where the pile does not cover it. `Drag` would
    // grasp at the middle and so might catch the books.
    hands.Hold(1, PixelOf(Item("Round Table").Object().Position() + Vec3(.3f, top, -.3f)));
    hands.Pull(1, PixelOf({-1.5f, .03f, 1.2f}));
    hands.LetGo(1);
    child.Wait(0.6);
    // Compares the mug's offset from the table before and after, so it holds wherever on the rug
    // the table came to stand.
    EXPECT_NEAR(glm::distance(Item("Mug").Object().Position() - Item("Round Table").Object().Position(), before), 0, 1e-3);
    // The whole pile is named, though the finger held only the table. The rug is not, as it has
    // not moved itself.
    EXPECT_EQ(Told(house, "move_items")["item_codes"].dump(), R"(["Books","Mug","Round Table"])");
    EXPECT_EQ(Codes(GardenSnapshotTaker::GetGardenSnapshot()).dump(), R"([["Star Rug",["Round Table",["Books",["Mug"]]]]])");
    // Put away, all of it.
    hands.Hold(1, PixelOf(Item("Round Table").Object().Position() + Vec3(.3f, top, -.3f)));
    hands.Pull(1, child.PlaceOf("Inventory"));
    hands.LetGo(1);
    child.Wait(0.2);
    EXPECT_EQ(Told(house, "remove_items")["item_codes"].dump(), R"(["Books","Mug","Round Table"])");
    EXPECT_EQ(Codes(GardenSnapshotTaker::GetGardenSnapshot()).dump(), R"([["Star Rug"]])");
}

TEST_F(GardenTest, WhatHasNoRoomGoesBackToWhereItStood) {
    child.TheSchool().Obey({.which = "PUT " + std::string(house) + "/*", .body = R"({"version": 8})"});
    Furnish(house, {Thing("Round Table", {1.2f, .01f, 1.4f}, 0, {Thing("Teddy Bear", {1.2f, .75f, 1.4f})}),
                    Thing("Floor Lamp", {-2, .01f, 1}), Thing("Star Picture", {-1.6f, 1.5f, 2.49f})});
    Enter("house");
    Build();
    // Notes place, bearer and scene parent, drags the thing to where it cannot stand, and expects
    // all three as before. `Parent` is the thing it stands on; the object's own parent is the
    // scene node, such as the wall a picture hangs on.
    auto stays = [&](const char* code, Vec3 to, const char* why) {
        Vec3 before = Item(code).Object().Position();
        auto parent = Item(code).Parent;
        auto wall = Item(code).Object().Parent();
        Drag(code, to);
        child.Wait(0.6);
        EXPECT_LT(glm::distance(Item(code).Object().Position(), before), 1e-3) << code << " " << why;
        EXPECT_EQ(Item(code).Parent, parent) << code << " " << why;
        EXPECT_EQ(Item(code).Object().Parent(), wall) << code << " " << why;
        EXPECT_FALSE(Item(code).IsPlacing);
        EXPECT_EQ(Told(house, "move_items")["item_codes"][0], code) << "a refused drop is told as well";
    };
    stays("Floor Lamp", {1.2f, .01f, 1.1f}, "into the table");
    stays("Floor Lamp", {2.9f, .01f, -1.5f}, "into a wall");
    stays("Floor Lamp", {.7f, .01f, -.3f}, "where the learner starts");
    // The room ends at about z -2.5, so z -4 and a height below the floor lie before its front
    // wall.
    stays("Floor Lamp", {0, -.3f, -4}, "out of the house");
    // The bear starts as a child of the table, so here the refused drop must also give it back to
    // its bearer.
    stays("Teddy Bear", {-2, .01f, 1}, "into the lamp");
    stays("Star Picture", {.5f, .01f, -1}, "onto the floor");
    stays("Star Picture", {-.1f, 1.5f, 2.5f}, "over the window");
    // The hidden wall keeps things out too.
    stays("Floor Lamp", {-1, .01f, -2.49f}, "into the hidden wall");
}

TEST_F(GardenTest, PicturesBelongToTheirWall) {
    child.TheSchool().Obey({.which = "PUT " + std::string(house) + "/*", .body = R"({"version": 8})"});
    Furnish(house, {Thing("Star Picture", {-1.6f, 1.5f, 2.49f}), Thing("Cat Picture", {1, 1.4f, -2.49f}, 180)});
    Enter("house");
    Build();
    EXPECT_EQ(Item("Star Picture").Object().Parent()->Name(), "BackWall");
    // Builders look in from the front, so the front wall is switched off, and what hangs on it
    // goes with it.
    EXPECT_FALSE(Item("Cat Picture").Object().IsActiveInScene()) << "its wall is hidden";
    Drag("Star Picture", Vec3(-3, 1.4f, .5f));
    child.Wait(0.6);
    auto& picture = Item("Star Picture").Object();
    EXPECT_EQ(picture.Parent()->Name(), "LeftWall");
    // The picture hangs a centimetre inside the wall, whose face is at x -3, just as 2.49 is a
    // centimetre short of the back wall.
    EXPECT_NEAR(picture.Position().x, -2.99f, 0.01);
    EXPECT_GT(-picture.Forward().x, -1.01f);
    // Forwards points into the wall. That is why a picture at the back has a turn of 0 and one at
    // the front a turn of 180.
    EXPECT_NEAR(picture.Forward().x, -1, 1e-3) << "its back is to the wall";
    // Read anew while a wall is hidden, all find theirs, and the view stays as it is.
    Garden().GetInventoryThenGetSpaceData();
    child.Wait(1);
    EXPECT_EQ(Item("Cat Picture").Object().Parent()->Name(), "FrontWall");
    EXPECT_FALSE(Item("Cat Picture").Object().IsActiveInScene());
    Rig().SwitchToMoveMode();
    child.Wait(0.8);
    EXPECT_TRUE(Item("Cat Picture").Object().IsActiveInScene());
}

TEST_F(GardenTest, ATapOffersToTurnAThing) {
    child.TheSchool().Obey({.which = "PUT " + std::string(garden) + "/*", .body = R"({"version": 8})"});
    // The rock is .62 away from the bench along z. It is clear of the bench as that stands now,
    // but in its way once the bench is turned by 90 degrees.
    Furnish(garden, {Thing("Garden Bench", {3, .01f, 0}), Thing("Hedge", {-3, .01f, 0}), Thing("Rock", {3, .01f, .62f})});
    Enter("garden");
    Build();
    child.Tap(child.PlaceOf("Hedge"));
    child.Wait(0.2);
    child.Press("Turn");
    child.Press("Accept");
    child.Wait(0.6);
    EXPECT_NEAR(Item("Hedge").Object().Euler().y, 90, 0.1) << "things on the grid turn by right angles";
    EXPECT_EQ(Told(garden, "move_items")["item_codes"].dump(), R"(["Hedge"])");
    // The bench has no room to stand across.
    child.Tap(child.PlaceOf("Garden Bench"));
    child.Wait(0.2);
    // It takes two presses to reach 90 degrees here, where the hedge needed one: the bench is not
    // bound to right angles.
    child.Press("Turn");
    child.Press("Turn");
    EXPECT_NEAR(Item("Garden Bench").Object().Euler().y, 90, 0.1);
    EXPECT_FALSE(Item("Garden Bench").CanPlace());
    // Leaving without accepting, while the bench does not fit, undoes the turn.
    child.Press("Walk");
    child.Wait(0.8);
    EXPECT_NEAR(Item("Garden Bench").Object().Euler().y, 0, 0.1);
    EXPECT_FALSE(Item("Garden Bench").IsPlacing);
    // The hedge's change is still the last one told. An undone turn is not sent, unlike a refused
    // drop, which is.
    EXPECT_EQ(Told(garden, "move_items")["item_codes"].dump(), R"(["Hedge"])");
}

TEST_F(GardenTest, ChangesArriveOneAfterAnotherAlsoAfterLeaving) {
    Enter("garden");
    Build();
    auto layout = GardenSnapshotTaker::GetGardenSnapshot();
    ASSERT_GE(layout.items.size(), 1u);
    auto& item = *GardenItemFactory::Items().front();
    // Five changes at 0.7 seconds each take about 3.5 seconds, so most are still waiting when the
    // garden is left.
    child.TheSchool().Obey({.which = "PUT " + std::string(garden) + "/*", .delay = 0.7});
    for (int i = 1; i <= 5; ++i) {
        item.Object().SetPosition({-2 + i * .1f, .01f, 2});
        Garden().spaceStorageService->MoveItems({item.Asset->name});
    }
    // The name is copied because the item goes with the scene, and only the name can find its
    // successor.
    std::string code = item.Asset->name;
    // Through the door at once, and back again: what was done is waited for.
    SpaceStorageService::SpaceToLoad() = "house";
    child.GoTo("garden");
    child.Wait(1);
    SpaceStorageService::SpaceToLoad() = "garden";
    child.GoTo("garden");
    // Long enough for the remaining changes to arrive and for the garden to be read after them.
    child.Wait(6);
    std::vector<int> versions;
    for (auto& entry : child.TheSchool().Log())
        if (entry.path == std::string(garden) + "/move_items") versions.push_back(Json::parse(entry.body)["last_version"]);
    // Each change carries the version that the answer to the one before it brought. An unbroken 1
    // to 5 therefore shows that none was sent before its forerunner was answered.
    EXPECT_EQ(versions, (std::vector<int>{1, 2, 3, 4, 5}));
    // The last of the five moves counts: -2 + 5 * .1 is -1.5.
    EXPECT_NEAR(Item(code).Object().Position().x, -1.5f, 1e-3);

    // What fails when nobody is there any more to be asked is tried again.
    child.TheSchool().ForgetOrders();
    // Two attempts fail with a 503, after which the order is used up and the school answers as
    // usual.
    child.TheSchool().Obey({.which = "PUT " + std::string(garden) + "/*", .times = 2, .status = 503, .delay = 0.5});
    Item(code).Object().SetPosition({-3, .01f, 2});
    Garden().spaceStorageService->MoveItems({code});
    child.GoTo("vovez");
    child.Wait(6);
    // Looks into what the school has stored for the learner, since a logged request does not show
    // that the change was kept.
    auto kept = child.TheSchool().Look<School::Homes>([](auto& homes) { return homes.Of(101).spaces.at(0).items; });
    auto thing = std::ranges::find_if(kept, [&](auto& one) { return one["code"] == code; });
    ASSERT_NE(thing, kept.end());
    EXPECT_NEAR((*thing)["pos"][0].get<float>(), -3, 1e-3);
}

TEST_F(GardenTest, ARefusedChangeDropsThoseBehindItAndOffersToReadAnew) {
    Enter("garden");
    Build();
    auto& item = *GardenItemFactory::Items().front();
    std::string code = item.Asset->name;
    Vec3 before = item.Object().Position();
    // Only the first change is refused, and only after 0.3 seconds, by which time the other two
    // are queued behind it. Unlike a 503, a 422 is not tried again.
    child.TheSchool().Obey({.which = "PUT " + std::string(garden) + "/*", .times = 1, .status = 422, .delay = 0.3});
    for (int i = 1; i <= 3; ++i) {
        item.Object().SetPosition({4, .01f, float(i)});
        Garden().spaceStorageService->MoveItems({code});
    }
    child.WaitToSee("Your garden has changed somewhere else. Let's load it again.");
    child.Press("Reload");
    child.Wait(2);
    // Reading anew brings back the place the school knows, so none of the three moves is left in
    // the scene.
    EXPECT_LT(glm::distance(Item(code).Object().Position(), before), 0.02f);
    Garden().spaceStorageService->MoveItems({code});
    child.Wait(0.5);
    EXPECT_EQ(Told(garden, "move_items")["last_version"], 1) << "two were never sent, and now it goes on";
}

TEST_F(GardenTest, BuildersSeeThePlaceFromFourSidesAndWalkersKeepTheirView) {
    Enter("garden");
    auto& controller = *Garden().gardenController;
    auto seen = [] { return GardenCameraRig::CurrentCamera()->Object().Name(); };
    EXPECT_TRUE(controller.IsFirstPerson());
    Build();
    EXPECT_EQ(seen(), "FrontView");
    EXPECT_FALSE(controller.IsFirstPerson()) << "the avatar is seen meanwhile";
    for (auto* next : {"RightView", "BehindView", "LeftView"}) {
        Rig().Next();
        child.Wait(0.8);
        EXPECT_EQ(seen(), next);
        // The house is taken away only for the view from behind.
        EXPECT_EQ(World::Now().Find("House") != nullptr, std::string(next) != "BehindView");
    }
    // From the left view one step back leads to the view from behind, the reverse of the order
    // above.
    Rig().Previous();
    child.Wait(0.8);
    EXPECT_EQ(seen(), "BehindView");
    // In haste: whoever taps while the cover is there taps the cover.
    child.TheHands().Tap(1, child.PlaceOf("Walk"));
    child.TheHands().Tap(1, child.PlaceOf("Next"));
    child.Wait(1);
    EXPECT_EQ(seen(), "Camera");
    EXPECT_FALSE(Rig().IsInBuildMode());
    EXPECT_TRUE(controller.IsFirstPerson());
    EXPECT_TRUE(World::Now().Find("House"));
    // The other view is remembered, and building changes nothing about it.
    child.Press("View");
    // 1 stands for the view from behind, and pressing the button stores it at once.
    EXPECT_EQ(Preferences::Now().GetInt(GardenSingleton::GARDEN_PERSPECTIVE_KEY), 1);
    Build();
    Rig().SwitchToMoveMode();
    child.Wait(0.8);
    EXPECT_FALSE(controller.IsFirstPerson());
    // A reward opens the building at once; the stored view counts from its end.
    Preferences::Now().SetText("LearnerRewardCode", "Sunflower");
    Enter("garden");
    EXPECT_TRUE(Rig().IsInBuildMode());
    // Entering uses the reward up, so it does not open the building a second time.
    EXPECT_FALSE(Preferences::Now().Has("LearnerRewardCode"));
    Rig().SwitchToMoveMode();
    child.Wait(0.8);
    // `controller` belonged to the garden that was there before this entry, so the new one is
    // asked.
    EXPECT_FALSE(Garden().gardenController->IsFirstPerson());
    EXPECT_EQ(Preferences::Now().GetInt(GardenSingleton::GARDEN_PERSPECTIVE_KEY), 1);
}

TEST_F(GardenTest, OneWalksWhereOneLooks) {
    Furnish(garden, {});
    Enter("garden");
    auto& eyes = *World::Now().Find("Eyes");
    // Holds all the keys together for a second and returns how far the eyes have moved in the
    // world. The wait after letting go keeps one walk from running into the next.
    auto walk = [&](std::vector<const char*> keys) {
        Vec3 from = eyes.Position();
        for (auto* key : keys) child.TheHands().HoldKey(key);
        child.Wait(1);
        for (auto* key : keys) child.TheHands().LetKeyGo(key);
        child.Wait(0.1);
        return eyes.Position() - from;
    };
    auto& camera = Garden().gardenCamera->Object();
    camera.SetEuler({0, 0, 0});
    Vec3 way = walk({"w"});
    EXPECT_NEAR(way.z, 1.4, 0.1);
    EXPECT_NEAR(way.x, 0, 0.01);
    camera.SetEuler({40, 90, 0});
    // Looking 40 degrees down leaves only the level part of the step: 1.4 * cos 40° is about 1.07.
    // The turn of 90 degrees makes forwards the x direction.
    EXPECT_NEAR(walk({"Up"}).x, 1.07, 0.1) << "more slowly with the eyes on the ground";
    camera.SetEuler({0, 0, 0});
    // Both keys add up, so the way is 2 * 1.4 to the left.
    EXPECT_NEAR(walk({"a", "Left"}).x, -2.8, 0.3) << "two keys for one way";
    // With the pad, seen from behind.
    child.Press("View");
    child.Wait(0.5);
    auto& avatar = *World::Now().Find<ThirdPersonPlayerController>();
    Vec3 from = avatar.Object().Position();
    child.TheHands().Hold(1, child.PlaceOf("Forwards"));
    child.Wait(1);
    EXPECT_TRUE(avatar.IsMoving);
    EXPECT_GT(glm::distance(avatar.Object().Position(), from), 1);
    EXPECT_NEAR(std::remainder(avatar.AvatarTf()->LocalEuler().y, 360), 0, 1);
    // The finger slides across the pad without being lifted, and the avatar has to turn from
    // straight ahead to 90 degrees.
    child.TheHands().Pull(1, child.PlaceOf("ToTheRight"));
    child.Wait(0.6);
    EXPECT_NEAR(avatar.AvatarTf()->LocalEuler().y, 90, 1);
    // The pad goes while the finger is still on it.
    Build();
    Rig().SwitchToMoveMode();
    child.Wait(0.8);
    // The finger is lifted only after the pad has gone and come back, so the pad itself may never
    // have seen it leave.
    child.TheHands().LetGo(1);
    from = avatar.Object().Position();
    child.TheHands().Tap(1, PixelOf(from + Vec3(1, 0, 3)));
    child.Wait(0.5);
    // A leftover push from the pad would carry the avatar about .7 in this half second, far beyond
    // the limit.
    EXPECT_LT(glm::distance(avatar.Object().Position(), from), 0.1f);
}

TEST_F(GardenTest, FromBehindOneSeesTheWholeAvatar) {
    // Stored before entering, so the space opens with the view from behind already.
    Preferences::Now().SetInt(GardenSingleton::GARDEN_PERSPECTIVE_KEY, 1);
    for (auto* space : {"garden", "house"}) {
        Enter(space);
        Vec2 feet = PixelOf(World::Now().Find<ThirdPersonPlayerController>()->Object().Position());
        EXPECT_GT(feet.y, 0) << space;
        // The screen is 720 high, so the feet must lie within its upper and lower edges.
        EXPECT_LT(feet.y, 720) << space;
        child.Press("View");
        EXPECT_NEAR(std::remainder(Garden().gardenCamera->Object().Euler().x, 360), 0, 0.1) << "and looks ahead again";
        // The second press restores the view from behind and stores it, which the next space
        // relies on when it opens.
        child.Press("View");
    }
}

TEST_F(GardenTest, AWheelchairRollsAndNobodyNeedsAnAvatar) {
    // The model is changed before entering, because the avatar is dressed while the scene is set
    // up.
    auto& model = *Common::User::Current()->AvatarModel;
    (*model.features)["Wheelchair"] = {"wheelchair1", {"4AA8FF", "3B2F57"}};
    Enter("garden");
    EXPECT_NEAR(Garden().gardenCamera->Object().Position().y, 0.99, 0.02) << "the eyes of somebody who sits";
    child.Press("View");
    child.TheHands().HoldKey("w");
    child.Wait(1);
    auto wheels = World::Now().Find<Kelvex::Avatar3D::Wheelchair>();
    ASSERT_TRUE(wheels);
    EXPECT_GT(wheels->WheelSpinSpeed, 0);
    child.TakePicture("build/pictures/garden-wheelchair.png");
    child.TheHands().LetKeyGo("w");
    child.Wait(0.2);
    // Exactly zero, not merely slow: the wheels must stand still once the key is up.
    EXPECT_EQ(wheels->WheelSpinSpeed, 0);

    // Without features there is no avatar. The scene is entered by hand here because `Enter`
    // insists that the view from behind is available.
    model.features.reset();
    child.GoTo("garden");
    child.Wait(3);
    EXPECT_FALSE(World::Now().Find("View")) << "there is nothing to be seen from behind";
    // Building normally shows the avatar, so going there and back must not bring the button with
    // it.
    Build();
    Rig().SwitchToMoveMode();
    child.Wait(0.8);
    EXPECT_FALSE(World::Now().Find("View"));
    EXPECT_TRUE(Garden().gardenController->IsFirstPerson());
    Vec3 before = World::Now().Find("Eyes")->Position();
    child.TheHands().HoldKey("w");
    child.Wait(0.5);
    EXPECT_GT(glm::distance(World::Now().Find("Eyes")->Position(), before), 0.5f);
}

TEST_F(GardenTest, EveryThingCanBePutDown) {
    for (std::string space : {"garden", "house"}) {
        Furnish(space == "garden" ? garden : house, {});
        Enter(space);
        Build();
        Vec3 floor = space == "garden" ? Vec3(3, 0, 0) : Vec3(-1.7f, 0, .4f), wall(-3, 1.4f, .4f);
        auto mug = Garden().itemsCollection->GetItem("Mug");
        for (auto& asset : Garden().itemsCollection->items) {
            // The order of the categories matters: those before `house_furniture` belong to the
            // garden, the rest to the house. Wallpaper is skipped, as it is not set down like a
            // thing.
            if (asset->IsWallpaper() || (int(asset->category) < int(Category::house_furniture)) != (space == "garden")) continue;
            auto& item = GardenItemFactory::CreateItem(asset);
            item.SwitchToPlacingMode();
            auto place = item.FindPlace(PixelOf(asset->canPlaceOnWall ? wall : floor));
            // Both steps must succeed: the pixel must lead to a place, and the thing must accept
            // it.
            ASSERT_TRUE(place && item.MoveTo(*place)) << asset->name;
            EXPECT_TRUE(item.CanPlace()) << asset->name;
            item.SwitchToSceneItemMode();
            if (asset->isSurface) {
                auto box = item.Object().Find<Collider>()->WorldBounds();
                auto& small = GardenItemFactory::CreateItem(mug);
                // Looks straight down from 5 above the middle of the thing, meeting only layers
                // the mug may stand on and leaving out the mug itself, which would otherwise be in
                // the way.
                auto top = Solid::Ray(box.centre + Vec3(0, 5, 0), {0, -1, 0}, 9, {.layers = small.Mask(), .except = &small.Object()});
                EXPECT_TRUE(top && small.MoveTo(*top) && small.CanPlace()) << "nothing can stand on " << asset->name;
                // The ray must meet the thing itself; reaching the floor would mean that its
                // surface cannot be hit.
                EXPECT_TRUE(top && &top->Object() == &item.Object()) << asset->name;
            }
            // Cleared each time, so that the next thing finds the same spot free.
            GardenItemFactory::DestroyAllItems();
            child.Wait(0.05);
        }
    }
}

/// Three fingers do whatever they like, while the school takes its time.
TEST_F(GardenTest, NoHasteConfusesThings) {
    for (int seed = 1; seed <= 4; ++seed) {
        // A fixed seed gives the same run each time. The numbers are cut down by remainder rather
        // than by a standard distribution, whose results may differ between libraries.
        std::mt19937 chance{unsigned(seed)};
        auto upTo = [&](int n) { return int(chance() % unsigned(n)); };
        // Even seeds play in the garden, odd ones in the house.
        bool outside = seed % 2 == 0;
        child.TheSchool().ForgetOrders();
        child.TheSchool().Obey({.which = "PUT " + std::string(outside ? garden : house) + "/*", .delay = 0.2});
        // Each time in somebody else's place.
        child.TheSchool().Look<School::Homes>([&](auto& homes) {
            // Seeds 1 to 4 borrow the homes of 103 to 106. What is owned is copied along with what
            // stands there, so that inventory and spaces fit together.
            auto other = homes.Of(102 + seed);
            auto& own = homes.Of(101);
            own.owned = other.owned;
            for (std::size_t i = 0; i < 2; ++i) own.spaces[i].items = other.spaces[i].items;
            return 0;
        });
        Enter(outside ? "garden" : "house");
        Build();
        auto& hands = child.TheHands();
        std::set<int> held;
        // Not where one leaves, buys or unwraps something.
        auto anywhere = [&] { return child.PlaceAt({float(20 + upTo(1000)), float(110 + upTo(590))}); };
        for (int step = 0; step < 150; ++step) {
            int finger = 1 + upTo(3);
            if (!held.contains(finger)) {
                auto& items = GardenItemFactory::Items();
                auto item = items.empty() ? nullptr : items[std::size_t(upTo(int(items.size())))];
                // Two times in three the finger aims at a thing, if there is one; otherwise it
                // lands anywhere. Slots can be empty, so the item is checked first.
                hands.Hold(finger, item && upTo(3) ? PixelOf(item->Object().Position() + Vec3(0, .1f, 0)) : anywhere());
                held.insert(finger);
            } else if (upTo(3)) {
                hands.Pull(finger, anywhere(), 0.1);
            } else {
                hands.LetGo(finger);
                held.erase(finger);
            }
            // Over 150 steps this makes about 6 changes of view, 4 departures and 15 returns to
            // building, so play resumes soon after each departure.
            if (upTo(25) == 0) Rig().Next();
            if (upTo(40) == 0) Rig().SwitchToMoveMode();
            if (upTo(10) == 0) Rig().SwitchToBuildMode();
        }
        // Fingers go first, then building ends, so that nothing is left half placed. The wait lets
        // the slow school work through the changes still queued.
        for (int finger : held) hands.LetGo(finger);
        Rig().SwitchToMoveMode();
        child.Wait(3);
        std::map<std::string, int> stand;
        std::function<void(const Json&)> count = [&](const Json& items) {
            for (auto& item : items) {
                ++stand[item["code"]];
                // A thing that bears nothing may have null here instead of an empty list.
                if (item["children"].is_array()) count(item["children"]);
            }
        };
        count(child.TheSchool().Look<School::Homes>([&](auto& homes) { return homes.Of(101).spaces.at(outside ? 0 : 1).items; }));
        std::map<std::string, int> seen;
        for (auto& item : GardenItemFactory::Items())
            if (item) {
                ++seen[item->Asset->name];
                EXPECT_FALSE(item->IsPlacing || item->Dragging) << item->Asset->name << " with seed " << seed;
            }
        // Compares how many there are of each name, bearers and borne alike, so a thing lost or
        // doubled on either side shows up. Places are not compared.
        EXPECT_EQ(seen, stand) << "the school knows something else with seed " << seed;
    }
}

TEST_F(GardenTest, WhatPupilsBeginWithHasRoom) {
    for (int person : {101, 102, 103, 104, 105, 106, 107}) {
        auto spaces = child.TheSchool().Look<School::Homes>([&](auto& homes) { return homes.Of(person).spaces; });
        for (auto& space : spaces) {
            // Every pupil's things are shown in the signed-in learner's own garden or house, so no
            // other sign-in is needed.
            Furnish(std::string(space.type) == "garden" ? garden : house, space.items);
            Enter(space.type);
            for (auto& item : GardenItemFactory::Items())
                EXPECT_TRUE(item->Asset->canPlaceOnWall || item->CanPlace()) << item->Asset->name << " in the " << space.type << " of " << person;
            child.TheSchool().ForgetOrders();
        }
    }
}

TEST_F(GardenTest, TheDoorOpensForWhoStandsBeforeIt) {
    Furnish(garden, {});
    Enter("garden");
    auto door = World::Now().Find<GardenDoorController>();
    auto& eyes = *World::Now().Find("Eyes");
    EXPECT_FALSE(door->PlayerIsWithinRange());
    PointerEvent tap;
    // The handler is called directly, so only the door's own conditions decide and not whether a
    // finger could reach it.
    door->OnPointerClick(tap);
    EXPECT_EQ(SpaceStorageService::SpaceToLoad(), "garden");
    eyes.SetPosition(door->Object().Position() + Vec3(0, 0, -1.5f));
    EXPECT_TRUE(door->PlayerIsWithinRange());
    // Nobody goes through it while building.
    Rig().SwitchToBuildMode({}, true);
    door->OnPointerClick(tap);
    EXPECT_EQ(SpaceStorageService::SpaceToLoad(), "garden");
    Rig().SwitchToMoveMode(true);
    child.Wait(0.5);
    // Set before the door once more, so that the distance cannot be what stops the click.
    eyes.SetPosition(door->Object().Position() + Vec3(0, 0, -1.5f));
    door->OnPointerClick(tap);
    // A second click before the scene has changed must be ignored; if it counted, the space to
    // load would go from "house" back to "garden".
    door->OnPointerClick(tap);
    EXPECT_EQ(SpaceStorageService::SpaceToLoad(), "house") << "and not back again";
    child.Wait(5);
    EXPECT_TRUE(World::Now().Find("HousePlace"));
    EXPECT_FALSE(World::Now().Find("GardenPlace"));
}

}

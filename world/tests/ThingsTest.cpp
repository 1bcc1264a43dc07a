/*
 * Checks the catalogue itself, not the play with it. The first test creates the things one after
 * another in a loaded garden and holds their measured shape and collider against the rules for
 * placing them. The second opens a scene that shows the things on a sheet and counts their
 * triangles. New content that breaks a rule fails here under its own name.
 */
#include <gtest/gtest.h>

#include "core/collections/EnumUtil.h"
#include "engine/content/Library.h"
#include "engine/drawing/Renderer.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "tools/look/Child.h"
#include "world/garden/GardenSceneItem.h"
#include "world/garden/GardenSingleton.h"

using namespace Engine;
using namespace Kelvex::Games::Garden;
namespace EnumUtil = Kelvex::GamesFramework::Utils::EnumUtil;

namespace {

/// How far something reaches from its origin.
struct Reach {
    // Starts inside out, so that the first box replaces both corners. An object without any mesh
    // keeps these values and has a negative width.
    Vec3 low{1e9f}, high{-1e9f};
    explicit Reach(SceneObject& object) {
        for (auto& shape : object.FindAllBelow<MeshRenderer>()) {
            auto box = shape->WorldBounds();
            // Bounds are in world space, so the position is taken off: a box of height 1 centred
            // at y 40.5 on an object at y 40 reaches from 0 to 1.
            low = glm::min(low, box.centre - box.size / 2.0f - object.Position());
            high = glm::max(high, box.centre + box.size / 2.0f - object.Position());
        }
    }
};

}

// What designers add keeps the rules by which things are put down; otherwise it could be bought and never be placed.
TEST(ThingsTest, EveryThingCanStandWhereItBelongs) {
    Child child;
    child.Open();
    child.SignIn("sa12", "apple");
    child.WaitToSee("Yes please!");
    child.GoTo("garden");
    child.Wait(5);
    auto garden = GardenSingleton::Instance();
    ASSERT_TRUE(garden);
    auto& things = garden->itemsCollection->items;
    auto givenOut = std::dynamic_pointer_cast<const ItemsCollection>(Library::Now().Find("world-items/Given Out", typeid(ItemsCollection)));
    ASSERT_TRUE(givenOut);
    // Also keeps the loop below from passing merely because the collection came up empty.
    EXPECT_GE(things.size(), 163u);
    for (auto& thing : things) {
        if (thing->excludedFromBuild) continue;
        SCOPED_TRACE(thing->name);
        EXPECT_TRUE(givenOut->GetItem(thing->name)) << "add it to the list in content/world-items/Catalogue.yaml";
        EXPECT_TRUE(thing->icon);
        EXPECT_EQ(thing->IsWallpaper(), thing->category == Category::house_walls);
        if (thing->IsWallpaper()) continue;
        auto& item = GardenItemFactory::CreateItem(thing, {0, 40, 0});
        Reach reach(item.Object());
        // Wall things that are grounded do not count as hanging, so they still have to pass the
        // check of their foot.
        bool flat = thing->IsFlat(), hangs = thing->canPlaceOnWall && !thing->groundedWallItem;
        auto collider = item.Object().Find<Collider>();
        ASSERT_TRUE(collider);
        auto solid = collider->WorldBounds();
        // Compares areas seen from above: a model 1 wide and 2 deep needs a collider covering more
        // than 0.09 * 2 = 0.18.
        EXPECT_GT(solid.size.x * solid.size.z, 0.3f * 0.3f * (reach.high.x - reach.low.x) * (reach.high.z - reach.low.z))
            << "others would stand inside it";
        // Bushes and rocks are sunk into the lawn.
        bool house = EnumUtil::NameOf(thing->category).starts_with("house");
        if (!hangs) {
            EXPECT_GT(reach.low.y, house ? -0.01f : -0.26f) << "it does not stand on its foot";
        }
        if (flat) {
            EXPECT_LE(reach.high.y, 0.021f) << "nothing could stand on it";
            // Name and layer have to match as well as the height, so that a flat thing is treated
            // as ground on which others can be put.
            EXPECT_EQ(item.Object().Name(), "Ground");
            EXPECT_EQ(item.Object().Layer(), Layers::Find("Ground"));
        }
        if (thing->snapToGrid) {
            // Snapped things stand on whole units, so two neighbours that each reach 0.5 towards
            // the other would meet in the middle.
            EXPECT_LT(glm::max(-reach.low.x, reach.high.x), 0.5f) << "neighbours would touch";
            EXPECT_LT(glm::max(-reach.low.z, reach.high.z), 0.5f);
            EXPECT_FALSE(thing->canPlaceOnSurface);
        }
        if (thing->canPlaceOnWall) {
            EXPECT_EQ(thing->wallRotation, WallRotation::back);
            // The wall lies behind the thing in its own positive z direction, so hardly anything
            // may reach past the origin there.
            EXPECT_LE(reach.high.z, 0.005f) << "it would stick in the wall";
        }
        Destroy(item.Object());
    }
}
// A child may put 150 things into the garden, on a cheap phone.
TEST(ThingsTest, AreLightEnoughForFullGardens) {
    Child child;
    child.Open();
    child.GoTo("garden-things");
    child.Wait(0.5);
    auto sheet = World::Now().Find("Sheet");
    // Stops the test if the sheet is too empty to tell anything, and keeps the division at the end
    // from dividing by zero.
    ASSERT_GT(sheet->ChildCount(), 140);
    std::size_t all = 0;
    for (int i = 0; i < sheet->ChildCount(); ++i) {
        std::size_t own = 0;
        // As one sees them while building.
        for (auto& shape : sheet->Child(i).FindAllBelow<MeshRenderer>())
            if (auto* mesh = shape->DrawnMesh()) own += mesh->AtDetail(45).Data().triangles.size() / 3;
        // A single thing may be much heavier than the average allowed below, as long as lighter
        // ones make up for it. At 540 on average, 150 things come to 81000 triangles.
        EXPECT_LT(own, 2400u) << sheet->Child(i).Name();
        all += own;
    }
    EXPECT_LT(all / std::size_t(sheet->ChildCount()), 540u);
}

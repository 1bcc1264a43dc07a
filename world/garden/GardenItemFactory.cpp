/*
 * Makes the things that stand in the garden and lists them for the whole process. A code is looked
 * up in the collection, its look is copied or an empty object made, and layer, collider, grip and
 * place are set before the GardenSceneItem is added and listed. The joined mesh is kept for each
 * catalogue entry, so later copies need not join their parts again.
 */
#include "engine/base/ProcessWide.h"
#include "world/garden/GardenSceneItem.h"
#include "world/garden/GardenSingleton.h"

namespace Kelvex::Games::Garden {

namespace {

ProcessWide<std::vector<Ref<GardenSceneItem>>> items;

/// All that a thing shows as one mesh, in its own space. Its colliders are made of a convex piece for each part of it.
AssetRef<Mesh> OutsideOf(const SceneObject& thing) {
    MeshData all;
    for (auto& renderer : thing.FindAllBelow<MeshRenderer>(Also::Inactive)) {
        auto* mesh = renderer->DrawnMesh();
        if (!mesh) continue;
        // Leads from the renderer's space through the world into that of the thing, so the mesh
        // does not depend on where this copy stands and can serve others.
        Mat4 toThing = glm::inverse(thing.WorldMatrix()) * renderer->Object().WorldMatrix();
        auto first = std::uint32_t(all.vertices.size());
        for (auto corner : mesh->AtDetail(40).Data().vertices) {
            corner.position = Vec3(toThing * Vec4(corner.position, 1));
            all.vertices.push_back(corner);
        }
        // Each mesh counts its corners from 0: after a part with 24 corners, index 2 of the next
        // becomes 26.
        for (auto index : mesh->AtDetail(40).Data().triangles) all.triangles.push_back(first + index);
    }
    return all.vertices.empty() ? nullptr : std::make_shared<Mesh>(std::move(all));
}

/// Worked out once for each thing of the catalogue.
struct Outside {
    std::weak_ptr<const InventoryItemAsset> asset;
    AssetRef<Mesh> mesh;
};
ProcessWide<std::map<const InventoryItemAsset*, Outside>> outsides;

AssetRef<Mesh> KnownOutsideOf(const AssetRef<InventoryItemAsset>& asset, const SceneObject& thing) {
    auto& known = (*outsides)[asset.get()];
    // The key is a bare address, which a new asset may get once an old one is freed. The weak
    // pointer then locks to null, differs from the asset, and the mesh is made anew.
    if (known.asset.lock() != asset) known = {asset, OutsideOf(thing)};
    return known.mesh;
}

/// Fingers are thicker than flowers: what is thin is taken by a box round it, which touches nothing else.
void AddGrip(SceneObject& thing, const Bounds& box) {
    constexpr float least = 0.36f;
    if (std::min(box.size.x, box.size.z) >= least) return;
    auto& grip = SceneObject::Create("Grip", &thing);
    grip.SetLayer(Layers::Unprobed);
    auto& around = grip.Add<BoxCollider>();
    around.SetCentre(box.centre);
    // Only sides below the least grow: 0.1 by 1.2 by 0.1 becomes 0.36 by 1.2 by 0.36. Height alone
    // never calls for a grip.
    around.SetSize(glm::max(box.size, Vec3(least)));
    around.SetTrigger(true);
}

int LayerOf(const InventoryItemAsset& asset) {
    // A layer named by the asset goes first; if Find gives a negative number, category and surface
    // decide.
    if (int layer = Layers::Find(asset.overrideLayerName); layer >= 0) return layer;
    if (asset.category == Category::garden_floor) return Layers::Use("GroundItem");
    return Layers::Use(asset.isSurface ? GardenSceneItem::ITEM_LAYER_NAME : "Item");
}

}

std::vector<Ref<GardenSceneItem>>& GardenItemFactory::Items() { return *items; }

Ref<GardenSceneItem> GardenItemFactory::CreateItem(const std::string& code, const std::vector<float>& pos) {
    // Position first, then the three Euler angles; entries after the sixth are ignored.
    if (pos.size() < 6) return nullptr;
    return CreateItem(code, {pos[0], pos[1], pos[2]}, {pos[3], pos[4], pos[5]});
}

Ref<GardenSceneItem> GardenItemFactory::CreateItem(const std::string& code, Vec3 position, Vec3 euler) {
    auto asset = GardenSingleton::Instance()->itemsCollection->GetItem(code);
    if (!asset) return nullptr;
    return CreateItem(asset, position, euler);
}

GardenSceneItem& GardenItemFactory::CreateItem(const AssetRef<InventoryItemAsset>& asset, Vec3 position, Vec3 euler) {
    auto& object = asset->look ? Copy(*asset->look) : SceneObject::Create("Null Item of Asset: " + asset->name);
    int layer = LayerOf(*asset);
    object.SetLayerOfTree(layer);
    // What others may stand on like on the floor is called as the floor is.
    if (asset->look) object.SetName(layer == Layers::Find(GardenSceneItem::GROUND_LAYER_NAME) ? "Ground" : asset->name);
    auto outside = KnownOutsideOf(asset, object);
    // Looked up before AddGrip, so that the trigger box cannot be taken for the item's own
    // collider.
    auto collider = object.Find<Collider>();
    if (!collider && outside) {
        auto& made = object.Add<MeshCollider>();
        made.SetMesh(outside);
        collider = made;
    }
    if (outside) AddGrip(object, outside->Box());
    object.SetPosition(position);
    object.SetEuler(euler);
    auto& item = object.Add<GardenSceneItem>();
    item.Asset = asset;
    item.col = collider;
    if (outside) item._box = outside->Box();
    items->push_back(item);
    return item;
}

void GardenItemFactory::DestroyAllItems() {
    for (auto& item : *items)
        if (item) Destroy(item->Object());
    items->clear();
}

}

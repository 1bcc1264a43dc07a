#include "world/garden/GardenSceneItem.h"

#include "engine/camera/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "world/inventory/InventoryManager.h"
#include "world/garden/SpaceStorageService.h"

namespace Kelvex::Games::Garden {

GardenSceneItem& GardenSceneItem::Create(const AssetRef<InventoryItemAsset>& asset, Vec3 position, Vec3 euler) {
    auto& object = SceneObject::Create(asset->name);
    Copy(*asset->look, &object);
    std::optional<Bounds> box;
    for (auto& renderer : object.FindAllBelow<Renderer>()) {
        auto part = renderer->WorldBounds();
        box = box ? box->With(part) : part;
    }
    auto& item = object.Add<GardenSceneItem>();
    item.Asset = asset;
    auto& collider = object.Add<BoxCollider>();
    if (box) {
        collider.SetCentre(box->centre);
        // Leaves and roofs may touch a little.
        collider.SetSize(box->size * Vec3(.85f, 1, .85f));
    }
    item._collider = collider;
    object.SetPosition(position);
    object.SetEuler(euler);
    return item;
}

bool GardenSceneItem::MoveTo(Vec2 pixel) {
    auto camera = Camera::Main();
    if (!camera) return false;
    auto ray = camera->RayThrough(pixel);
    auto hit = Solid::Ray(ray.from, ray.along, 60, {.layers = 1u << Layers::Use("Ground")});
    if (hit) Object().SetPosition(hit->point + Vec3(0, .01f, 0));
    return hit.has_value();
}

bool GardenSceneItem::HasNoCollisions() const {
    std::array<Hit, 32> found;
    for (int i = 0, n = _collider->FindTouching(found, {.except = &Object()}); i < n; ++i) {
        auto& other = found[std::size_t(i)].Object();
        auto item = other.Find<GardenSceneItem>();
        if (other.Name() != "Ground" && !(item && (item->Asset->IsFlat() || Asset->IsFlat()))) return false;
    }
    return true;
}

void GardenSceneItem::GoBack() {
    Object().SetPosition(Settled->position);
    Object().SetEuler(Settled->euler);
}

void GardenSceneItem::OnPointerBeginDrag(PointerEvent& event) {
    if (event.CanPress() && !_pointer && Settled) _pointer = event.pointer;
}

void GardenSceneItem::OnPointerDrag(PointerEvent& event) {
    if (_pointer == event.pointer) MoveTo(event.position);
}

void GardenSceneItem::OnPointerEndDrag(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    _pointer.reset();
    auto storage = World::Now().Find<SpaceStorageService>();
    if (!Ui::ElementsAt(event.position).empty()) {
        Settled.reset();
        Destroy(Object());
        World::Now().Find<InventoryManager>()->AddItem(Asset);
        storage->RemoveItems({Asset->name});
    } else if (MoveTo(event.position) && HasNoCollisions()) {
        Settle();
        storage->MoveItems({Asset->name});
    } else {
        GoBack();
    }
}

void GardenSceneItem::OnPointerClick(PointerEvent& event) {
    if (!event.CanPress() || _pointer || !Settled) return;
    // On to the next way round that has room.
    for (int turns = 0; turns < 8; ++turns) {
        Object().Turn({0, 45, 0});
        if (!HasNoCollisions()) continue;
        Settle();
        World::Now().Find<SpaceStorageService>()->MoveItems({Asset->name});
        return;
    }
    GoBack();
}

REGISTER_TYPE(GardenSceneItem)

}

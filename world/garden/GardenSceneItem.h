#pragma once
#include "engine/input/PointerHooks.h"
#include "engine/physics/SolidColliders.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

/// A thing in the garden: a finger moves it, a tap turns it, and dropped on the inventory it is put away.
class GardenSceneItem : public Component,
                        public IPointerBeginDrag,
                        public IPointerDrag,
                        public IPointerEndDrag,
                        public IPointerClick {
public:
    static GardenSceneItem& Create(const AssetRef<InventoryItemAsset>& asset, Vec3 position = {}, Vec3 euler = {});

    AssetRef<InventoryItemAsset> Asset;
    /// Where it was last put down; layouts know nothing else of it. None for one that still hangs on its first finger.
    struct Pose {
        Vec3 position, euler;
    };
    std::optional<Pose> Settled;

    /// Takes it to the lawn under that pixel; false where there is none.
    bool MoveTo(Vec2 pixel);
    bool HasNoCollisions() const;
    void Settle() { Settled = Pose{Object().Position(), Object().Euler()}; }

    void OnPointerBeginDrag(PointerEvent& event) override;
    void OnPointerDrag(PointerEvent& event) override;
    void OnPointerEndDrag(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void GoBack();
    Ref<BoxCollider> _collider;
    /// The pointer that drags it.
    std::optional<int> _pointer;
    DESCRIBE(GardenSceneItem, (Component))
};

}

#pragma once
#include "engine/animation/Animate.h"
#include "engine/drawing/DrawGroup.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/SolidColliders.h"
#include "engine/ui/Image.h"
#include "online/records/WorldRecords.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

class GardenSceneItem;

/// Makes the things that stand in house and garden.
namespace GardenItemFactory {

/// All that were made since the last `DestroyAllItems`; some may be gone.
std::vector<Ref<GardenSceneItem>>& Items();
/// By their code, with position and angles in six numbers; none for an unknown code or fewer numbers.
Ref<GardenSceneItem> CreateItem(const std::string& code, const std::vector<float>& pos);
Ref<GardenSceneItem> CreateItem(const std::string& code, Vec3 position, Vec3 euler);
GardenSceneItem& CreateItem(const AssetRef<InventoryItemAsset>& asset, Vec3 position = {}, Vec3 euler = {});
void DestroyAllItems();

}

/// A thing in house or garden. While the learner builds, a finger moves it, a tap offers to turn it, and dropped on the
/// inventory it is put away, each time with all that stands on it.
///
///     auto& item = GardenItemFactory::CreateItem(asset);      // as it is pulled out of the inventory
///     item.SwitchToPlacingMode();
///     if (auto place = item.FindPlace(pixel); place && item.MoveTo(*place) && item.CanPlace()) {
///         item.PutDownOn(*place);
///         item.SwitchToSceneItemMode();
///         item.PlayDropReaction();
///     }
class GardenSceneItem : public Component,
                        public IPointerBeginDrag,
                        public IPointerDrag,
                        public IPointerEndDrag,
                        public IPointerClick {
public:
    using Item = Ref<GardenSceneItem>;
    static constexpr float MAX_PLACEMENT_DISTANCE = 30, SMALL_HEIGHT_OFFSET = 0.01f, FLOOR_HEIGHT_VALUE = 0,
                           DEFAULT_EFFECT_SCALE = 0.3f, SIZE_TO_EFFECT_SCALE_RATIO = 1.3f, SCALE_FACTOR = 1.1f,
                           SQUISH_DURATION = 0.15f, RECOVER_DURATION = 0.3f;
    /// What is being placed is drawn after all else.
    static constexpr int PlacingRenderQueue = 3003;
    static constexpr const char *ITEM_LAYER_NAME = "SurfaceItem", *GROUND_LAYER_NAME = "Ground",
                                *WALL_LAYER_NAME = "Wall", *WALL_TAG = "Wall", *LOW_WALL_TAG = "Low Wall Colliders";

    AssetRef<InventoryItemAsset> Asset;
    /// It hangs on a finger, or is being turned: it shows whether it may stay.
    bool IsPlacing = false;
    bool Dragging = false;
    /// On its way into the inventory: layouts know nothing of it any more.
    bool IsGettingDestroyed = false;

    /// What it stands on, and what stands on it.
    Item Parent;
    std::vector<Item> Children;
    /// The log tells of those that are gone.
    std::vector<Item> LiveChildren() const;
    /// First its own children, then theirs; the second with itself at the end.
    std::vector<Item> AllChildren() const;
    std::vector<Item> ItemWithAllChildren() const;
    /// From the lowest one up to its own parent.
    std::vector<Item> AllParents() const;
    std::vector<std::string> CodesWithAllChildren() const;
    /// Stands on this one from now on, where it is.
    void AddChild(GardenSceneItem& child);
    void UnParent();

    void SwitchToPlacingMode();
    void SwitchToSceneItemMode();
    bool CanPlace() const { return HasNoCollisions(); }
    /// Whether it touches nothing, here and now, that keeps it from staying.
    bool HasNoCollisions() const;
    // How it looks meanwhile
    /// On all that is seen of it, in a copy of its own for each slot where the thing asks for that, else in a single one.
    void SetWireframeMaterials(const AssetRef<Material>& material);
    void ChangeAllRendererMaterials(const AssetRef<Material>& material, int renderQueue);
    void ApplyPlacingWireframeMaterial(const AssetRef<Material>& material);
    void RestoreRendererMaterials();
    /// All that is seen of it, and of what stands on it; fingers find it all the same.
    void ToggleChildMeshRenderers(bool enabled);

    void PlayDropReaction();
    /// At once; the thing has its own size again.
    void EndDropReaction();

    /// What it may be put on: the layers, and what lies under a pixel.
    LayerMask Mask() const { return MaskFor(*Asset); }
    static LayerMask MaskFor(const InventoryItemAsset& asset);
    std::optional<Hit> FindPlace(Vec2 pixel) const { return FindPlace(*Asset, pixel, &Object()); }
    static std::optional<Hit> FindPlace(const InventoryItemAsset& asset, Vec2 pixel, const SceneObject* except = nullptr);
    /// False where a thing for walls can't hang.
    bool MoveTo(const Hit& place);
    /// It belongs to what it was put on.
    void PutDownOn(const Hit& place);

    Vec3 AdjustedWallPosition(const Hit& hit);
    Quat AdjustedWallRotation(WallRotation rotation, const Hit& hit) const;
    /// The way out of the wall, for something that hangs there.
    Vec3 ReturnWallRotationVector(WallRotation rotation) const;
    float ReturnUniqueWallOffset(WallRotation rotation);
    Ref<SceneObject> ReturnParentWall() const;

    /// While it hangs on a finger: as it stood before. None for one that has not stood yet.
    std::optional<LayoutItem> BeforeDrag() const { return _beforeDrag; }
    /// Pulled out of the inventory, and never put down yet.
    bool IsNew() const { return _isNew && IsPlacing; }

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void OnPointerBeginDrag(PointerEvent& event) override;
    void OnPointerDrag(PointerEvent& event) override;
    void OnPointerEndDrag(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    friend GardenSceneItem& GardenItemFactory::CreateItem(const AssetRef<InventoryItemAsset>&, Vec3, Vec3);
    struct Dress {
        Ref<Renderer> renderer;
        std::vector<AssetRef<Material>> materials;
    };

    void ShowWhetherFree(bool free);
    void ShowUIImage(Vec2 pixel);
    void CreateDummyImage();
    void GoBack();
    void PutAway();
    void EndDrag();

    Ref<Collider> col;
    /// All that is seen of it, with its own materials.
    std::vector<Dress> _dresses;
    Ref<SceneObject> _blockedMark, dummyImage;
    std::optional<bool> _shownFree;
    bool _isNew = true;
    /// What it fills, in its own space.
    Bounds _box;

    /// The pointer that drags it, and how it stood before.
    std::optional<int> _pointer;
    Vec3 originalPosition{0};
    Quat originalRotation{1, 0, 0, 0};
    Item originalParent;
    Ref<SceneObject> originalWall;
    std::optional<LayoutItem> _beforeDrag;
    Ref<Collider> currentWallCollider;
    std::optional<float> uniqueWallOffset;

    Vec3 originalScale{1};
    Animation dropScaleTween;
    DESCRIBE(GardenSceneItem, (Component))
};

}

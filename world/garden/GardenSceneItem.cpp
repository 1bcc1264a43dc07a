/*
 * Moves a placed thing about while the learner builds: a finger picks it up, carries it, and
 * either sets it down, sends it back or puts it into the inventory. Picking it up stores the old
 * pose, parent, wall and a snapshot, detaches the thing and switches it to placing mode. While it
 * is held, drag events move it and each frame recolours it by whether it collides. Release decides
 * the outcome and must go through EndDrag, which clears the drag state and restores the materials.
 * Things standing on it follow through Parent and Children, which mirror the scene hierarchy and
 * change together in AddChild and UnParent.
 */
#include "world/garden/GardenSceneItem.h"

#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/ui/Canvas.h"
#include "framework/kit/stage/Stage.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenRotationUI.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/GardenSnapshotTaker.h"
#include "world/garden/PointerOverDetector.h"
#include "world/garden/SpaceStorageService.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

using GamesFramework::Stage::LayerService::GetLayerMask;
using GamesFramework::Utils::CursorController;

namespace {

Ref<GardenSingleton> Garden() { return GardenSingleton::Instance(); }

void ShowCursor(CursorController::CursorType type) {
    if (Garden()->cursorController) CursorController::CurrentCursorType() = type;
}

/// Shapes name few materials and may have more slots.
constexpr std::size_t mostSlots = 4;

// The queue is set on a copy, because writing it to the material passed in would change that for
// everyone else who holds it.
AssetRef<Material> CopyFor(const AssetRef<Material>& material, int renderQueue) {
    auto own = std::make_shared<Material>(*material);
    own->queue = renderQueue;
    return own;
}

}

// What stands on what

std::vector<GardenSceneItem::Item> GardenSceneItem::LiveChildren() const {
    std::vector<Item> live;
    for (auto& child : Children) {
        if (child) live.push_back(child);
        else Log::Warning("Scene item: " + Asset->name + " had a null child object");
    }
    return live;
}

// Own children come first, then each one's descendants: with children A and B, and C on A, the
// result is A, B, C. The loop stops at the first count because the list grows while it runs, and
// whatever is appended already has its descendants with it.
std::vector<GardenSceneItem::Item> GardenSceneItem::AllChildren() const {
    std::vector<Item> all;
    for (auto& child : Children)
        if (child) all.push_back(child);
    for (std::size_t i = 0, own = all.size(); i < own; ++i) {
        auto below = all[i]->AllChildren();
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

std::vector<GardenSceneItem::Item> GardenSceneItem::ItemWithAllChildren() const {
    auto all = AllChildren();
    all.push_back(const_cast<GardenSceneItem*>(this));
    return all;
}

// Inserting at the front turns the walk upwards into an order from the root down. A cup on a tray
// on a table gives table, tray.
std::vector<GardenSceneItem::Item> GardenSceneItem::AllParents() const {
    std::vector<Item> all;
    for (auto parent = Parent; parent; parent = parent->Parent) all.insert(all.begin(), parent);
    return all;
}

std::vector<std::string> GardenSceneItem::CodesWithAllChildren() const {
    std::vector<std::string> codes;
    for (auto& item : ItemWithAllChildren()) codes.push_back(item->Asset->name);
    return codes;
}

// Adding the same child twice leaves one entry. The child isn't taken out of an earlier parent's
// list here, so UnParent has to come first when it moves from one thing to another.
void GardenSceneItem::AddChild(GardenSceneItem& child) {
    if (std::ranges::find(Children, Item(child)) == Children.end()) Children.push_back(child);
    child.Parent = this;
    child.Object().SetParent(&Object());
}

void GardenSceneItem::UnParent() {
    // The stored scale is a local one, measured under the present parent, so it is put back before
    // that parent changes.
    EndDropReaction();
    Object().SetParent(nullptr);
    if (Parent) std::erase(Parent->Children, Item(this));
    Parent = nullptr;
}

// Its two modes

void GardenSceneItem::OnCreated() {
    // The materials are remembered before any wireframe goes on, since RestoreRendererMaterials
    // puts back exactly this list. Inactive renderers are included, so that parts shown later have
    // an entry too.
    for (auto& renderer : Object().FindAllBelow<Renderer>(Also::Inactive)) _dresses.push_back({renderer, renderer->materials});
}

void GardenSceneItem::OnStarted() {
    // A thing pulled out of the inventory is already in placing mode here and stays new. One that
    // is not being placed counts as standing, and so gets into snapshots.
    if (IsPlacing) return;
    _isNew = false;
    // It goes along with its wall, also when that is hidden.
    if (Asset && Asset->canPlaceOnWall && !Parent) Object().SetParent(ReturnParentWall().Get());
}

// The children switch first and by recursion, so the whole stack turns green and becomes triggers.
// HasNoCollisions asks for triggers too, so things in this mode still find one another.
void GardenSceneItem::SwitchToPlacingMode() {
    for (auto& child : LiveChildren()) child->SwitchToPlacingMode();
    IsPlacing = true;
    // With no answer remembered, the next ShowWhetherFree applies its colour whatever the answer
    // was last time.
    _shownFree.reset();
    if (col) col->SetTrigger(true);
    SetWireframeMaterials(Garden()->wireframeMatGreen);
}

void GardenSceneItem::SwitchToSceneItemMode() {
    for (auto& child : LiveChildren()) child->SwitchToSceneItemMode();
    IsPlacing = _isNew = false;
    // The thing may still be hidden behind its inventory icon from ShowUIImage, so it is shown
    // again before its own materials return.
    ToggleChildMeshRenderers(true);
    RestoreRendererMaterials();
    Destroy(_blockedMark);
    _blockedMark = nullptr;
    if (col) col->SetTrigger(false);
}

void GardenSceneItem::SetWireframeMaterials(const AssetRef<Material>& material) {
    if (Asset->applyWireframeToAll) ChangeAllRendererMaterials(material, PlacingRenderQueue);
    else ApplyPlacingWireframeMaterial(material);
}

void GardenSceneItem::ChangeAllRendererMaterials(const AssetRef<Material>& material, int renderQueue) {
    for (auto& dress : _dresses) {
        if (!dress.renderer) continue;
        dress.renderer->materials.clear();
        // At least four slots are filled, and more if the renderer had more: two materials of its
        // own give four copies, six give six. RestoreRendererMaterials brings the old count back.
        for (std::size_t slot = 0; slot < std::max(dress.materials.size(), mostSlots); ++slot)
            dress.renderer->materials.push_back(CopyFor(material, renderQueue));
    }
}

void GardenSceneItem::ApplyPlacingWireframeMaterial(const AssetRef<Material>& material) {
    auto own = CopyFor(material, PlacingRenderQueue);
    for (auto& dress : _dresses)
        if (dress.renderer) dress.renderer->materials.assign(std::max(dress.materials.size(), mostSlots), own);
}

void GardenSceneItem::RestoreRendererMaterials() {
    for (auto& dress : _dresses)
        if (dress.renderer) dress.renderer->materials = dress.materials;
}

/// Green or red, with a mark for those who don't tell the two apart.
void GardenSceneItem::ShowWhetherFree(bool free) {
    // An unset _shownFree equals neither true nor false, so the first call always goes on. After
    // that, materials are copied anew only when the answer changes, not on each frame.
    if (_shownFree == free) return;
    _shownFree = free;
    for (auto& item : ItemWithAllChildren())
        item->SetWireframeMaterials(free ? Garden()->wireframeMatGreen : Garden()->wireframeMatRed);
    if (!_blockedMark && Garden()->blockedMark) {
        _blockedMark = Copy(*Garden()->blockedMark, &Object());
        // The mark sits just above the box in the thing's own space: a box whose top is at 0.8
        // gets it at 0.9. As a child it moves along with the thing.
        _blockedMark->SetLocalPosition({_box.centre.x, _box.Max().y + 0.1f, _box.centre.z});
    }
    if (_blockedMark) _blockedMark->SetActive(!free);
}

void GardenSceneItem::OnFrame() {
    if (!IsPlacing) return;
    // Somebody went away with it in the hand.
    if (Dragging && !GardenCameraRig::IsBuilding()) {
        // GoBack comes before EndDrag, as in a refused drop. EndDrag also clears _pointer, so the
        // finger's later release is ignored.
        GoBack();
        return EndDrag();
    }
    // The lowest placing thing judges and colours the whole stack. One whose parent is being
    // placed too leaves it to that parent, or the two would paint over each other.
    if (!Parent || !Parent->IsPlacing) ShowWhetherFree(HasNoCollisions());
}

// Only what lies outside the thing is put right here: the cursor and the inventory icon, which
// EndDrag would otherwise have reset. The singleton may be gone already when a scene closes.
void GardenSceneItem::OnDestroyed() {
    Destroy(dummyImage);
    // The place was read anew, with this one still on a finger.
    if (!Dragging || !Garden()) return;
    ShowCursor(CursorController::CursorType::Custom);
    if (auto icon = Garden()->myStuffIconPointerDetector) icon->Object().SetActive(false);
}

// Each touching collider must be of an allowed kind. A floor thing may touch the ground, a hanging
// one just the wall it was last moved to, and a grounded wall thing the ground, that wall and low
// walls. Everything standing on it must pass as well, each by its own rules.
bool GardenSceneItem::HasNoCollisions() const {
    bool onWall = Asset->canPlaceOnWall, hangs = onWall && !Asset->groundedWallItem;
    // MoveTo sets the wall, so a hanging thing that has not been moved to one yet can't stay
    // anywhere.
    if (hangs && !currentWallCollider) return false;
    std::array<Hit, 32> found;
    int count = col ? col->FindTouching(found, {.triggers = true, .except = &Object()}) : 0;
    for (int i = 0; i < count; ++i) {
        auto& other = found[std::size_t(i)].Object();
        // What it stands on is no obstacle.
        if (other.Find<GardenSceneItem>() && Object().IsBelow(other)) continue;
        bool isWall = currentWallCollider && found[std::size_t(i)].collider == currentWallCollider;
        bool isGround = other.Name() == GROUND_LAYER_NAME;
        bool allowed = !onWall ? isGround : hangs ? isWall : isGround || isWall || other.Tag() == LOW_WALL_TAG;
        if (!allowed) return false;
    }
    return std::ranges::all_of(Children, [](auto& child) { return !child || child->CanPlace(); });
}

// Where it may be put

LayerMask GardenSceneItem::MaskFor(const InventoryItemAsset& asset) {
    // Being fit for surfaces outweighs being fit for walls. Walls are in this mask so that the ray
    // ends at one instead of going on to the ground behind it.
    if (asset.canPlaceOnSurface) return GetLayerMask({ITEM_LAYER_NAME, GROUND_LAYER_NAME, WALL_LAYER_NAME});
    return GetLayerMask({asset.canPlaceOnWall || asset.IsWallpaper() ? WALL_LAYER_NAME : GROUND_LAYER_NAME});
}

// No camera gives the same empty answer as a ray that hits nothing, and callers treat both as no
// place. The exception keeps a held thing from being found under its own finger.
std::optional<Hit> GardenSceneItem::FindPlace(const InventoryItemAsset& asset, Vec2 pixel, const SceneObject* except) {
    auto camera = GardenCameraRig::CurrentCamera();
    if (!camera) return {};
    auto ray = camera->RayThrough(pixel);
    return Solid::Ray(ray.from, ray.along, MAX_PLACEMENT_DISTANCE, {.layers = MaskFor(asset), .except = except});
}

// A refusal comes before any change, so the thing keeps its last pose. Success says only that it
// was moved, not that it may stay: HasNoCollisions is asked afterwards, and it relies on the wall
// remembered here.
bool GardenSceneItem::MoveTo(const Hit& place) {
    if (Asset->canPlaceOnWall) {
        // A normal pointing almost straight up, such as the top edge of a wall with y = 1, is no
        // side to hang on. A vertical face has y near 0 and passes.
        bool facesUp = place.normal.y >= 0.9f && place.normal.y <= 1.1f;
        if (facesUp || place.Object().Tag() != WALL_TAG) return false;
        Object().SetPosition(AdjustedWallPosition(place));
        Object().SetRotation(AdjustedWallRotation(Asset->wallRotation, place));
        currentWallCollider = place.collider;
        return true;
    }
    Vec3 at = place.point;
    // Halves go to the even neighbour.
    if (Asset->snapToGrid) at = {std::nearbyint(at.x), std::nearbyint(at.y), std::nearbyint(at.z)};
    Object().SetPosition(at + Vec3(0, SMALL_HEIGHT_OFFSET, 0));
    return true;
}

// Put on another thing, it joins that thing's children. Otherwise a wall thing goes below its wall
// in the scene, so that it is hidden with it, and anything else stands free. It should have no
// parent when this is called.
void GardenSceneItem::PutDownOn(const Hit& place) {
    if (auto below = place.Object().Find<GardenSceneItem>()) below->AddChild(*this);
    else Object().SetParent(Asset->canPlaceOnWall ? &place.Object() : nullptr);
}

// This undoes AdjustedWallRotation: whichever side was turned along the wall's normal there is
// read back here as the way out.
Vec3 GardenSceneItem::ReturnWallRotationVector(WallRotation rotation) const {
    auto& object = Object();
    switch (rotation) {
        case WallRotation::back: return -object.Forward();
        case WallRotation::left: return -object.Right();
        case WallRotation::right: return object.Right();
        case WallRotation::up: return object.Up();
        case WallRotation::down: return -object.Up();
        default: return object.Forward();
    }
}

Vec3 GardenSceneItem::AdjustedWallPosition(const Hit& hit) {
    float away = SMALL_HEIGHT_OFFSET;
    if (Asset->uniquePositionOffset) {
        // Worked out once and then kept, so a later change of scale or box has no effect on it.
        if (!uniqueWallOffset) uniqueWallOffset = ReturnUniqueWallOffset(Asset->wallRotation);
        away = *uniqueWallOffset;
    }
    // A hit at (2, 1, 0) with normal (0, 0, 1) and the small offset gives (2, 1, 0.01). Grounded
    // things keep x and z but have their height replaced by the floor's.
    Vec3 position = hit.point + hit.normal * away;
    if (Asset->groundedWallItem) position.y = FLOOR_HEIGHT_VALUE;
    return position;
}

// The side named by the rotation ends up facing away from the wall. For back, the forward axis
// looks into the wall, so the rear faces the room.
Quat GardenSceneItem::AdjustedWallRotation(WallRotation rotation, const Hit& hit) const {
    switch (rotation) {
        case WallRotation::forward: return LookRotation(hit.normal);
        case WallRotation::back: return LookRotation(-hit.normal);
        case WallRotation::left: return FromTo({-1, 0, 0}, hit.normal);
        case WallRotation::right: return FromTo({1, 0, 0}, hit.normal);
        case WallRotation::up: return FromTo({0, 1, 0}, hit.normal);
        case WallRotation::down: return FromTo({0, -1, 0}, hit.normal);
    }
    return FromTo({0, 0, 1}, hit.normal);
}

// The result is the distance from the origin to the side that touches the wall, which lies
// opposite the one facing out. For forward, a box reaching from z = -0.2 to 0.3 at scale 2 gives
// 0.4, so its rear lies on the wall.
float GardenSceneItem::ReturnUniqueWallOffset(WallRotation rotation) {
    if (_box.size == Vec3(0)) {
        Log::Error("An exception occurred in GardenSceneItem.ReturnIncreasedWallOffset: " + Asset->name + " has no mesh");
        return SMALL_HEIGHT_OFFSET;
    }
    Vec3 scale = Object().LocalScale(), low = _box.Min() * scale, high = _box.Max() * scale;
    switch (rotation) {
        case WallRotation::forward: return std::abs(low.z);
        case WallRotation::back: return std::abs(high.z);
        case WallRotation::left: return std::abs(low.x);
        case WallRotation::right: return std::abs(high.x);
        case WallRotation::up: return std::abs(low.y);
        case WallRotation::down: return std::abs(high.y);
    }
    return SMALL_HEIGHT_OFFSET;
}

Ref<SceneObject> GardenSceneItem::ReturnParentWall() const {
    // It hangs so near that a ray from its own place might begin inside.
    constexpr float back = 0.1f;
    Vec3 out = ReturnWallRotationVector(Asset->wallRotation);
    // The start lies 0.1 out from the thing and the length makes up for it, so the ray reaches 1
    // behind its position. A hit without the wall tag counts as none.
    auto wall = Solid::Ray(Object().Position() + out * back, -out, 1 + back, {.layers = Mask(), .except = &Object()});
    return wall && wall->Object().Tag() == WALL_TAG ? Ref(wall->Object()) : nullptr;
}

// Under the finger

void GardenSceneItem::OnPointerBeginDrag(PointerEvent& event) {
    // A second finger is turned away while the first still holds the thing, as _pointer is set
    // until release or EndDrag.
    if (!event.CanPress() || _pointer || IsGettingDestroyed || !GardenCameraRig::IsBuilding()) return;
    // What stands on a thing that is held can't be pulled off it.
    if (std::ranges::any_of(AllParents(), &GardenSceneItem::Dragging)) return;
    _pointer = event.pointer;
    Dragging = true;
    Garden()->rotationUI->Hide();
    EndDropReaction();
    // The snapshot needs the thing at its own size, since a squash would shift the children, and
    // still in its old place. So it is taken after EndDropReaction and before anything moves.
    _beforeDrag = GardenSnapshotTaker::FromSceneItem(*this);
    GardenSnapshotTaker::AddChildren(*_beforeDrag, *this);
    originalPosition = Object().Position();
    originalRotation = Object().Rotation();
    // Parent and wall have to be read before UnParent clears both. GoBack uses one or the other;
    // with neither, the thing simply stands free again.
    originalParent = Parent;
    originalWall = Asset->canPlaceOnWall ? Object().Parent() : nullptr;
    UnParent();
    if (auto icon = Garden()->myStuffIconPointerDetector) icon->Object().SetActive(true);
    ShowCursor(CursorController::CursorType::CustomGrab);
    if (Garden()->sounds) Garden()->sounds->PlayTaken();
    SwitchToPlacingMode();
}

void GardenSceneItem::OnPointerDrag(PointerEvent& event) {
    if (_pointer != event.pointer || !Dragging) return;
    // Over the inventory no place is looked for, so the thing turns into its icon there, just as
    // it does where it can't be put.
    auto place = Garden()->TakesBack(event.position) ? std::nullopt : FindPlace(event.position);
    if (!place || !MoveTo(*place)) return ShowUIImage(event.position);
    ToggleChildMeshRenderers(true);
    if (dummyImage) dummyImage->SetActive(false);
}

void GardenSceneItem::OnPointerEndDrag(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    _pointer.reset();
    if (!Dragging) return;
    // This is asked before EndDrag, which hides the inventory icon; a hidden icon no longer takes
    // anything back.
    if (Garden()->TakesBack(event.position)) {
        EndDrag();
        return PutAway();
    }
    auto place = FindPlace(event.position);
    // The place is tested while the thing has no parent, so a table it touches still counts as an
    // obstacle. Only after that does PutDownOn make the table its parent. MoveTo may have shifted
    // it before the test fails, which GoBack undoes.
    if (place && MoveTo(*place) && HasNoCollisions()) {
        PutDownOn(*place);
        if (Garden()->sounds) Garden()->sounds->PlayDropped();
    } else {
        GoBack();
        if (Garden()->sounds) Garden()->sounds->PlayRefused();
    }
    EndDrag();
    // EndDrag has cleared _beforeDrag by now, so a snapshot made from here on holds the new place.
    // The jump starts last because a snapshot would end it.
    Garden()->spaceStorageService->MoveItems(CodesWithAllChildren());
    PlayDropReaction();
}

/// To where it was taken from.
void GardenSceneItem::GoBack() {
    Object().SetPosition(originalPosition);
    Object().SetRotation(originalRotation);
    if (originalParent) originalParent->AddChild(*this);
    else if (originalWall) Object().SetParent(originalWall.Get());
}

void GardenSceneItem::EndDrag() {
    Dragging = false;
    _pointer.reset();
    _beforeDrag.reset();
    ShowCursor(CursorController::CursorType::Custom);
    Destroy(dummyImage);
    dummyImage = nullptr;
    if (auto icon = Garden()->myStuffIconPointerDetector) icon->Object().SetActive(false);
    SwitchToSceneItemMode();
}

/// Into the inventory, with all that stands on it.
void GardenSceneItem::PutAway() {
    // The codes are gathered while the stack is whole, and are needed after it has been destroyed.
    auto codes = CodesWithAllChildren();
    for (auto& item : ItemWithAllChildren())
        if (!item->Asset->IsWallpaper()) Garden()->inventoryManager->AddItem(item->Asset);
    // Set before Destroy, so that a snapshot taken meanwhile leaves the thing out. Its children
    // are left out too, since they have a parent.
    IsGettingDestroyed = true;
    UnParent();
    Destroy(Object());
    if (Garden()->sounds) Garden()->sounds->PlayPutAway();
    Garden()->spaceStorageService->RemoveItems(codes);
}

// Wall things get no rotation buttons, because MoveTo derives their rotation from the wall.
void GardenSceneItem::OnPointerClick(PointerEvent& event) {
    if (event.CanPress() && GardenCameraRig::IsBuilding() && !Dragging && !IsGettingDestroyed && !Asset->canPlaceOnWall)
        Garden()->rotationUI->ShowForItem(*this);
}

void GardenSceneItem::ToggleChildMeshRenderers(bool enabled) {
    auto group = Object().Find<DrawGroup>();
    // Without a group nothing was ever hidden, so there is nothing to show. The group is added the
    // first time the thing is hidden.
    if (!group && enabled) return;
    (group ? *group : Object().Add<DrawGroup>()).SetShown(enabled);
}

void GardenSceneItem::ShowUIImage(Vec2 pixel) {
    ToggleChildMeshRenderers(false);
    if (!dummyImage) CreateDummyImage();
    if (!dummyImage) return;
    dummyImage->SetActive(true);
    dummyImage->SetPosition({pixel, 0});
}

void GardenSceneItem::CreateDummyImage() {
    auto panel = Garden()->inventoryRectTransform;
    auto canvas = panel ? panel->OnCanvas() : nullptr;
    if (!canvas) return;
    dummyImage = SceneObject::Create("Dummy", &canvas->Object());
    auto& image = dummyImage->Add<Image>();
    image.SetSprite(Asset->icon);
    image.keepAspect = true;
    // The image lies right under the finger and would otherwise catch the pointer meant for what
    // is below it.
    image.takesPointers = false;
    image.Box().SetSize({100, 100});
}

// The little jump after a drop

void GardenSceneItem::PlayDropReaction() {
    if (Object().Layer() == Layers::Find(GROUND_LAYER_NAME)) return;
    if (auto effect = Garden()->dropItemTemplate) {
        float largest = std::max({_box.size.x, _box.size.y, _box.size.z});
        auto& shown = Copy(*effect, &Object());
        // The effect grows with the longest side: a box of 2 by 1 by 0.5 gives 2.6, while one
        // without size falls back to 0.3.
        shown.SetLocalScale(largest > 0 ? largest * SIZE_TO_EFFECT_SCALE_RATIO : DEFAULT_EFFECT_SCALE);
    }
    // A jump still running is ended before the scale is read, or the squashed size would be taken
    // for the thing's own and drops in quick succession would distort it.
    EndDropReaction();
    originalScale = Object().LocalScale();
    bool onWall = Asset->canPlaceOnWall;
    // It is flattened towards what it rests on: scale 1 becomes (1.1, 0.91, 1.1) on a floor and
    // (1.1, 1.1, 0.91) on a wall.
    Vec3 squashed = originalScale * Vec3(SCALE_FACTOR, onWall ? SCALE_FACTOR : 1 / SCALE_FACTOR, onWall ? 1 / SCALE_FACTOR : SCALE_FACTOR);
    auto to = [this](Vec3 scale, float seconds) { return [=, this] { return Animate::Scale(Object(), scale, seconds); }; };
    dropScaleTween = Sequence().Append(to(squashed, SQUISH_DURATION)).Append(to(originalScale, RECOVER_DURATION)).Start(*this);
}

void GardenSceneItem::EndDropReaction() {
    // Without a running jump the scale is left alone, as originalScale may still be its default or
    // out of date.
    if (!dropScaleTween.IsActive()) return;
    dropScaleTween.Stop();
    Animate::StopAllOf(Object());
    Object().SetLocalScale(originalScale);
}

REGISTER_TYPE(GardenSceneItem)

}

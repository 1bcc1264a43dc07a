/*
 * Stages a reward item, either jumping out of the chest or standing ready to be earned.
 * SpawnReward picks the item and its parent; wallpaper goes onto a wall that is already in the
 * scene, while other things are copied, scaled to one size and placed by the ShowItem routine.
 * Jumps move the parent rather than the item, so each spawn first puts that parent back to its
 * start. ClearSpawnedObjects removes the copies but keeps the two walls for the next use.
 */
#include "hub/messages/rewards/LearnerRewardSpawner.h"

#include "engine/animation/Animate.h"
#include "framework/kit/objects/Objects.h"
#include "hub/messages/rewards/LearnerItemsCollectionLoader.h"

namespace Kelvex::Vovez::Messages {

using Games::Garden::Category;
using Games::Garden::InventoryItemAsset;

namespace {

/// How things turn while they are looked at, in degrees a second.
constexpr Vec3 TURN{0, 12.5f, 0};

/// They don't turn, and land higher.
bool HangsOnWalls(Category category) { return category == Category::house_walls || category == Category::house_pictures; }

/// The box round all that is seen of a thing.
Bounds BoxOf(const SceneObject& thing) {
    std::optional<Bounds> box;
    for (auto& renderer : thing.FindAllBelow<MeshRenderer>(Also::Inactive)) {
        if (!renderer->DrawnMesh()) continue;
        auto part = renderer->WorldBounds();
        box = box ? box->With(part) : part;
    }
    return box.value_or(Bounds{thing.Position(), Vec3(1)});
}

}

void LearnerRewardSpawner::SpawnReward(const std::string& itemCode, bool obtainingReward) {
    chestObject->SetActive(obtainingReward);
    if (itemCode.empty()) return;
    // The jump before left this parent at its landing place.
    rewardParentInsideChest->SetPosition(originalPosition->Position());
    revisedJumpPos = jumpTarget->Position();
    auto& things = LearnerItemsCollectionLoader::Collection();
    auto item = things ? things->GetItem(itemCode) : nullptr;
    // Covers a collection that has not arrived as well as a code it doesn't hold.
    if (!item) item = mysteryItemAsset;
    if (!item) return;
    auto& wall = obtainingReward ? wallRendererInsideChest : wallRendererOutsideChest;
    wall->Object().SetActive(item->IsWallpaper());
    if (item->IsWallpaper()) return ShowWallpaper(*item, wall, obtainingReward);

    auto& parent = obtainingReward ? rewardParentInsideChest : rewardParentOutsideChest;
    spawnedObject = Copy(*item->look, parent.Get());
    spawnedObject->SetLocalPosition(Vec3(0));
    bool hangs = HangsOnWalls(item->category);
    if (!hangs) spawnedObject->Add<Games::Common::ObjectRotator>().StartRotating(TURN);
    StartRoutine(*this, ShowItem(spawnedObject, hangs, obtainingReward));
}

// The wall hangs below the parent that jumps, so it flies out of the chest with its new texture.
// Outside the chest it simply stays where it is.
void LearnerRewardSpawner::ShowWallpaper(const InventoryItemAsset& item, const Ref<Renderer>& wall, bool obtainingReward) {
    wall->OwnMaterial().Set("_MainTex", item.wallpaperTexture);
    if (obtainingReward) Jump(jumpTarget->Position());
}

Routine LearnerRewardSpawner::ShowItem(Ref<SceneObject> item, bool isRaised, bool obtainingReward) {
    item->SetActive(obtainingReward);
    co_await NextFrame();
    // The item may have been cleared away during the frame of waiting.
    if (!item) co_return;
    auto size = BoxOf(*item).size;
    // The longest side becomes 0.5: a box of 2 by 1 by 0.5 gets the scale 0.25. The lower limit of
    // 0.001 avoids a division by zero for a thing without extent.
    item->SetLocalScale(ON_SCREEN_SIZE / std::max({size.x, size.y, size.z, 0.001f}));
    if (obtainingReward) {
        Jump(jumpTarget->Position() + Raise(*item, isRaised));
    } else {
        revisedJumpPos = rewardParentOutsideChest->Position() + Raise(*item, isRaised);
        item->SetPosition(revisedJumpPos);
        // Shown only now, so it is never seen at its unscaled size or in the wrong place.
        item->SetActive(true);
    }
}

Vec3 LearnerRewardSpawner::Raise(const SceneObject& item, bool isRaised) const {
    if (!isRaised) return Vec3(0);
    auto box = BoxOf(item);
    // The distance from the item's own position to the middle of its underside. With that position
    // at the centre of a picture 0.4 high, it is raised by 0.2.
    return {0, glm::distance(item.Position(), Vec3(box.centre.x, box.Min().y, box.centre.z)), 0};
}

void LearnerRewardSpawner::Jump(Vec3 to) {
    revisedJumpPos = to;
    // Starts after 2 seconds and takes 0.7, so the item lands about 2.7 seconds after the call.
    Animate::Jump(*rewardParentInsideChest, to, ITEM_JUMP_POWER, 1, JUMP_DURATION,
                  {.easing = Easing::Linear, .delay = REWARD_JUMP_DELAY});
}

void LearnerRewardSpawner::PerformAvatarParentJump(bool hasWheelchair) {
    auto& avatar = *rewardParentAvatar;
    // Any running motion is stopped before the reset, or it would go on pulling the avatar away
    // from its start.
    Animate::StopAllOf(avatar);
    avatar.SetLocalPosition(Vec3(0));
    avatar.SetLocalScale(AVATAR_SCALE_CHEST);
    Motion motion{.easing = Easing::Linear, .delay = REWARD_JUMP_DELAY};
    // Growing and jumping share one delay and duration, so the avatar reaches its full size, from
    // 0.2 to 0.35, just as it lands.
    Animate::Scale(avatar, Vec3(AVATAR_SCALE_REVEALED), JUMP_DURATION, motion);
    Animate::Jump(avatar, jumpTarget->Position(), hasWheelchair ? AVATAR_WHEELCHAIR_JUMP_POWER : AVATAR_JUMP_POWER, 1,
                  JUMP_DURATION, motion);
}

void LearnerRewardSpawner::ClearSpawnedObjects() {
    // One that is closed and shown anew begins from the chest.
    Animate::StopAllOf(*rewardParentInsideChest);
    for (auto* parent : {&rewardParentAvatar, &rewardParentInsideChest, &rewardParentOutsideChest})
        for (int i = 0; i < (*parent)->ChildCount(); ++i) {
            auto& child = (*parent)->Child(i);
            // The walls belong to the scene and are used again, so they are only hidden.
            // Everything else under the three parents is destroyed, an avatar included.
            if (child.Find<Renderer>() == wallRendererInsideChest || child.Find<Renderer>() == wallRendererOutsideChest) child.SetActive(false);
            else Destroy(child);
        }
}

REGISTER_TYPE(LearnerRewardSpawner)

}

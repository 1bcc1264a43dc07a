#pragma once
#include "engine/describe/Type.h"
#include "engine/drawing/Renderer.h"
#include "engine/routines/Routine.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Vovez::Messages {
using namespace Engine;

/// The stage for a week's reward: a thing jumps out of the chest, or stands there to be earned.
///
///     _stage->SpawnReward("Slide", true);
class LearnerRewardSpawner : public Component {
public:
    /// A code that is none of the week's things shows the mystery thing; the empty one only the chest.
    void SpawnReward(const std::string& itemCode, bool obtainingReward);
    /// The avatar that stands on `rewardParentAvatar`.
    void PerformAvatarParentJump(bool hasWheelchair);
    const Ref<SceneObject>& AvatarParent() const { return rewardParentAvatar; }
    void ClearSpawnedObjects();
    void OnDisabled() override { ClearSpawnedObjects(); }

private:
    // In metres and seconds.
    static constexpr float ON_SCREEN_SIZE = 0.5f, REWARD_JUMP_DELAY = 2, ITEM_JUMP_POWER = 2, AVATAR_JUMP_POWER = 1,
                           AVATAR_WHEELCHAIR_JUMP_POWER = 2, JUMP_DURATION = 0.7f, AVATAR_SCALE_CHEST = 0.2f,
                           AVATAR_SCALE_REVEALED = 0.35f;

    void ShowWallpaper(const Games::Garden::InventoryItemAsset& item, const Ref<Renderer>& wall, bool obtainingReward);
    Routine ShowItem(Ref<SceneObject> item, bool isRaised, bool obtainingReward);
    /// How much higher something that hangs on walls must be, to stand on its lower edge.
    Vec3 Raise(const SceneObject& item, bool isRaised) const;
    void Jump(Vec3 to);

    Ref<SceneObject> rewardParentInsideChest, rewardParentOutsideChest, rewardParentAvatar;
    /// Where things begin in the chest, and where they land.
    Ref<SceneObject> originalPosition, jumpTarget;
    /// Each is a child of the parent of the same name.
    Ref<Renderer> wallRendererInsideChest, wallRendererOutsideChest;
    AssetRef<Games::Garden::InventoryItemAsset> mysteryItemAsset;
    Ref<SceneObject> chestObject;

    Ref<SceneObject> spawnedObject;
    Vec3 revisedJumpPos{0};
    DESCRIBE(LearnerRewardSpawner, (Component), rewardParentInsideChest, rewardParentOutsideChest, rewardParentAvatar,
             originalPosition, jumpTarget, wallRendererInsideChest, wallRendererOutsideChest, mysteryItemAsset, chestObject)
};

}

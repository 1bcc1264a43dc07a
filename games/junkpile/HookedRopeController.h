#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/camera/Camera.h"
#include "games/junkpile/JunkpileItem.h"

namespace Kelvex::Games::Junkpile {

/// A hook that swings on a rope.
class RopeWithHook : public KelvexGameObject {
public:
    Ref<SceneObject> Pivot, Hook;
    void OnCreated() override;
    DESCRIBE(RopeWithHook, (KelvexGameObject))
};

/// Lowers things from the top of the view.
class HookedRopeController : public Component {
public:
    static constexpr Vec2 RETRACTED_HOOK_OFFSET{0, 1.1f}, NORMAL_HOOK_OFFSET{0, 0};

    void HookItem(JunkpileItem& item);
    void UnhookItem();
    void MoveHookTo(Vec2 offset) { _hookOffsetTarget = offset; }
    /// Out of the way of what comes.
    void EndGame() { MoveHookTo(RETRACTED_HOOK_OFFSET + Vec2(0, 4)); }

    void OnStarted() override;
    void OnFrame() override;

private:
    /// Seconds for one unit.
    static constexpr float RETRACT_SPEED = 1.5f;
    void PlacePivot();
    void PlaceItem();

    Ref<Camera> _camera;
    Ref<RopeWithHook> _ropeWithHook;
    Ref<FlatBody> _hookBody, _pivotBody;
    Ref<JunkpileItem> _hangingItem;
    Vec2 _hookOffset{0}, _hookOffsetTarget{RETRACTED_HOOK_OFFSET};
    /// Where the hook holds the thing, in its own space.
    Vec3 _localHookingPos{0};
    int _hookedLayer = 0, _itemLayer = 0;
    DESCRIBE(HookedRopeController, (Component), _camera, _ropeWithHook)
};

}

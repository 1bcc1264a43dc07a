#pragma once
#include "world/garden/GardenSceneItem.h"

namespace Kelvex::Games::Garden {

/// Two buttons beside a thing that was tapped: one turns it, the other is content with it.
class GardenRotationUI : public Component {
public:
    void ShowForItem(GardenSceneItem& item);
    /// The change is kept if the thing may stay so.
    void Hide();
    void RotationButtonHandler();
    void AcceptButtonHandler() { Hide(); }

    void OnFrame() override;

private:
    void Follow();

    Ref<SceneObject> gizmo;
    Ref<GardenSceneItem> rotatingThisItem;
    Vec3 originalRotation{0};
    DESCRIBE(GardenRotationUI, (Component), gizmo, Hide, RotationButtonHandler, AcceptButtonHandler)
};

}

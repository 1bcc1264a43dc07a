#pragma once
#include <vector>

#include "engine/object/SceneObject.h"
#include "engine/describe/Type.h"

enum class Vovez3DCameraPosition { DefaultCameraPos, ShowingRewardAgainCameraPos, ShowingRewardInitiallyCameraPos };
DESCRIBE_ENUM(Vovez3DCameraPosition, DefaultCameraPos, ShowingRewardAgainCameraPos, ShowingRewardInitiallyCameraPos)

/// Takes the home screen's camera to where rewards are shown, and back.
class Vovez3DContentManager : public Engine::Component {
public:
    void SetCameraPositionAndRotation(Vovez3DCameraPosition position);
    void ShowMysteryItem() { mysteryItemGameObject->SetActive(true); }
    void HideMysteryItem() { mysteryItemGameObject->SetActive(false); }

    /// Holds the camera there when the device is turned.
    void OnLateFrame() override;

private:
    void PlaceCamera();

    Engine::Ref<Engine::SceneObject> cameraGameObject;
    Engine::Ref<Engine::SceneObject> defaultCameraTransform, showingRewardAgainCameraTransform, showingRewardInitiallyCameraTransform;
    /// Stands in for what has no look of its own.
    Engine::Ref<Engine::SceneObject> mysteryItemGameObject;
    /// What lies over the picture, and belongs to the usual place only: the child on its podium.
    std::vector<Engine::Ref<Engine::SceneObject>> shownAtDefault;
    Vovez3DCameraPosition _position = Vovez3DCameraPosition::DefaultCameraPos;
    DESCRIBE(Vovez3DContentManager, (Engine::Component), cameraGameObject, defaultCameraTransform, showingRewardAgainCameraTransform,
             showingRewardInitiallyCameraTransform, mysteryItemGameObject, shownAtDefault, SetCameraPositionAndRotation, ShowMysteryItem,
             HideMysteryItem)
};

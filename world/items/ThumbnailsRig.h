#pragma once
#include "engine/camera/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/PointerHooks.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

/// Shows one thing alone before a camera, turning. The camera's picture is seen where a `RigPicture` is:
///
///     rig->ShowThumbnail(collection->GetItem("Pumpkin"));
class ThumbnailsRig : public Component {
public:
    static constexpr Vec3 DefaultOffset{0, 0, 1.5f};
    static constexpr float DefaultCameraTilt = 0, DefaultAngle = 0;
    static constexpr bool DefaultSpin = true;

    Ref<Camera> cam;
    /// On which wallpapers are shown.
    Ref<Renderer> wallRenderer;
    Ref<SceneObject> CurrentObject;
    AssetRef<InventoryItemAsset> CurrentAsset;

    void ShowThumbnail(const AssetRef<InventoryItemAsset>& asset);
    /// For whoever makes pictures of things: saves what the camera sees among the user's documents.
    void TakeScreenshot();

private:
    DESCRIBE(ThumbnailsRig, (Component), cam, wallRenderer, TakeScreenshot)
};

/// Turns a thing that is shown alone.
class ThumbnailSpinner : public Component {
public:
    /// Degrees a second.
    static constexpr float RotationSpeed = 12.5f;
    void OnFrame() override;
    DESCRIBE(ThumbnailSpinner, (Component))
};

/// Lets a finger on the picture turn what the rig shows.
class ThumbnailRotator : public Component, public IPointerDrag {
public:
    /// Degrees for each unit that the finger goes sideways.
    static constexpr float AngularVelocity = -1;
    void OnPointerDrag(PointerEvent& event) override;

private:
    Ref<ThumbnailsRig> rig;
    DESCRIBE(ThumbnailRotator, (Component), rig)
};

}

#pragma once
#include "avatars/look/AvatarVisualiser.h"
#include "engine/animation/Animate.h"
#include "engine/input/PointerHooks.h"

namespace Kelvex::Avatar3D {

/// A small stage: one avatar, and a camera that glides between its whole body and its face.
class AvatarRig : public Engine::Component {
public:
    /// Where the camera goes; places in its parent's space.
    struct CameraPos {
        Engine::Ref<Engine::SceneObject> face, body;
        DESCRIBE(CameraPos, (), face, body)
    };

    void SetCollection(Engine::AssetRef<AvatarItemsCollection> catalogue) { _collection = std::move(catalogue); }
    /// Makes a new avatar in the place of the old one; none without a catalogue.
    void Setup();
    void FocusOnBody();
    void FocusOnFace();
    void ResetAvatarRotation();
    /// For developers: keeps what its camera sees as a file in the documents.
    void TakeScreenshot();
    /// The model that the camera goes by, where that is not the one shown.
    void SetModelForCamera(std::optional<AvatarModel> model) { _modelForCamera = std::move(model); }

    Engine::Ref<Engine::SceneObject> AvatarSpawnPos() const { return avatarSpawnPos; }
    Engine::Ref<Engine::SceneObject> AvatarObject() const { return _avatarObject; }
    Engine::Ref<AvatarVisualiser> Visualiser() const { return _visualiser; }

    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    const CameraPos& CurrentPos() const;
    void MoveCameraTo(const Engine::Ref<Engine::SceneObject>& target);

    Engine::Ref<Engine::SceneObject> avatarSpawnPos, rigCamera;
    CameraPos defaultCameraPos, wheelchairCameraPos;
    float resetAvatarRotationTime = 0.5f, cameraTransitionTime = 1;

    Engine::AssetRef<AvatarItemsCollection> _collection;
    Engine::Ref<Engine::SceneObject> _avatarObject;
    Engine::Ref<AvatarVisualiser> _visualiser;
    Engine::Ref<Engine::SceneObject> _cameraPlace;
    std::optional<AvatarModel> _modelForCamera;
    Engine::Quat _originalAvatarRotation{1, 0, 0, 0};
    Engine::Animation _cameraPosition, _cameraRotation, _resetRotation;
    DESCRIBE(AvatarRig, (Engine::Component), avatarSpawnPos, rigCamera, defaultCameraPos, wheelchairCameraPos,
             resetAvatarRotationTime, cameraTransitionTime, FocusOnBody, FocusOnFace, ResetAvatarRotation, TakeScreenshot)
};

/// Turns the rig's avatar under the finger, and shows how after a while.
class AvatarRotator : public Engine::Component, public Engine::IPointerDrag {
public:
    /// Degrees for each unit that the finger goes sideways.
    static constexpr float AngularVelocity = -0.5f;

    void SetAvatarRig();
    bool HasWheelchair() const;
    void SaveLocalRotation();
    void LoadPreviousLocalRotation();
    void SetLocalRotation(Engine::Vec3 degrees);
    void SaveLocalPosition();
    void LoadPreviousLocalPosition();
    void AdjustLocalYPos(float change);

    void OnStarted() override;
    void OnPointerDrag(Engine::PointerEvent& event) override;

private:
    Engine::SceneObject* Avatar() const { return _avatarRig ? _avatarRig->AvatarObject().Get() : nullptr; }

    Engine::Ref<Engine::SceneObject> rotationTooltip;
    float RotationTooltipDelay = 30;
    Engine::Ref<AvatarRig> _avatarRig;
    Engine::Animation _tooltip;
    Engine::Vec3 _savedAngles{0}, _savedPosition{0};
    DESCRIBE(AvatarRotator, (Engine::Component), rotationTooltip, RotationTooltipDelay)
};

/// Shows a model on a rig as soon as there is a catalogue, also after a first failure. Keep it off the objects that a hidden picture switches off.
class SimpleAvatarRigSetup : public Engine::Component {
public:
    Engine::Event<> onModelLoaded;
    Engine::Ref<AvatarRig> Rig() const { return avatarRig; }
    void SetupAndDisplayModel(const AvatarModel& model);

private:
    static constexpr float WAIT_INTERVAL = 0.3f;
    Engine::Routine Display(AvatarModel model);
    Engine::Ref<AvatarRig> avatarRig;
    Engine::RunningRoutine _showing;
    DESCRIBE(SimpleAvatarRigSetup, (Engine::Component), avatarRig, onModelLoaded)
};

}

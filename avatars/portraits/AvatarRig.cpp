/*
 * Stages one avatar before a gliding camera, turns it under the finger and loads a model onto it.
 * SetCollection has to come before Setup, which copies the catalogue's body; only then is there a
 * visualiser to dress. SimpleAvatarRigSetup keeps to that order once the loader has a catalogue.
 * AvatarRotator asks the rig for its avatar on each use, so it goes on working after Setup has
 * made a new one.
 */
#include "avatars/portraits/AvatarRig.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/portraits/RenderTextureExtension.h"
#include "engine/camera/Camera.h"
#include "engine/object/World.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarRig::Setup() {
    Destroy(_avatarObject);
    // Cleared before the check below, so that without a catalogue the rig is empty and holds on to
    // nothing destroyed.
    _avatarObject = nullptr, _visualiser = nullptr;
    if (!_collection || !_collection->body) return;
    _avatarObject = Copy(*_collection->body, avatarSpawnPos.Get());
    _originalAvatarRotation = _avatarObject->LocalRotation();
    _visualiser = _avatarObject->Find<AvatarVisualiser>();
    if (auto animator = _avatarObject->Find<Animator>()) animator->machine = _collection->avatarEditorController;
    FocusOnBody();
}

const AvatarRig::CameraPos& AvatarRig::CurrentPos() const {
    // A model set for the camera decides alone, whatever the avatar shown sits in.
    bool sits = _modelForCamera ? _modelForCamera->HasWheelchair() : _visualiser && _visualiser->HasWheelchair();
    return sits ? wheelchairCameraPos : defaultCameraPos;
}

void AvatarRig::FocusOnBody() { MoveCameraTo(CurrentPos().body); }
void AvatarRig::FocusOnFace() { MoveCameraTo(CurrentPos().face); }

void AvatarRig::MoveCameraTo(const Ref<SceneObject>& target) {
    _cameraPosition.Stop(), _cameraRotation.Stop();
    // Kept after the glide too, so that OnLateFrame can follow the place when it moves.
    _cameraPlace = target;
    if (!rigCamera || !target) return;
    _cameraPosition = Animate::LocalPosition(*rigCamera, target->LocalPosition(), cameraTransitionTime);
    _cameraRotation = Animate::LocalRotation(*rigCamera, target->LocalRotation(), cameraTransitionTime);
}

/// Its place is another one once the device has been turned.
void AvatarRig::OnLateFrame() {
    // A running glide is left alone; after it the camera jumps to wherever its place now is.
    if (!rigCamera || !_cameraPlace || _cameraPosition.IsActive() || rigCamera->LocalPosition() == _cameraPlace->LocalPosition()) return;
    rigCamera->SetLocalPosition(_cameraPlace->LocalPosition());
    rigCamera->SetLocalRotation(_cameraPlace->LocalRotation());
}

void AvatarRig::ResetAvatarRotation() {
    if (!_avatarObject) return;
    // Two resets at once would both drive the same rotation.
    _resetRotation.Stop();
    _resetRotation = Animate::LocalRotation(*_avatarObject, _originalAvatarRotation, resetAvatarRotationTime);
}

void AvatarRig::TakeScreenshot() {
    if (auto camera = rigCamera ? rigCamera->FindBelow<Camera>(Also::Inactive) : nullptr) RenderTextureExtension::SaveScreenshot(*camera);
}

void AvatarRig::OnDestroyed() { _cameraPosition.Stop(), _cameraRotation.Stop(), _resetRotation.Stop(); }

void AvatarRotator::SetAvatarRig() { _avatarRig = World::Now().Find<AvatarRig>(); }

void AvatarRotator::OnStarted() {
    SetAvatarRig();
    if (rotationTooltip)
        _tooltip = Animate::Call(*this, RotationTooltipDelay, {this, [this] {
            constexpr float longEnough = 6;
            rotationTooltip->SetActive(true);
            _tooltip = Animate::Call(*this, longEnough, {this, [this] { rotationTooltip->SetActive(false); }});
        }});
}

void AvatarRotator::OnPointerDrag(PointerEvent& event) {
    if (!Avatar()) return;
    _tooltip.Stop();
    if (rotationTooltip) rotationTooltip->SetActive(false);
    // The factor is negative: 10 units along x turn the avatar by -5 degrees about its upright
    // axis.
    Avatar()->Turn({0, event.UnitsMoved().x * AngularVelocity, 0});
}

bool AvatarRotator::HasWheelchair() const {
    return _avatarRig && _avatarRig->Visualiser() && _avatarRig->Visualiser()->HasWheelchair();
}

void AvatarRotator::SaveLocalRotation() { if (Avatar()) _savedAngles = Avatar()->LocalEuler(); }
// Without an earlier save the angles are zero.
void AvatarRotator::LoadPreviousLocalRotation() { SetLocalRotation(_savedAngles); }
void AvatarRotator::SetLocalRotation(Vec3 degrees) { if (Avatar()) Avatar()->SetLocalEuler(degrees); }
void AvatarRotator::SaveLocalPosition() { if (Avatar()) _savedPosition = Avatar()->LocalPosition(); }
void AvatarRotator::LoadPreviousLocalPosition() { if (Avatar()) Avatar()->SetLocalPosition(_savedPosition); }
void AvatarRotator::AdjustLocalYPos(float change) {
    if (Avatar()) Avatar()->SetLocalPosition(Avatar()->LocalPosition() + Vec3(0, change, 0));
}

void SimpleAvatarRigSetup::SetupAndDisplayModel(const AvatarModel& model) {
    // Ends an earlier wait, so that only the model asked for last appears.
    _showing.Stop();
    _showing = StartRoutine(*this, Display(model));
}

// Takes the model by value: the routine goes on after the caller's reference may have ended.
Routine SimpleAvatarRigSetup::Display(AvatarModel model) {
    auto loader = AvatarAssetBundleLoader::Instance();
    while (!loader->Collection) co_await Seconds(WAIT_INTERVAL);
    if (!avatarRig) co_return;
    avatarRig->SetCollection(loader->Collection);
    avatarRig->Setup();
    if (!avatarRig->Visualiser()) co_return;
    avatarRig->Visualiser()->ValidateAndFullyLoadAvatarVisuals(model);
    // Setup has focused already, but before the model was on; now CurrentPos can tell whether it
    // has a wheelchair.
    avatarRig->FocusOnBody();
    onModelLoaded();
}

REGISTER_TYPE(AvatarRig::CameraPos)
REGISTER_TYPE(AvatarRig)
REGISTER_TYPE(AvatarRotator)
REGISTER_TYPE(SimpleAvatarRigSetup)

}

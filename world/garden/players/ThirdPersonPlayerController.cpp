/*
 * Sets up the avatar, walks it about and swings the view round it. Initialise has to run first,
 * since it makes the avatar, registers it with the environment loader and fits the body that
 * walks. Walking messages merely store a direction, which the late frame takes to animate, face
 * and move. The heading lies in this object and the pitch in the look lever, so looking up or down
 * does not tip the body. ToggleOn and ToggleOff pass the position between this body and the
 * first-person one.
 */
#include "world/garden/players/ThirdPersonPlayerController.h"

#include "avatars/look/AvatarEyesRig.h"
#include "engine/camera/FollowCamera.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Rotation.h"
#include "engine/physics/Body.h"
#include "engine/time/Time.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/places/EnvironmentLoader.h"
#include "world/garden/players/WalkingKeys.h"

namespace Kelvex::Games::Garden {

using namespace Core::Messaging;

namespace {
constexpr const char* heard[] = {"DPad Input", "Key Pressed", "Primary Input"};
}

void ThirdPersonPlayerController::Initialise(const SceneObject& avatarTemplate, const Avatar3D::AvatarModel& model,
                                             Ref<LookJoystick> joystick, const AssetRef<StateMachine>& animatorController,
                                             const Walker& referenceController, SceneObject& virtualCamera,
                                             Callback<> onInitialised) {
    _avatarObj = Copy(avatarTemplate);
    _avatarObj->SetLocalScale(avatarScale);
    _avatarObj->SetTag("Player");
    _hasWheelchair = model.HasWheelchair();
    _rightJoystick = joystick;
    _animator = _avatarObj->Find<Animator>();
    if (_animator) _animator->machine = animatorController;
    _visualiser = _avatarObj->Find<Avatar3D::AvatarVisualiser>();
    if (_visualiser) _visualiser->ValidateAndFullyLoadAvatarVisuals(model);
    // The avatar stays hidden until ToggleOn shows it.
    _avatarObj->SetActive(false);

    auto loader = GardenSingleton::Instance()->environmentLoader;
    loader->ThirdPersonPlayerController = this;
    loader->ThirdPersonPlayerAvatar = _avatarObj;
    loader->ThirdPersonPlayerParent = Object();
    // The lever is levelled before the loader places the player, so that a downward look set there
    // is not wiped out again.
    SetUpLookLever();
    // In some places one looks down at first.
    loader->SetPlayerToOriginalPosition();
    Destroy(_avatarObj->Find<RigidBody>());

    followTarget->SetParent(&Object());
    followTarget->SetLocalPosition(Config().followTargetLocalPos);
    // Collider and walker take the measures of the same reference body, so that both have one
    // size.
    characterController->SetCentre(referenceController.Centre());
    characterController->SetHeight(referenceController.Height());
    characterController->SetRadius(referenceController.Radius());
    characterController->step = referenceController.step;
    characterController->steepest = referenceController.steepest;
    if (capsuleCollider) {
        capsuleCollider->SetCentre(referenceController.Centre());
        capsuleCollider->SetHeight(referenceController.Height());
        capsuleCollider->SetRadius(referenceController.Radius());
    }
    virtualCamera.Find<FollowCamera>()->target = followTarget;
    _avatarObj->SetLocalPosition(Config().avatarLocalPos);
    // Comes last, so that the callback finds the body, the follow target and the avatar's position
    // ready.
    onInitialised();
}

void ThirdPersonPlayerController::SetUpLookLever() {
    lookLever->SetLocalPosition(Config().lookLeverLocalPos);
    lookLever->SetLocalRotation(Quat(1, 0, 0, 0));
}

void ThirdPersonPlayerController::ToggleOff(SceneObject& virtualCamera, SceneObject& firstPersonPlayer) {
    firstPersonPlayer.SetActive(true);
    // The first-person body takes over this body's place, so changing the view does not move the
    // learner. ToggleOn does the same the other way round.
    firstPersonPlayer.SetPosition(Object().Position());
    // Who has looked down on the avatar looks ahead again.
    if (auto& eyes = GardenSingleton::Instance()->gardenCamera->Object(); virtualCamera.IsActive())
        eyes.SetEuler({0, eyes.Euler().y, 0});
    Object().SetActive(false);
    virtualCamera.SetActive(false);
}

void ThirdPersonPlayerController::ToggleOn(SceneObject& virtualCamera, SceneObject& firstPersonPlayer) {
    auto& camera = GardenSingleton::Instance()->gardenCamera->Object();
    Object().SetPosition(firstPersonPlayer.Position());
    Vec3 own = Object().LocalEuler(), avatar = _avatarObj->Euler();
    // Only the heading comes from the first-person camera, so the learner goes on looking the same
    // way; pitch and roll stay as they were. The avatar is set after its surroundings have turned,
    // in world angles.
    Object().SetLocalEuler({own.x, camera.LocalEuler().y, own.z});
    _avatarObj->SetEuler({avatar.x, camera.Euler().y, avatar.z});
    Object().SetActive(true);
    _avatarObj->SetActive(true);
    virtualCamera.SetActive(true);
    firstPersonPlayer.SetActive(false);
    if (_visualiser && _hasWheelchair) _visualiser->SetBool("Wheelchair", true);
}

void ThirdPersonPlayerController::OnCreated() {
    for (auto* type : heard) MessageBroker::Instance().SubscribeForMessage(type, *this);
}
void ThirdPersonPlayerController::OnDestroyed() {
    for (auto* type : heard) MessageBroker::Instance().UnsubscribeForMessage(type, *this);
}

void ThirdPersonPlayerController::OnEnabled() {
    // Messages still arrive while this is disabled, as the subscriptions last until destruction.
    // Without clearing, an old direction would cause a step on return.
    _input = {0, 0};
    // Disabling may have stopped the turning halfway, so the next step has to start it afresh even
    // in the same direction.
    _previousDirToFace.reset();
    if (_avatarObj) _avatarObj->SetLocalPosition(Config().avatarLocalPos);
}
void ThirdPersonPlayerController::OnDisabled() { _changeFacingDirTween.Stop(); }

void ThirdPersonPlayerController::Receive(const Message& message) {
    if (Time::Scale() == 0) return;
    // Kept until the late frame uses it; a later message in the same frame replaces an earlier
    // one.
    if (auto* pad = dynamic_cast<const DPadInputMessage*>(&message)) _input = pad->Delta;
    if (auto* keys = dynamic_cast<const KeyPressMessage*>(&message))
        if (Vec2 direction = DirectionOf(*keys); direction != Vec2(0)) _input = direction;
    auto* pointer = dynamic_cast<const PrimaryInputMessage*>(&message);
    // Stands after the walking input, so one can walk while the look stick is held. The stick
    // shuts out looking by drag only.
    if (!pointer || (_rightJoystick && _rightJoystick->IsHeld()) || GardenCameraRig::IsBuilding()) return;
    auto cursor = GardenSingleton::Instance()->cursorController;
    if (pointer->KeyState == Core::Input::KeyState::Up && cursor) cursor->ShowCustomCursor();
    if (pointer->KeyState != Core::Input::KeyState::Dragging || pointer->OverUI) return;
    if (cursor) cursor->ShowCustomGrabCursor();
    Turn(pointer->Delta.y * dragLookSpeed, -pointer->Delta.x * dragLookSpeed);
}

void ThirdPersonPlayerController::OnFrame() {
    if (!_rightJoystick || !_rightJoystick->IsHeld() || Time::Scale() == 0) return;
    Vec2 turned = _rightJoystick->Direction() * (ROTATION_SPEED * Time::Step()) / Vec2(Screen::Now().Size());
    Turn(-turned.y, turned.x);
}

/// The place swings round an avatar that stands still.
void ThirdPersonPlayerController::Turn(float pitch, float yaw) {
    // Read before the turn below, which would carry the avatar along.
    Quat facing = _avatarObj ? _avatarObj->Rotation() : Quat(1, 0, 0, 0);
    Object().Turn({0, yaw, 0});
    // A standing avatar gets its old rotation back, so the camera moves round it and can see its
    // face. A walking one turns along, which keeps its steps in line with the view.
    if (!IsMoving && _avatarObj) _avatarObj->SetRotation(facing);
    lookLever->Turn({pitch, 0, 0});
    // Limits the pitch as in first person and clears any yaw or roll the lever has picked up.
    lookLever->SetLocalEuler({ClampedPitch(lookLever->LocalEuler().x), 0, 0});
    // The avatar now stands at another angle to its surroundings, so the noted direction no longer
    // holds and the next step must turn it again.
    if (!IsMoving) _previousDirToFace.reset();
}

void ThirdPersonPlayerController::OnLateFrame() {
    if (Time::Scale() == 0) return;
    // Taking the input empties it, so a direction lasts one frame and walking stops as soon as no
    // message comes.
    Vec2 input = std::exchange(_input, Vec2(0));
    if (!GardenCameraRig::IsBuilding()) {
        IsMoving = input != Vec2(0);
        if (_animator) {
            _animator->SetNumber(XDirection, input.x);
            _animator->SetNumber(ZDirection, input.y);
            _animator->SetBool(CurrentlyMoving, IsMoving);
        }
        if (IsMoving) UpdateFacing(input);
        Move(input);
    } else if (std::exchange(IsMoving, false) && _animator) {
        _animator->SetBool(CurrentlyMoving, false);
    }
    if (_visualiser && _hasWheelchair) TurnWheels();
    // The camera looks where the lever points.
    if (auto camera = GardenSingleton::Instance()->environmentLoader->PlayerCamera(); camera && lookTarget)
        camera->looksAt = followTarget->PointToLocal(lookTarget->Position());
}

void ThirdPersonPlayerController::TurnWheels() {
    // An animator forgets all when it is switched off.
    _visualiser->SetBool("Wheelchair", true);
    auto wheelchair = _visualiser->Object().FindBelow<Avatar3D::Wheelchair>();
    // Runs in build mode too, where IsMoving is already false, so the wheels stop there.
    if (wheelchair) IsMoving ? wheelchair->Walk() : wheelchair->Stop();
}

void ThirdPersonPlayerController::UpdateFacing(Vec2 input) {
    if (!_visualiser) return;
    // Only the signs count, which gives eight directions. Straight back is 180; for (-1, -1) this
    // line gives 180 and the next replaces it with -1 * 135 = -135, while (1, 0) gives 90.
    if (input.y != 0) _currentDirToFace = (input.y > 0 ? 0.0f : 180.0f);
    if (input.x != 0) _currentDirToFace = (input.x > 0 ? 1.0f : -1.0f) * (input.y > 0 ? 45.0f : input.y < 0 ? 135.0f : 90.0f);
    // Without this check a held direction would restart the quarter-second turn in each frame. An
    // empty previous value never equals a direction, so a reset forces a new turn.
    if (_previousDirToFace == _currentDirToFace) return;
    _previousDirToFace = _currentDirToFace;
    _changeFacingDirTween.Stop();
    _changeFacingDirTween = Animate::LocalRotation(_visualiser->Object(), FromEuler({0, _currentDirToFace, 0}), 0.25f);
}

void ThirdPersonPlayerController::Move(Vec2 input) {
    Vec3 way = Object().DirectionToWorld({input.x, 0, input.y});
    // No input ends here, so the late frame can call this without checking first.
    if (glm::dot(way, way) <= std::numeric_limits<float>::denorm_min()) return;
    characterController->Walk(way * (MOVE_SPEED * Time::Step()));
    Vec3 place = Object().LocalPosition();
    // The walker may have raised or lowered the body; it goes back to its fixed height above the
    // ground.
    if (place.y != HEIGHT_ABOVE_GROUND) Object().SetLocalPosition({place.x, HEIGHT_ABOVE_GROUND, place.z});
}

REGISTER_TYPE(GardenThirdPersonConfig)
REGISTER_TYPE(ThirdPersonPlayerController)

}

/*
 * Walks a first-person body about on messages from the direction pad and the keys. On creation it
 * makes a target for the camera to follow, which hangs at one of two eye positions or on the body
 * itself. Both kinds of message become a sideways and forward input, which is turned by the
 * camera's view before the body walks. The subscriptions last from creation to destruction, so
 * input that arrives while the body is inactive has to be turned away on receipt.
 */
#include "world/garden/players/FirstPersonPlayerController.h"

#include "core/input/InputManager.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "online/user/User.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/players/WalkingKeys.h"

namespace Kelvex::Games::Garden {

using namespace Core::Messaging;

Vec2 DirectionOf(const KeyPressMessage& keys) {
    // Opposite keys cancel out, so A with D gives 0. Two keys at right angles add up without being
    // shortened: W with D gives (1, 1).
    Vec2 direction(0);
    for (auto& [key, state] : keys.Keys) switch (Key(key)) {
            case Key::A:
            case Key::Left: direction.x -= 1; break;
            case Key::D:
            case Key::Right: direction.x += 1; break;
            case Key::S:
            case Key::Down: direction.y -= 1; break;
            case Key::W:
            case Key::Up: direction.y += 1; break;
            default: break;
        }
    return direction;
}

void FirstPersonPlayerController::OnCreated() {
    _target = SceneObject::Create("Target", &Object());
    PlaceTarget();
    gardenCamera->Follow(*_target);
    for (auto* type : {"DPad Input", "Key Pressed"}) MessageBroker::Instance().SubscribeForMessage(type, *this);
}

void FirstPersonPlayerController::OnDestroyed() {
    for (auto* type : {"DPad Input", "Key Pressed"}) MessageBroker::Instance().UnsubscribeForMessage(type, *this);
}

void FirstPersonPlayerController::OnEnabled() {
    Core::Input::InputManager::Instance();
    auto user = ::Common::User::Current();
    // Without a model the target has been placed as for somebody without a wheelchair. Once the
    // model arrives it is placed again; with a model already there, no waiting is needed.
    if (!shouldUseCustomPosition || !user || user->AvatarModel) return;
    StartRoutine(*this, ::Common::User::WaitForAvatarModel({this, [this](const Avatar3D::AvatarModel&) { PlaceTarget(); }}));
}

/// At the height of the avatar's eyes.
void FirstPersonPlayerController::PlaceTarget() {
    auto user = ::Common::User::Current();
    SceneObject* parent = &Object();
    if (shouldUseCustomPosition) {
        bool sits = user && user->AvatarModel && user->AvatarModel->HasWheelchair();
        parent = (sits ? wheelchairTargetParent : noWheelchairTargetParent).Get();
    }
    // The target may come from another parent, so its position is zeroed to sit exactly on the new
    // one.
    _target->SetParent(parent, Keep::LocalPose);
    _target->SetLocalPosition({0, 0, 0});
}

bool FirstPersonPlayerController::IsInBuildMode() const { return GardenCameraRig::IsBuilding(); }

void FirstPersonPlayerController::Receive(const Message& message) {
    if (!Object().IsActiveInScene() || Time::Scale() == 0 || IsInBuildMode()) return;
    if (auto* pad = dynamic_cast<const DPadInputMessage*>(&message)) Move(pad->Delta);
    if (auto* keys = dynamic_cast<const KeyPressMessage*>(&message)) Move(DirectionOf(*keys));
}

void FirstPersonPlayerController::Move(Vec2 input) {
    Vec3 ahead = gardenCamera->Object().Forward();
    // Adds the camera's right, (z, -x), times input.x to its forward times input.y, and leaves
    // height out. With the camera looking along x, ahead is (1, 0, 0), and an input of (0, 1)
    // gives (1, 0, 0) while (1, 0) gives (0, 0, -1).
    Vec3 way(input.x * ahead.z + input.y * ahead.x, 0, input.y * ahead.z - input.x * ahead.x);
    way = Object().DirectionToWorld(way);
    // Cancelled keys end here, before the walker is moved.
    if (glm::dot(way, way) <= std::numeric_limits<float>::denorm_min()) return;
    characterController->Walk(way * (SPEED * Time::Step()));
    Vec3 place = Object().LocalPosition();
    // Walking may change the height, so the body is put back to its fixed one; the comparison
    // spares a write when nothing changed.
    if (place.y != HEIGHT_ABOVE_GROUND) Object().SetLocalPosition({place.x, HEIGHT_ABOVE_GROUND, place.z});
}

REGISTER_TYPE(FirstPersonPlayerController)

}

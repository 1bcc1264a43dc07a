/*
 * Carries out what the controls ask of the body: a step for each call of Move, and angles in
 * degrees.
 */
#include "games/shadowmaze/walking/FirstPersonAvatar.h"

#include "engine/time/Time.h"

namespace Games::ShadowMaze::Controllers {

/// What comes down on its head, a gate, must not push it into the ground.
void FirstPersonAvatar::Move(Vec3 direction) {
    float height = Object().Position().y;
    // Scaled by the length of the frame, so the speed does not depend on the frame rate.
    _characterController->Walk(Object().DirectionToWorld(direction) * (_movementSpeed * Time::Step()));
    Vec3 place = Object().Position();
    Object().SetPosition({place.x, height, place.z});
}

// Replaces the whole facing, with whatever RotateAdditive has added.
void FirstPersonAvatar::Rotate(float yaw) { Object().SetEuler({0, -yaw, 0}); }

void FirstPersonAvatar::RotateAdditive(float degrees) {
    Vec3 euler = Object().LocalEuler();
    Object().SetLocalEuler({euler.x, euler.y + degrees, euler.z});
}

void FirstPersonAvatar::Look(float pitch) { _head->SetLocalEuler({-pitch, 0, 0}); }

REGISTER_TYPE(FirstPersonAvatar)

}

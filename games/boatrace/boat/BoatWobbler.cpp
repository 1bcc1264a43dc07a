/*
 * Moves only the visible hull, from the body's speed and the child's pointer, and starts tricks on
 * tagged triggers.
 */
#include "games/boatrace/boat/BoatWobbler.h"

#include "engine/physics/Collider.h"
#include "games/boatrace/boat/BoatSteering.h"

namespace Kelvex::Games::BoatRace {

void BoatWobbler::OnCreated() {
    _rigidBody = Object().Find<RigidBody>();
    bodyDirection = Object().Euler().y;
}

void BoatWobbler::OnTriggerBegin(Contact& contact) {
    if (contact.other && contact.other->Object().Tag() == "BoatRace - Trick") animator->SetTrigger(RandomItem(trickTriggerNames));
}

float BoatWobbler::WantedRoll() const {
    float offset = wobbling ? BoatSteering::PointerOffset(*camera, Object().Position()) : 0;
    // Pointing half a screen to the right asks for -20 degrees.
    return std::clamp(-roll * offset, -maxRoll, maxRoll);
}

void BoatWobbler::OnFrame() {
    auto part = [](float sensitivity) { return std::clamp(Time::Step() * sensitivity, 0.0f, 1.0f); };
    constexpr float steepest = 45;
    // At 20 metres a second the bow lifts by 14 degrees.
    float lift = std::clamp(glm::length(_rigidBody->Velocity()) * pitch, 0.0f, steepest);
    body->SetLocalEuler({-lift, 0, MixAngles(body->LocalEuler().z, WantedRoll(), part(rollSensitivity))});
    // The heading is kept apart and set in world angles last, so the hull follows the boat's turns
    // with a slight delay.
    bodyDirection = MixAngles(bodyDirection, Object().Euler().y, part(yawSensitivity));
    Vec3 turn = body->Euler();
    body->SetEuler({turn.x, bodyDirection, turn.z});
}

REGISTER_TYPE(BoatWobbler)

}

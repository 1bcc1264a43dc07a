/*
 * Turns the body a little at each fixed step; multiplying on the right keeps the turn about its
 * own axes.
 */
#include "games/minigolf/courses/TurningGate.h"

#include "engine/maths/Rotation.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(TurningGate)

void TurningGate::OnFixedStep() {
    if (auto body = Object().Find<RigidBody>()) body->GoTo(Object().Position(), Object().Rotation() * FromEuler(speed * Time::FixedStep()));
}

}

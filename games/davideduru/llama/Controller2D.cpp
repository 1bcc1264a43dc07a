/*
 * Sets a body's sideways velocity and turns its object by half a circle when the direction
 * changes.
 */
#include "games/davideduru/llama/Controller2D.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::DavidEduru {

void Controller2D::OnCreated() {
    if (!rigidBody) rigidBody = Object().Find<RigidBody>();
}

void Controller2D::Move(float speed) {
    rigidBody->SetVelocity({speed * Time::FixedStep(), 0, 0});
    // A speed of 0 is neither case, so a llama that stops keeps facing the way it ran.
    bool turnsRound = isFacingRight ? speed < 0 : speed > 0;
    if (!flipSprite || !turnsRound) return;
    Object().Turn({0, 180, 0});
    isFacingRight = !isFacingRight;
}

REGISTER_TYPE(Controller2D)

}

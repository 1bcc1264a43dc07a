/*
 * Changes how fast the ball moves but not where it is heading: one multiplication on entering,
 * then a change towards the target speed at each step inside. Both hooks find the ball by its tag
 * and leave anything else alone.
 */
#include "games/minigolf/courses/SpeedBoostZone.h"

#include "engine/maths/Numbers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "games/minigolf/MiniGolfConstants.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(SpeedBoostZone)

namespace {

/// The ball's, none for anything else.
Ref<Body> BallIn(const Contact& contact) {
    if (!contact.other || contact.other->IsTrigger() || contact.other->Object().Tag() != MiniGolfConstants::Tags::PLAYER) return {};
    return contact.other->FindBody();
}

}

void SpeedBoostZone::OnCreated() {
    if (auto collider = Object().Find<Collider>()) collider->SetTrigger(true);
}

void SpeedBoostZone::OnTriggerBegin(Contact& contact) {
    auto ball = BallIn(contact);
    // The squared speed is compared, so 0.0001 here stands for a speed of 0.01.
    if (ball && entryBoostMultiplier > 1 && glm::dot(ball->Velocity(), ball->Velocity()) > 0.0001f)
        ball->SetVelocity(ball->Velocity() * entryBoostMultiplier);
}

void SpeedBoostZone::OnTriggerStay(Contact& contact) {
    auto ball = BallIn(contact);
    float speed = ball ? glm::length(ball->Velocity()) : 0;
    // With no ball the speed is 0, so this line also keeps the next one from using an empty
    // reference or dividing by zero.
    if (speed < 0.0001f || (speed > targetSpeed && !clampToTarget)) return;
    // Dividing by the speed leaves the bare direction. At acceleration 4 and a step of 0.02 s, a
    // speed of 2 becomes 2.08.
    ball->SetVelocity(ball->Velocity() / speed * MoveTowards(speed, targetSpeed, acceleration * Time::FixedStep()));
}

}

/*
 * Separate parts that act on the boat's body, its tilt and its pilot, in fixed steps, in frames or
 * when something is hit or collected.
 */
#include "games/boatrace/boat/BoatParts.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/physics/Questions.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::BoatRace {

void Friction::OnFixedStep() {
    auto body = Object().Find<RigidBody>();
    Vec3 speed = Object().DirectionToLocal(body->Velocity());
    // With a sideways speed of 10 and a sideFriction of 1, 10 pushes against the slide and 10 *
    // 0.6 = 6 ahead, whichever side it slides to.
    float ahead = -speed.z * forwardFriction + std::abs(speed.x) * sideFriction * slippageTransfer;
    body->Push(Object().DirectionToWorld({-speed.x * sideFriction, 0, ahead}) * Time::Step());
}

void Booster::OnStarted() {
    harvester->RegisterTag("Boost", {this, [this](Common::HarvestableObject&) {
                                         Object().Find<RigidBody>()->Push(Object().Forward() * boostAmount);
                                     }});
}

void SlopeOrienter::OnFixedStep() {
    constexpr float deepest = 10;
    // What carries it is not below it.
    auto carrier = Object().FindInParents<Body>();
    auto below = Solid::Ray(Object().Position(), {0, -1, 0}, deepest, {.except = carrier ? &carrier->Object() : &Object()});
    if (!below) return;
    // Right crossed with the ground's normal points ahead along the surface: (1,0,0) and (0,1,0)
    // give (0,0,1).
    Quat along = LookRotation(glm::cross(Object().Right(), below->normal));
    // At a speed of 5, a step of 0.02 seconds covers a tenth of the turn; the limit of 1 prevents
    // overshooting.
    Object().SetRotation(glm::slerp(Object().Rotation(), along, std::min(Time::Step() * smoothingSpeed, 1.0f)));
}

void Pilot::OnCreated() {
    obstacleTrigger->RegisterForCollision({this, [this] {
                                               if (auto avatar = figure->Avatar()) avatar->Object().Find<Animator>()->SetTrigger("Crash");
                                           }});
}

void Pilot::OnFrame() {
    // There may be no avatar yet, so this is asked in each frame.
    if (auto avatar = figure->Avatar()) avatar->Object().Find<Animator>()->SetNumber("Lean", AngleBetween(0, hull->Euler().z));
}

REGISTER_TYPE(Friction)
REGISTER_TYPE(Booster)
REGISTER_TYPE(SlopeOrienter)
REGISTER_TYPE(Pilot)

}

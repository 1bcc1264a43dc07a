/*
 * Turns the child's pointer into a heading and pushes the boat along it in each fixed step. While
 * it is stopped or has crashed, only its spin is braked. Wake, levelling and records follow in
 * both cases.
 */
#include "games/boatrace/boat/BoatSteering.h"

#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::Games::BoatRace {

void BoatSteering::OnCreated() {
    _body = Object().Find<RigidBody>();
    obstacleTrigger->RegisterForCollision({this, &BoatSteering::Crash});
}

void BoatSteering::Crash() {
    crash = true;
    // The timer runs in OnFrame; until it fires, OnFixedStep doesn't call Drive.
    timer.AddEvent(crashDelay, {this, [this] { crash = false; }});
}

void BoatSteering::IncreaseThrust(float thrustIncrease, float duration) {
    Animate::Value(*this, &BoatSteering::thrust, [](BoatSteering& boat, float value) { boat.thrust = value; }, thrust + thrustIncrease,
                   duration, {.easing = Easing::OutCubic});
}

float BoatSteering::PointerOffset(const Camera& camera, Vec3 from) {
    if (Input::Touches().empty() && !Input::HasMouse()) return 0;
    float width = float(Screen::Now().Size().x);
    // Pointing at 0.6 of the width with the place at 0.5 gives 0.1; with a sensitiveZone of 0.2
    // that is half of full steering.
    return std::clamp(Input::PointerPosition().x / width, 0.0f, 1.0f) - camera.WorldToScreen(from).x / width;
}

float BoatSteering::Steering() const {
    return std::clamp(PointerOffset(*camera, steeringTarget->Position()) / sensitiveZone, -1.0f, 1.0f);
}

void BoatSteering::OnFixedStep() {
    if (stopped || crash) _body->Twist(-glm::radians(_body->Spin()) * stoppingTorqueMultiplier * Time::Step());
    else Drive();
    bool splashes = !stopped && Object().Position().y < maxSprayHeight;
    for (auto& spray : wake) spray->SetActive(splashes);
    // Takes out any roll from the physics; the visible lean belongs to BoatWobbler.
    if (Vec3 turn = Object().Euler(); turn.z != 0) Object().SetEuler({turn.x, turn.y, 0});
    KeepRecords();
}

void BoatSteering::Drive() {
    auto& view = camera->Object();
    // Full steering adds 3 to the side for 10 ahead, about 17 degrees off the camera's direction.
    Vec3 way = view.Forward() * FORWARD_INPUT_CALCULATION_OFFSET + view.Right() * (Steering() * steeringAmount);
    Object().SetRotation(LookRotation({way.x, 0, way.z}));
    _body->Push(Object().Forward() * thrust * Time::Step());
}

void BoatSteering::KeepRecords() {
    auto rounded = [](float value) { return std::to_string(int(Round(value))); };
    float height = Object().Position().y, speed = glm::length(_body->Velocity());
    // The record starts at 0, so heights below that leave the text empty.
    if (height > maxHeight) maxHeight = height, _mostAirTime = rounded(height) + " m";
    if (speed > maxSpeed) maxSpeed = speed, _topSpeed = rounded(speed) + " m/s";
}

REGISTER_TYPE(BoatSteering)

}

/*
 * Decides what became of a kicked ball. GoalDetector reports a goal, while MissDetector reports a
 * ball that left the bounds or came to rest; a fragile ball also misses on its first contact.
 * ShotTaken opens the judging and ShotCounted closes it, so the game hears one result for each
 * ball.
 */
#include "games/virav/pitch/Ball.h"

#include "engine/physics/Collider.h"
#include "games/virav/ViravGame.h"

namespace Kelvex::Games::Virav {

std::vector<std::string> Ball::Shouts() const {
    std::vector<std::string> shouts;
    for (auto& shout : _localizedShouts) shouts.push_back(shout.Text());
    return shouts;
}

void Ball::OnCreated() {
    _gameManager = World::Now().Find<ViravGame>();
    _objectRotator = Object().Find<Common::ObjectRotator>();
    _objectRotator->StartRotating({0, _rotationSpeed, 0});
}

void Ball::OnFrame() {
    if (ShotTaken) _objectRotator->StopRotating();
}

void Ball::TakeShot() {
    ShotTaken = true;
    _gameManager->ShotTaken();
}

void Ball::ScoreShot() {
    // Goal and miss share this flag, so whichever comes first wins.
    if (std::exchange(ShotCounted, true)) return;
    _gameManager->ShotScored(*this);
    Impact();
}

void Ball::MissShot() {
    if (std::exchange(ShotCounted, true)) return;
    _gameManager->ShotMissed();
}

void Ball::Impact() {
    // The effect is an object of its own, so it can play on after the ball is destroyed.
    auto& effect = Copy(_scoreEffect, Object().Position(), Object().Rotation());
    effect.Object().SetLocalScale(Object().LocalScale());
    effect.Object().Add<::Common::Components::ParticleCleaner>();
    effect.Play();
    Destroy(Object());
}

void Ball::OnContactBegin(Contact&) {
    if (!ShotTaken || !_fragile || ShotCounted) return;
    Impact();
    MissShot();
}

void GoalDetector::OnTriggerBegin(Contact& contact) {
    if (!_ball->ShotTaken || _ball->ShotCounted || !contact.other || contact.other->Object().Tag() != "Virav - Net Target") return;
    _ball->ScoreShot();
    SetOn(false);
}

void MissDetector::OnCreated() {
    _ball = Object().Find<Ball>();
    _rigidBody = Object().Find<RigidBody>();
}

void MissDetector::OnFrame() {
    // Frames in which time stands still don't count, or a pause would make a flying ball a miss.
    if (!_ball->ShotTaken || _ball->ShotCounted || Time::Step() <= 0) return;
    bool lies = glm::length(_rigidBody->Velocity()) < _stationaryThreshold;
    // One faster frame starts the count again. With a limit of 20, the 21st slow frame in a row
    // makes the miss.
    _stationaryFrameCount = lies ? _stationaryFrameCount + 1 : 0;
    if (_stationaryFrameCount <= _stationaryFrameCountMax) return;
    _ball->MissShot();
    SetOn(false);
}

void MissDetector::OnTriggerEnd(Contact& contact) {
    // No need to ask for ShotCounted here, since MissShot ignores a ball that has been judged.
    if (_ball->ShotTaken && contact.other && contact.other->Object().Tag() == "Virav - Bounds") _ball->MissShot();
}

REGISTER_TYPE(Ball)
REGISTER_TYPE(GoalDetector)
REGISTER_TYPE(MissDetector)

}

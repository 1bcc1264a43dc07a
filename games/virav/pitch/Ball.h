#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"
#include "framework/kit/objects/Objects.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

class ViravGame;

/// What is kicked: a football, mostly. Each is a goal or a miss, once.
class Ball : public Component, public IContactBegin {
public:
    using Needs = Companions<Common::ObjectRotator>;
    bool ShotTaken = false, ShotCounted = false;
    /// What it may say in the net.
    std::vector<std::string> Shouts() const;

    void TakeShot();
    void ScoreShot();
    void MissShot();
    /// It is gone in a puff.
    void Impact();

    void OnCreated() override;
    void OnFrame() override;
    void OnContactBegin(Contact& contact) override;

private:
    Ref<ParticleSystem> _scoreEffect;
    /// Breaks on whatever it touches after the kick.
    bool _fragile = false;
    std::vector<LocalisedText> _localizedShouts;
    /// It turns while it waits, in degrees a second.
    float _rotationSpeed = 200;

    Ref<Common::ObjectRotator> _objectRotator;
    Ref<ViravGame> _gameManager;
    DESCRIBE(Ball, (Component), _scoreEffect, _fragile, _localizedShouts, _rotationSpeed)
};

/// On a ball: knows the inside of the goal.
class GoalDetector : public Component, public ITriggerBegin {
public:
    using Needs = Companions<Ball>;
    void OnCreated() override { _ball = Object().Find<Ball>(); }
    void OnTriggerBegin(Contact& contact) override;

private:
    Ref<Ball> _ball;
    DESCRIBE(GoalDetector, (Component))
};

/// On a ball: notices when it has left the pitch, or lies.
class MissDetector : public Component, public ITriggerEnd {
public:
    using Needs = Companions<Ball>;
    void OnCreated() override;
    void OnFrame() override;
    void OnTriggerEnd(Contact& contact) override;

private:
    /// It lies when it is slower, in metres a second, for more than so many frames.
    float _stationaryThreshold = 0.3f, _stationaryFrameCountMax = 20;
    Ref<Ball> _ball;
    Ref<RigidBody> _rigidBody;
    float _stationaryFrameCount = 0;
    DESCRIBE(MissDetector, (Component), _stationaryThreshold, _stationaryFrameCountMax)
};

}

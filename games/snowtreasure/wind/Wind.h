#pragma once
#include "core/motion/ObjectMotions.h"
#include "engine/animation/Animate.h"
#include "engine/animation/Animator.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// How strong the wind is, from 0 to about 1. A scene has one.
class WindSource : public Component {
public:
    float WindForce() const { return windForce; }
    void SetNewWindForce(float desiredWindForce, float duration);

private:
    void Set(float force) { windForce = force; }
    float windForce = 0;
    Animation _change;
    DESCRIBE(WindSource, (Component), windForce)
};

/// What looks for the wind once a second, and rests in a scene without any.
class WindBlown : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    /// Once a second while there is wind to be felt or not.
    virtual void OnTick() = 0;
    float Force() const { return _source ? _source->WindForce() : 0; }
    DESCRIBE(WindBlown, (Component))

private:
    void Look();
    Ref<WindSource> _source;
};

/// Sways in the wind, each tree a little otherwise.
class AnimatedTree : public WindBlown {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    static constexpr float MAX_SHAKE_SPEED = 50, MAX_SHAKE_AMOUNT = 50;
    void OnTick() override;

    Ref<Animator> animator;
    bool shouldShake = false;
    float _previousWindForce = 0, _variation = 1;
    DESCRIBE(AnimatedTree, (WindBlown), animator, shouldShake)
};

/// Rocks a small thing in the wind.
class WindShaker : public WindBlown {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr float RESET_DURATION = 0.25f;
    void OnTick() override;
    Vec3 Angles() const { return isLocal ? Object().LocalEuler() : Object().Euler(); }

    GamesFramework::Utils::Axis axis = GamesFramework::Utils::Axis::X;
    /// Whether the angles are those in its parent.
    bool isLocal = true;
    float minAngle = -3, maxAngle = 3;
    float maxSpeed = 20;
    Vec3 _initialAngles{0};
    bool _isReset = true;
    float _phase = 0;
    Animation _reset;
    DESCRIBE(WindShaker, (WindBlown), axis, isLocal, minAngle, maxAngle, maxSpeed)
};

/// Spins as quick as it is told to.
class Anemometer : public Component {
public:
    /// In rounds a minute, reached in so many seconds.
    void SetWindSpeed(float rpm, float accelerationDuration);
    void OnFrame() override;

private:
    Ref<SceneObject> pivot;
    bool clockwise = true;
    float _currentRpm = 0;
    Animation _change;
    DESCRIBE(Anemometer, (Component), pivot, clockwise, SetWindSpeed)
};

}

#pragma once
#include "engine/animation/Animate.h"
#include "engine/describe/Type.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/object/SceneObject.h"

namespace Common::Components {
using namespace Engine;

/// Lets its object drift to and fro; the speeds scale the steps, not their frequency.
class ObjectWobbler : public Component {
public:
    void OnFrame() override;

private:
    float _xWobbleSpeed = 0, _xWobbleDistance = 0;
    float _yWobbleSpeed = 0, _yWobbleDistance = 0;
    float _zWobbleSpeed = 0, _zWobbleDistance = 0;
    DESCRIBE(ObjectWobbler, (Component), _xWobbleSpeed, _xWobbleDistance, _yWobbleSpeed, _yWobbleDistance,
             _zWobbleSpeed, _zWobbleDistance)
};

enum class Space { World, Local };
DESCRIBE_ENUM(Space, World, Local)

/// Moves its object to and fro between two points until it is switched off.
class PingPongMover : public Component {
public:
    Vec3 GetNewEndPos(Vec3 currentEnd) const;
    void OnStarted() override;
    void OnDisabled() override;

private:
    void MoveTo(Vec3 end);

    Vec3 pos1{0}, pos2{0};
    /// Whether the next value is a speed in units a second, or a time in seconds.
    bool isSpeedBased = true;
    float speedOrDuration = 1;
    bool startAtPos1 = false, stopOnDisable = true;
    Easing ease = Easing::Linear;
    Space space = Space::World;
    Animation _tween;
    DESCRIBE(PingPongMover, (Component), pos1, pos2, isSpeedBased, speedOrDuration, startAtPos1, stopOnDisable, ease,
             space)
};

/// Ends the object of a particle effect that is over.
class ParticleCleaner : public Component {
public:
    void OnCreated() override { _ps = Object().Find<ParticleSystem>(); }
    void OnFrame() override {
        if (!_ps->IsAlive()) Destroy(_ps->Object());
    }

private:
    Ref<ParticleSystem> _ps;
    DESCRIBE(ParticleCleaner, (Component))
};

}

namespace Kelvex::Common::Effects {
using namespace Engine;

/// Keeps its object facing another.
class ForcedFocus : public Component {
public:
    void OnLateFrame() override { Object().LookAt(_focus->Position()); }

private:
    Ref<SceneObject> _focus;
    DESCRIBE(ForcedFocus, (Component), _focus)
};

}

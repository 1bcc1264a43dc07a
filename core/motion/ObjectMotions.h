#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

enum class Axis { X, Y, Z };
DESCRIBE_ENUM(Axis, X, Y, Z)

/// Lets its object swing to and fro along one of its parent's axes.
class ObjectBouncer : public Component {
public:
    void OnCreated() override { _basePosition = Object().LocalPosition(); }
    void OnFrame() override;

private:
    float BounceAmplitude = 0;
    /// In radians a second.
    float BounceRate = 0;
    Axis BounceAxis = Axis::X;
    float _progress = 0;
    Vec3 _basePosition{0};
    DESCRIBE(ObjectBouncer, (Component), BounceAmplitude, BounceRate, BounceAxis)
};

/// Lets its object grow and shrink.
class ObjectPulser : public Component {
public:
    void OnCreated() override { _baseScale = Object().LocalScale(); }
    void OnFrame() override;

private:
    float PulseAmplitude = 0;
    /// In radians a second.
    float PulseRate = 0;
    float _progress = 0;
    Vec3 _baseScale{1};
    DESCRIBE(ObjectPulser, (Component), PulseAmplitude, PulseRate)
};

/// Moves its object on and on.
class ObjectPanner : public Component {
public:
    void OnFrame() override;

private:
    /// Units a second.
    Vec3 PanRate{0};
    DESCRIBE(ObjectPanner, (Component), PanRate)
};

/// Follows a target smoothly, like a dog on a long lead.
class ObjectChaser : public Component {
public:
    void StartChasing(Ref<SceneObject> target) { Target = target; }
    void OnFrame() override;

    Ref<SceneObject> Target;

private:
    /// It is nearly there after about twice as long.
    float SmoothTime = 1;
    /// Whether it also turns as the target does, by at most so many degrees a second.
    bool ChaseFacing = false;
    float MaxAngleDelta = 45;
    Vec3 _velocity{0};
    DESCRIBE(ObjectChaser, (Component), Target, SmoothTime, ChaseFacing, MaxAngleDelta, StartChasing)
};

}

namespace Kelvex::Utils {
using namespace Engine;

/// Lays an element of the interface a little aslant, each time another way.
class RandomUITilt : public Component {
public:
    void OnStarted() override;

private:
    /// In degrees.
    std::vector<float> rotationValues;
    DESCRIBE(RandomUITilt, (Component), rotationValues)
};

}

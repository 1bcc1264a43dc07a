#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Goes to and fro before the goal, by the time that really passes.
class GoalKeeper : public Component {
public:
    void OnCreated() override { _startPosition = Object().Position(); }
    void OnFixedStep() override { Strafe(); }
    /// Also between the steps, or it jerks.
    void OnFrame() override {
        if (Time::Scale() > 0) Strafe();
    }

private:
    void Strafe();

    /// In metres to each side, and radians a second.
    float _strafingRange = 1, _strafingSpeed = 1;
    Vec3 _startPosition{0};
    DESCRIBE(GoalKeeper, (Component), _strafingRange, _strafingSpeed)
};

}

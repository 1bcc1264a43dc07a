#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::VazuRudode {
using namespace Engine;

class CakeController;

/// The computer's baker. It answers nothing: now and then it puts something on the cake.
class CakeBakersBot : public Component {
public:
    void Initialize(const Ref<CakeController>& cake);
    void ExecuteAction();
    void FinishBehaviour() { mIsActive = false; }
    bool IsActive() const { return mIsActive; }
    /// In seconds.
    float GetNextActionTime() const { return _actionDelayTime + Random::Float() * _actionDelayRange; }

    void OnFrame() override { mTimer.Tick(Time::Step()); }

private:
    float _actionDelayTime = 5, _actionDelayRange = 8;

    Timer mTimer;
    bool mIsActive = false;
    Ref<CakeController> mCakeController;
    DESCRIBE(CakeBakersBot, (Component), _actionDelayTime, _actionDelayRange)
};

}

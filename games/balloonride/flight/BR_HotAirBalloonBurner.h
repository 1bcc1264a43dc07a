#pragma once
#include "engine/animation/Animate.h"
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

class BR_Flame;
class BR_HotAirBalloonController;

/// Burns what right answers give: the flame leaps up, then burns down until it is out.
class BR_HotAirBalloonBurner : public Component {
public:
    /// Below 0 the air cools instead, for a while.
    void SetFuelAmount(float fuelAmount, bool isLuckyFlame);
    /// Above 0 the balloon climbs, below it sinks.
    float FlameStrength() const { return flameStrength; }
    void OnRefueled(bool isLuckyFlame) { Deplete(isLuckyFlame); }
    void OnGrounded() {}
    /// At once, for good.
    void PutOut();

private:
    void SetFlameStrength(float strength) { flameStrength = strength; }
    void Deplete(bool isLuckyFlame);
    void OnBurntDown();

    Ref<BR_HotAirBalloonController> controller;
    /// Without one no colours change.
    Ref<BR_Flame> flame;
    Easing refuelEase = Easing::OutQuad, depleteEase = Easing::Linear;
    float flameStrength = 0;
    Animation _change;
    DESCRIBE(BR_HotAirBalloonBurner, (Component), controller, flame, refuelEase, depleteEase)
};

}

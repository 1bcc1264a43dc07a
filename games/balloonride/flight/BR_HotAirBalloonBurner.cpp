/*
 * Drives the flame's strength with one animation at a time. SetFuelAmount starts the rise, whose
 * end calls OnRefueled and so Deplete; when the strength is back at 0, OnBurntDown returns a
 * special flame to its usual colour. Starting or putting out the flame first stops whatever was
 * running, so an old rise can't set off a late Deplete.
 */
#include "games/balloonride/flight/BR_HotAirBalloonBurner.h"

#include "games/balloonride/BR_Constants.h"
#include "games/balloonride/flame/BR_Flame.h"
#include "games/balloonride/flight/BR_HotAirBalloonController.h"

namespace Kelvex::Games::BalloonRide {

using namespace BR_Constants;

void BR_HotAirBalloonBurner::SetFuelAmount(float fuelAmount, bool isLuckyFlame) {
    _change.Stop();
    // A penalty isn't eased: the strength jumps below 0 and holds there until the delayed call
    // sets it to 0.
    if (fuelAmount < 0) {
        flameStrength = fuelAmount;
        _change = Animate::Call(*this, Config::PENALTY_DROP_DURATION, {this, [this] { flameStrength = 0; }});
        return;
    }
    auto& lucky = *controller->GameConfig().luckyFlameConfig;
    if (isLuckyFlame) {
        fuelAmount *= lucky.fuelAmountMultiplier;
        if (flame) flame->SetToSpecialColour(lucky.changeColorDuration);
    }
    _change = Animate::Value(*this, &BR_HotAirBalloonBurner::FlameStrength, &BR_HotAirBalloonBurner::SetFlameStrength, fuelAmount,
                             Config::STANDARD_REFUEL_DURATION,
                             {.easing = refuelEase, .onComplete = {this, [this, isLuckyFlame] { OnRefueled(isLuckyFlame); }}});
}

void BR_HotAirBalloonBurner::Deplete(bool isLuckyFlame) {
    auto& config = controller->GameConfig();
    // With the default settings, a lucky fuel of 2 becomes 2.3 and burns down at 1.25 a second in
    // 1.84 seconds; a plain one takes 0.8.
    float speed = config.burnerDepleteSpeed * (isLuckyFlame ? config.luckyFlameConfig->depleteSpeedMultiplier : 1);
    _change = Animate::Value(*this, &BR_HotAirBalloonBurner::FlameStrength, &BR_HotAirBalloonBurner::SetFlameStrength, 0, speed,
                             {.easing = depleteEase, .bySpeed = true, .onComplete = {this, &BR_HotAirBalloonBurner::OnBurntDown}});
}

void BR_HotAirBalloonBurner::OnBurntDown() {
    if (flame && flame->IsSpecialColour()) flame->SetToDefaultColour(controller->GameConfig().luckyFlameConfig->changeColorDuration);
}

void BR_HotAirBalloonBurner::PutOut() {
    _change.Stop();
    flameStrength = 0;
}

REGISTER_TYPE(BR_HotAirBalloonBurner)

}

/*
 * Runs the cycle of one resource: a random charge time counts down each frame, then the indicators
 * appear and stay until it is harvested. Harvest also starts the first cycle, from OnStarted,
 * where the value it returns is dropped.
 */
#include "games/zezuradev/farm/FarmResource.h"

namespace Kelvex::Games::Zezuradev {

int FarmResource::Harvest() {
    _ready = false;
    _readyTime = Random::Float(_minChargeTime, _maxChargeTime);
    if (_mobileResource) _mobileResource->Push(_harvestForce);
    _readyIndicator->Disappear();
    if (_rotatingIndicator) _rotatingIndicator->StopRotating();
    return _harvestValue;
}

void FarmResource::OnFrame() {
    if (_ready) return;
    // With a multiplier of 2, a charge of 6 seconds is over in 3.
    _readyTime -= Time::Step() * _parentField->ResourceSpeedMultiplier;
    if (_readyTime <= 0) Ripen();
}

void FarmResource::Ripen() {
    _ready = true;
    if (_mobileIndicator) ThrowIndicator();
    if (_rotatingIndicator) _rotatingIndicator->StartRotating();
    _readyIndicator->Appear();
}

void FarmResource::ThrowIndicator() {
    _mobileIndicator->Object().SetPosition(_indicatorTarget->Position());
    if (!_mobileIndicatorRandomRotationDisabled)
        _mobileIndicator->Object().SetRotation(glm::angleAxis(Random::Float(0, 2 * glm::pi<float>()), Random::OnUnitSphere()));
    _mobileIndicator->Push(_indicatorTarget->DirectionToWorld(_appearForce));
}

REGISTER_TYPE(FarmResource)

}

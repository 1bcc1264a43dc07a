#include "games/drive/cars/DriveVehicle.h"

#include "engine/maths/Colours.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Drive {

void DriveVehicle::OnCreated() {
    _laneDistances.assign(_track->Lanes().size(), 0);
    if (_harvester) _harvester->RegisterTag(_boostTag, {this, &DriveVehicle::ConsumeBoost});
    float red = Random::Float(), green = Random::Float(), blue = Random::Float();
    Tint({red, green, blue, 1});
    EndBoost();
}

void DriveVehicle::Tint(Colour colour) {
    if (_tintableRenderer) _tintableRenderer->OwnMaterial().Set("_Tint", colour);
    if (!_underlightingRenderer) return;
    auto opposite = ToHsv(colour);
    opposite.hue += 0.5f;
    Colour light = FromHsv(opposite);
    light.a = 1 - opposite.value;
    _underlightingRenderer->OwnMaterial().Set("_TintColor", light);
}

// Driving

void DriveVehicle::StartEngine() {
    EngineRunning = true;
    _splineWalker->StartWalking();
}
void DriveVehicle::StopEngine() {
    EngineRunning = false;
    EndBoost();
}
void DriveVehicle::EnableCruiseControl() {
    Cruising = true;
    EndBoost();
}

float DriveVehicle::MaximumSpeed() const {
    // Too quick to stop in time, it would go right through the car ahead.
    bool boosts = _boosting && !EmergencyStopping();
    return (boosts ? _speedBoosting : Cruising ? _speedCruising : _speedRacing) + SpeedBonus;
}
float DriveVehicle::Acceleration() const {
    if (EmergencyStopping()) return _decelerationEmergency;
    if (Speed > MaximumSpeed() || !EngineRunning) return _deceleration;
    return _boosting ? _accelerationBoosting : _accelerationCruising;
}

void DriveVehicle::OnFrame() {
    _timer.Tick(Time::Step());
    float top = MaximumSpeed();
    // Behind another car it may roll back until there is room.
    Speed = std::clamp(Speed + Acceleration() * Time::Step(), EmergencyStopping() ? -top : 0, top);
    _splineWalker->SetSpeed(Speed * (_obeyTrackSpeedHints || Cruising ? GetSpeedHint(CurrentLane) : 1));
    UpdateLaneDistances();
}

float DriveVehicle::Progress() const {
    return _splineWalker->Spline ? _splineWalker->CurrentDistanceAlongSpline / _splineWalker->SplineLength() : 0;
}

// Lanes

bool DriveVehicle::CanMoveLeft() const { return CurrentLane < _track->LaneCount() - 1 && !_leftBumper->IsOccupied(); }
bool DriveVehicle::CanMoveRight() const { return CurrentLane > 0 && !_rightBumper->IsOccupied(); }
void DriveVehicle::MoveLeft() {
    if (!Cruising && CanMoveLeft()) ChangeLane(1);
}
void DriveVehicle::MoveRight() {
    if (!Cruising && CanMoveRight()) ChangeLane(-1);
}

void DriveVehicle::ChangeLane(int by) {
    Vec3 there = PlaceOnLane(CurrentLane + by);
    CurrentLane += by;
    _splineWalker->ChangeSpline(*_track->Lanes()[std::size_t(CurrentLane)], there, CurrentCurveIndex());
}

Vec3 DriveVehicle::PlaceOnLane(int lane) const {
    return Position() + _splineWalker->Object().Right() * (_track->LaneWidth() * float(CurrentLane - lane));
}

void DriveVehicle::SetTrackAndDistance(int lane, BezierSpline& spline, float distance) {
    CurrentLane = lane;
    _splineWalker->ChangeSpline(spline, distance);
    _chaser->Object().SetPosition(Position());
    _chaser->Object().SetRotation(_splineWalker->Object().Rotation());
    UpdateLaneDistances();
}

void DriveVehicle::UpdateLaneDistances() {
    if (!_splineWalker->Spline) return;
    for (int lane = 0; lane < int(_laneDistances.size()); ++lane)
        _laneDistances[std::size_t(lane)] = lane == CurrentLane
                                                ? _splineWalker->CurrentDistanceAlongSpline
                                                : _track->Lanes()[std::size_t(lane)]->GetDistanceAtPoint(PlaceOnLane(lane), CurrentCurveIndex());
}

// Boosts

void DriveVehicle::ConsumeBoost(Common::HarvestableObject&) {
    // Lightning that is still shrinking away as a question comes makes nobody faster.
    if (Cruising) return;
    _timer.ClearEvent({this, &DriveVehicle::EndBoost});
    _boosting = true;
    _timer.AddEvent(_boostDuration, {this, &DriveVehicle::EndBoost});
    if (_boostShaker) _boostShaker->SetAmplitude(_boostShakeAmplitude);
    if (_boostStretcher) _boostStretcher->StretchFieldOfView(_boostFovStretch, _boostFovStretchTime, _boostDuration);
    if (_boostTrail) _boostTrail->SetLays(true);
}

void DriveVehicle::EndBoost() {
    if (!std::exchange(_boosting, false)) return;
    if (_boostShaker) _boostShaker->SetAmplitude(0);
    if (_boostTrail) _boostTrail->SetLays(false);
    if (_boostStretcher) _boostStretcher->ResetFieldOfView(_boostFovStretchTime);
}

REGISTER_TYPE(DriveVehicle)

}

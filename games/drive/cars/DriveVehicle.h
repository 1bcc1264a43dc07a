#pragma once
#include "core/effects/ObjectShaker.h"
#include "core/motion/FieldOfViewStretcher.h"
#include "core/motion/ObjectMotions.h"
#include "core/splines/SplineDistanceWalker.h"
#include "core/timer/Timer.h"
#include "engine/drawing/Ribbon.h"
#include "framework/kit/objects/Harvest.h"
#include "games/drive/cars/Bumper.h"
#include "games/drive/route/DriveTrack.h"

namespace Kelvex::Games::Drive {

/// A car that goes along its lane by itself. It keeps its distance, and changes lanes when it is told to and there is room.
class DriveVehicle : public Component {
public:
    /// From the right.
    int CurrentLane = 0;
    float Speed = 0;
    /// Added to its top speed.
    float SpeedBonus = 0;
    bool EngineRunning = false;
    /// Slow and in its lane, while the child answers questions.
    bool Cruising = false;

    void StartEngine();
    void StopEngine();
    void EnableCruiseControl();
    void DisableCruiseControl() { Cruising = false; }
    void MoveLeft();
    void MoveRight();
    bool CanMoveLeft() const;
    bool CanMoveRight() const;
    /// Puts it there at once.
    void SetTrackAndDistance(int lane, BezierSpline& spline, float distance);
    void EndBoost();
    /// The light below it shows the opposite colour.
    void Tint(Colour colour);

    bool EmergencyStopping() const { return _frontBumper->IsOccupied(); }
    bool IsBoosting() const { return _boosting; }
    /// 1 is as fast as it races.
    float SpeedRatio() const { return Speed / _speedRacing; }
    /// How much of its lane it has gone, from 0 to 1.
    float Progress() const;
    int CurrentCurveIndex() const { return _splineWalker->CurrentCurveIndex; }
    Vec3 Position() const { return _splineWalker->Object().Position(); }
    /// How far along each lane this car is.
    const std::vector<float>& LaneDistances() const { return _laneDistances; }
    float GetSpeedHint(int lane) const { return _track->GetSpeedHint(lane, CurrentCurveIndex()); }
    float MaximumSpeed() const;
    float Acceleration() const;

    void OnCreated() override;
    void OnFrame() override;

private:
    void ConsumeBoost(Common::HarvestableObject&);
    /// By so many lanes to the left.
    void ChangeLane(int by);
    Vec3 PlaceOnLane(int lane) const;
    void UpdateLaneDistances();

    /// The point that goes along the lane, and the body that follows it smoothly.
    Ref<SplineDistanceWalker> _splineWalker;
    Ref<GamesFramework::Utils::ObjectChaser> _chaser;
    Ref<DriveTrack> _track;
    Ref<Bumper> _leftBumper, _rightBumper, _frontBumper;
    /// Only who catches boosts has one.
    Ref<Common::Harvester> _harvester;
    Ref<Renderer> _tintableRenderer, _underlightingRenderer;
    std::string _boostTag;
    /// In metres a second.
    float _speedCruising = 7, _speedRacing = 7, _speedBoosting = 7;
    /// By how much the speed changes in a second.
    float _accelerationCruising = 12, _accelerationBoosting = 25, _deceleration = -15, _decelerationEmergency = -40;
    float _boostDuration = 2;
    /// Whether it is slower on the inside of bends also while it races.
    bool _obeyTrackSpeedHints = false;
    Ref<Kelvex::Common::Utilities::ObjectShaker> _boostShaker;
    float _boostShakeAmplitude = 0;
    Ref<GamesFramework::Utils::FieldOfViewStretcher> _boostStretcher;
    float _boostFovStretch = 0, _boostFovStretchTime = 0;
    Ref<Trail> _boostTrail;

    bool _boosting = false;
    std::vector<float> _laneDistances;
    Common::Timer _timer;
    DESCRIBE(DriveVehicle, (Component), _splineWalker, _chaser, _track, _leftBumper, _rightBumper, _frontBumper, _harvester,
             _tintableRenderer, _underlightingRenderer, _boostTag, _speedCruising, _speedRacing, _speedBoosting, _accelerationCruising,
             _accelerationBoosting, _deceleration, _decelerationEmergency, _boostDuration, _obeyTrackSpeedHints, _boostShaker,
             _boostShakeAmplitude, _boostStretcher, _boostFovStretch, _boostFovStretchTime, _boostTrail, MoveLeft, MoveRight)
};

}

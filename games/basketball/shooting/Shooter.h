#pragma once
#include "engine/animation/Net.h"
#include "engine/camera/Camera.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BasketballGame;
class ObjectPoolBasketball;
class ScoreBasketball;
class SplineBasketball;
class UpdateLocation;

/// Throws like a sling: press on the ball that waits, pull back, let go. The way pulled is the strength, pulling down lifts,
/// and the finger's place from left to right turns the aim the other way.
class Shooter : public Component {
public:
    void Aim();
    void Shoot();
    void Cancel();
    /// The push that sends the ball off.
    Vec3 CalculateForce(float shotPower) const;
    /// How hard a pull between two points throws, forwards and upwards. They are parts of the screen, from its middle.
    Vec2 PowerOf(Vec2 from, Vec2 to) const;
    /// Where the finger turns the aim, in degrees.
    float RotationAmount() const;
    static float Remap(float val, float in1, float in2, float out1, float out2);

    /// After a ball has landed, the next one comes.
    void BringBall();
    void StopBringingBall() { _ballActive.Stop(); }
    /// After a basket the child goes on to the next spot.
    void MoveOn() { StartRoutine(*this, UpdateLoc()); }
    void SetCanPull(bool can) { canPull = can; }
    /// After every tenth basket.
    bool ThrowsToaster() const;
    /// What waits at the spot: a ball or a toaster.
    void ShowWaiting();
    void ShowFire(bool shown) { fireParticles->SetActive(shown); }

    void OnStarted() override;
    void OnFrame() override;

private:
    void Press();
    void Hold();
    void Release();
    /// Of the screen, from its middle.
    static Vec2 PointerFraction();
    Routine BallActive();
    Routine UpdateLoc();

    Ref<BasketballGame> basketball;
    Ref<ObjectPoolBasketball> opb;
    Ref<SplineBasketball> spline;
    Ref<ScoreBasketball> score;
    Ref<UpdateLocation> location;
    /// What stands at the spot, and what it shows.
    Ref<SceneObject> shootPoint, ball, toaster;
    Ref<SceneObject> fireParticles;
    /// Shows how to pull, until the child has pulled.
    Ref<SceneObject> hint;
    /// Heard once the match has begun.
    Ref<SceneObject> backgroundAudio;
    Ref<Net> cloth;
    Ref<Camera> camera;
    /// From the ball to where the band begins.
    float ballOffsetZ = 1, ballOffsetY = -1;
    /// Of the band, from a short pull to a full one.
    std::vector<Colour> colours;
    /// A weaker pull throws nothing.
    float powerZMin = 5, powerZMax = 14;
    float upForceMin = 1, upForceMax = 14;
    /// Its forward is where the throw goes.
    Ref<SceneObject> rotationPoint;
    /// Every throw is a toaster.
    bool isToaster = false;

    /// How far in front of the camera the finger pulls.
    float _depth = 0;
    /// Where the finger was pressed.
    Vec2 mouseStart{0};
    float currentPowerZ = 0, currentUpForce = 0;
    bool canPull = true, ballSelected = false, hasPulled = false, startedAudio = false;
    RunningRoutine _ballActive;
    DESCRIBE(Shooter, (Component), basketball, opb, spline, score, location, shootPoint, ball, toaster, fireParticles, hint, backgroundAudio,
             cloth, camera, ballOffsetZ, ballOffsetY, colours, powerZMin, powerZMax, upForceMin, upForceMax,
             rotationPoint, isToaster)
};

}

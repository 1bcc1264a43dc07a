#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/maths/Curve.h"
#include "engine/physics/Body.h"
#include "engine/sound/AudioSource.h"
#include "games/minigolf/MiniGolfCourses.h"

namespace Kelvex::Games::MiniGolf {

/// The stick that shows how hard the ball will be hit, and from where.
class DragIndicator : public Component {
public:
    void SetDragStart(Vec3 worldPosition, float maxDragDistance);
    void UpdateDrag(Vec3 worldPosition, float maxDragDistance);
    void EndDrag() { indicator->SetActive(false); }
    float DragPower() const { return _power; }
    /// Where the ball will go, as long as the drag.
    Vec3 HitDirection() const { return -_hitDirection; }

private:
    /// 1 long at a scale of 1, along z.
    Ref<SceneObject> indicator;
    Ref<Renderer> indicatorVisual;
    Colour startColor{0.2f, 0.8f, 0.35f, 1}, endColor{0.96f, 0.27f, 0.36f, 1};
    Vec3 _dragStartPos{0}, _hitDirection{0};
    float _power = 0;
    DESCRIBE(DragIndicator, (Component), indicator, indicatorVisual, startColor, endColor)
};

/// The ball. A child pulls back from it like a slingshot and lets go; when it has come to rest everybody is told.
class MiniGolfBallController : public Component, public IContactBegin {
public:
    static constexpr const char* OUT_OF_BOUNDS_TAG = "External";

    void Initialise(Vec3 tee, MiniGolfCourse& course, int shots);
    void TeleportToPosition(Vec3 position);
    /// It lies in the hole.
    void DropInto(Vec3 hole);
    bool CanTakeShot() const;
    bool OutOfShots() const { return _remainingCourseShots <= 0; }
    bool IsBallMoving() const { return !_hasStopped; }
    bool IsDragging() const { return _isDragging; }
    const Ref<MiniGolfCourse>& Course() const { return _course; }

    void OnFrame() override;
    void OnFixedStep() override;
    void OnContactBegin(Contact& contact) override;

    /// Push for each metre of the drag at full power.
    float maxForce = 9;
    bool ApplyPowerLinearly = false;

private:
    void HandleInput();
    std::optional<Vec3> PointOnGround(Vec2 pixel) const;
    void HitBall();
    void WaitForBallToStop();
    void OnBallStopped();
    bool IsWithinBounds() const;
    Body& Rolls() const { return *Object().Find<Body>(); }

    Ref<DragIndicator> dragIndicator;
    /// How near to the ball a drag must begin, and how long it can be.
    float initialDragDistance = 1.25f, maxDragDistance = 3;
    Curve powerCurve = Curve::Linear();
    float raycastCheckDistance = 25;
    /// What the felt takes of its speed each second, once it is that slow.
    float feltFriction = 1.4f, slowBelow = 4;
    /// How long the ball rolls on outside.
    float reduceVelocityEarlyDuration = 0.5f;

    Ref<MiniGolfCourse> _course;
    Vec3 _previousPosition{0};
    int _remainingCourseShots = 0;
    float _stopTimer = 0;
    bool _isDragging = false, _hasStopped = true, _isInHole = false;
    Animation _slowing;
    DESCRIBE(MiniGolfBallController, (Component), maxForce, ApplyPowerLinearly, dragIndicator, initialDragDistance, maxDragDistance,
             powerCurve, raycastCheckDistance, feltFriction, slowBelow, reduceVelocityEarlyDuration)
};

/// The ball's sounds.
class MiniGolfBallAudio : public Component, public IContactBegin {
public:
    void OnStarted() override;
    void OnContactBegin(Contact& contact) override;
    /// From 0 to 1.
    static float VolumeFor(float speed, float quietest, float loudest);

private:
    Ref<AudioSource> source;
    AssetRef<AudioClip> lightHitSound, mediumHitSound, hardHitSound, collisionSound;
    float audioCooldown = 0.2f, quietest = 5, loudest = 40;
    double _lastTime = -999;
    DESCRIBE(MiniGolfBallAudio, (Component), source, lightHitSound, mediumHitSound, hardHitSound, collisionSound, audioCooldown, quietest, loudest)
};

}

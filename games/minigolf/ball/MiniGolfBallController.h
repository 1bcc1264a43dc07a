#pragma once
#include "engine/animation/Animate.h"
#include "engine/camera/Camera.h"
#include "engine/maths/Curve.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/physics/SolidColliders.h"
#include "games/minigolf/MiniGolfEvents.h"

namespace Kelvex::Games::MiniGolf {

class DragIndicator;
class MiniGolfGame;
class MiniGolfHole;

enum class PreventionMode {
    None,
    Simple  // contacts that do not touch yet are left out, which would bump the ball at the seams of a floor
};
DESCRIBE_ENUM(PreventionMode, None, Simple)

/// The ball. It is shot like from a sling: pull back from it, and let go. Holding the space bar pulls too; the ball then
/// goes where the camera looks.
class MiniGolfBallController : public Component, public IContactBegin {
public:
    /// Drawn back by the whole length, the ball gets this impulse a metre of it.
    float maxForce = 15;
    /// Otherwise the power curve counts.
    bool ApplyPowerLinearly = false;
    bool IsDragging = false;

    static Ref<MiniGolfBallController> Instance();

    void Initialise(SceneObject& startPosTf, Ref<MiniGolfHole> hole, int remainingCourseShots);
    void TeleportToPosition(Vec3 position);
    bool CanTakeShot();
    bool IsBallMoving() const { return !_hasStopped; }
    bool OutOfShots() const { return _remainingCourseShots <= 0; }
    bool IsWithinBounds() const;
    /// The point below a pixel, at the height of the ball's foot.
    std::optional<Vec3> TryGetPointOnGround(Vec2 screenPoint);

    void OnStarted() override;
    void OnFrame() override;
    void OnContactBegin(Contact& contact) override;

private:
    /// Of all ground that is out of bounds.
    static constexpr const char* OUT_OF_BOUNDS_TAG = "External";
    static constexpr Vec3 InputPlaneOffset{0, -0.0341f, 0};
    /// In seconds: it must have lain still that long; and what keeps rolling for ever, against a turning sail, is stopped.
    static constexpr float STOP_DELAY = 0.5f, LONGEST_ROLL = 20;
    /// For a whole pull with the space bar.
    static constexpr float KEY_PULL_SECONDS = 1.6f;
    /// In metres. Less is a mere tap, and no shot.
    static constexpr float LEAST_PULL = 0.05f;

    void WaitForBallToStop();
    void HandleInput();
    void HandleKey();
    /// Where the finger came down on the ground, and where it has got to.
    void BeginDrag(Vec3 from);
    void DrawTo(Vec3 point);
    /// Nobody shoots.
    void CancelDrag();
    void HitBall();
    void OnBallStopped();
    void ReduceVelocityEarly();

    PreventionMode bouncePreventionMode = PreventionMode::None;
    Ref<DragIndicator> dragIndicator;
    /// How near to the ball a press must be, and how far it can be drawn back.
    float initialDragDistance = 0.25f, maxDragDistance = 0.6f;
    Curve powerCurve = Curve::Linear();
    float raycastCheckDistance = 5;
    LayerMask outOfBoundsDetectionMask;
    /// How quickly it comes to rest out of bounds.
    float reduceVelocityEarlyDuration = 0.5f;
    Ref<SolidCollider> nonTriggerCollider;
    float ignoreContactAmount = 0.0012f;

    Ref<RigidBody> _rb;
    Ref<MiniGolfGame> _game;
    Ref<MiniGolfHole> _currentHole;
    Animation _reduceVelocityEarlyTween;
    bool _hasStopped = true;
    float _stopTimer = 0, _rollTimer = 0;
    /// It lies in the hole.
    bool _needsReset = false;
    int _remainingCourseShots = 0;
    /// Where it last lay within bounds.
    Vec3 _previousPosition{0};
    Vec3 _pullStart{0};
    float _pulled = 0;
    /// How far the space bar has drawn it back, while it is held.
    std::optional<float> _keyPull;
    DESCRIBE(MiniGolfBallController, (Component), bouncePreventionMode, maxForce, dragIndicator, initialDragDistance, maxDragDistance,
             ApplyPowerLinearly, powerCurve, raycastCheckDistance, outOfBoundsDetectionMask, reduceVelocityEarlyDuration,
             nonTriggerCollider, ignoreContactAmount)
};

}

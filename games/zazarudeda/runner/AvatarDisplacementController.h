#pragma once
#include "games/zazarudeda/street/SegmentViewGenerator.h"

namespace Kelvex::Games::ZazaruDeda {

class AvatarController;
class CollisionController;
class InputController;
class TrackController;

/// Runs from corner to corner and never stops. What is steered goes aside from the middle of the street.
class AvatarDisplacementController : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

    /// Runner and street are there.
    bool IsReady() const;
    void StartMoving();
    /// Play begins: what boosts and bumps did before is forgotten.
    void ResetSpeedToPlayTimeSpeed();
    /// Back to the middle, for questions.
    void ResetSpeedAndPosition();
    void IncreaseSpeed();
    void SlowDown();

    const Direction& AvatarDirection() const { return _avatarDirection; }
    /// In the middle of the street, whatever is steered.
    Vec3 AvatarParentWorldPosition() const;
    /// 1 at the speed with which play begins.
    float ForwardMovementFactor() const { return _forwardMovementSpeed / _playTimeMovementSpeed; }

    // With the place of the next corner.
    Event<Vec3> CornerReached, StartedRunning;

private:
    void TurnIntoNextStreet();
    void RunTowardsCorner();
    void MoveSideways();
    void SetSpeed(float speed);

    Ref<AvatarController> _avatarController;
    Ref<CollisionController> _collisionController;
    Ref<TrackController> _trackController;
    Ref<InputController> _inputController;
    // In metres a second.
    float _questionTimeMovementSpeed = 2.5f, _playTimeMovementSpeed = 6, _minimumMovementSpeed = 4;
    /// How far from the middle one can steer.
    float _semiTrackWidth = 1.5f;
    float _distanceToCornerBeforeTurning = 2.75f;
    float _boostSpeedIncrease = 0.6f, ObstacleSpeedReduce = 1;
    /// Sideways, and how near to its goal it gets slower.
    float _avatarSpeed = 5, _stickyThreshold = 0.3f;
    /// With more than 1, a pointer need not go to the edge of the screen.
    float _trackProjectionMultiplier = 1;

    Vec3 _defaultAvatarLocalPosition{0};
    bool _running = false;
    Ref<SceneObject> _avatarParentTransform, _avatarTransform;
    CornerCellData _currentCorner;
    Quat _avatarRotationBeforeTurn{1, 0, 0, 0};
    Direction _nextCornerDirection = Direction::FORWARD, _avatarDirection = Direction::FORWARD;
    float _forwardMovementSpeed = 0;
    DESCRIBE(AvatarDisplacementController, (Component), _avatarController, _collisionController, _trackController, _inputController,
             _questionTimeMovementSpeed, _playTimeMovementSpeed, _minimumMovementSpeed, _semiTrackWidth, _distanceToCornerBeforeTurning,
             _boostSpeedIncrease, ObstacleSpeedReduce, _avatarSpeed, _stickyThreshold, _trackProjectionMultiplier)
};

}

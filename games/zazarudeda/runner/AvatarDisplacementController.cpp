/*
 * Moves the runner in two layers: the parent goes from corner to corner, and the avatar below it
 * shifts sideways. OnFrame does nothing until StartMoving, which needs IsReady to hold. After
 * that, each frame either takes up the next corner or runs towards the present one, and then
 * steers. Collisions change the speed through the events joined in OnCreated.
 */
#include "games/zazarudeda/runner/AvatarDisplacementController.h"

#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "games/zazarudeda/runner/AvatarController.h"
#include "games/zazarudeda/runner/CollisionController.h"
#include "games/zazarudeda/runner/InputController.h"
#include "games/zazarudeda/street/TrackController.h"

namespace Kelvex::Games::ZazaruDeda {

void AvatarDisplacementController::OnCreated() {
    _collisionController->OnObstacleImpact.Add({this, &AvatarDisplacementController::SlowDown});
    _collisionController->OnBoostImpact.Add({this, &AvatarDisplacementController::IncreaseSpeed});
}

bool AvatarDisplacementController::IsReady() const { return _avatarController->ParentTransform() && _trackController->IsReady(); }

Vec3 AvatarDisplacementController::AvatarParentWorldPosition() const {
    // Until StartMoving has fetched the parent, the street's start stands in for it.
    return _avatarParentTransform ? _avatarParentTransform->Position() : _trackController->StartPosition();
}

void AvatarDisplacementController::StartMoving() {
    _avatarParentTransform = _avatarController->ParentTransform();
    _avatarTransform = _avatarController->Character();
    _currentCorner = _trackController->GetNextCornerPosition();
    _avatarDirection = _trackController->StartDirection();
    _avatarRotationBeforeTurn = LookRotation(_avatarDirection.Vector);
    _avatarParentTransform->SetPosition(_trackController->StartPosition());
    _avatarParentTransform->SetRotation(_avatarRotationBeforeTurn);
    // Known ahead of the corner, because the runner begins to turn before it gets there.
    _nextCornerDirection = DirectionService::GetNextDirection(_avatarDirection, _currentCorner.CellType);
    SetSpeed(_questionTimeMovementSpeed);
    _running = true;
    StartedRunning(_currentCorner.Position);
}

void AvatarDisplacementController::OnFrame() {
    if (!_running || Time::Step() <= 0) return;
    // A frame that takes up a new corner does not move forward; running goes on in the next one.
    if (AreNear(AvatarParentWorldPosition(), _currentCorner.Position)) TurnIntoNextStreet();
    else RunTowardsCorner();
    MoveSideways();
}

void AvatarDisplacementController::TurnIntoNextStreet() {
    // With no further corner to be had, nothing changes and the question is put again next frame.
    if (!_trackController->HasNextCorner()) return;
    _currentCorner = _trackController->GetNextCornerPosition();
    // Has to come before the next line, which overwrites the old next direction with the one
    // beyond the new corner.
    _avatarDirection = _nextCornerDirection;
    _nextCornerDirection = DirectionService::GetNextDirection(_avatarDirection, _currentCorner.CellType);
    // The rotation reached here is where the blend into the following turn starts.
    _avatarRotationBeforeTurn = _avatarParentTransform->Rotation();
    CornerReached(_currentCorner.Position);
}

void AvatarDisplacementController::RunTowardsCorner() {
    auto& path = *_avatarParentTransform;
    path.SetPosition(MoveTowards(path.Position(), _currentCorner.Position, _forwardMovementSpeed * Time::Step()));
    float rest = glm::distance(path.Position(), _currentCorner.Position);
    if (rest >= _distanceToCornerBeforeTurning) return;
    auto next = LookRotation(_nextCornerDirection.Vector);
    // The turn follows the distance left, not time: with 2.75 to turn in, 1.1 left gives 0.6 of
    // the turn and 0 the whole.
    path.SetRotation(glm::slerp(_avatarRotationBeforeTurn, next, 1 - rest / _distanceToCornerBeforeTurning));
}

void AvatarDisplacementController::MoveSideways() {
    float input = _inputController->GetHorizontalPosition() - InputController::MIDDLE_COORD;
    float most = _semiTrackWidth * _trackProjectionMultiplier;
    // With the default width and multiplier, an input of 0.25 off the middle gives 0.75 metres,
    // and 0.5 or more the full 1.5.
    float target = std::clamp(2 * most * input, -most, most);
    Vec3 at = _avatarTransform->LocalPosition();
    // Dividing the step by the way left gives a steady speed; below the threshold the divisor
    // stays put, so the avatar slows down. At 5 metres a second and 0.02 seconds, it moves 0.1
    // from 1 metre away but 0.05 from 0.15. It also avoids dividing by zero at the goal.
    float way = std::max(std::abs(target - at.x), _stickyThreshold);
    _avatarTransform->SetLocalPosition(glm::mix(at, Vec3(target, 0, 0), std::clamp(_avatarSpeed * Time::Step() / way, 0.0f, 1.0f)));
}

void AvatarDisplacementController::SetSpeed(float speed) {
    _forwardMovementSpeed = speed;
    if (auto& animator = _avatarController->TheAnimator()) animator->SetNumber("Pace", ForwardMovementFactor());
}

void AvatarDisplacementController::ResetSpeedToPlayTimeSpeed() { SetSpeed(_playTimeMovementSpeed); }

void AvatarDisplacementController::ResetSpeedAndPosition() {
    SetSpeed(_questionTimeMovementSpeed);
    // Set at once, without the sideways glide.
    _avatarTransform->SetLocalPosition(_defaultAvatarLocalPosition);
}

void AvatarDisplacementController::IncreaseSpeed() { SetSpeed(_forwardMovementSpeed + _boostSpeedIncrease); }

void AvatarDisplacementController::SlowDown() {
    // In a run, bumps cannot push the speed below the minimum: 4.5 less 1 gives 4, not 3.5.
    SetSpeed(std::max(_forwardMovementSpeed - ObstacleSpeedReduce, _minimumMovementSpeed));
}

REGISTER_TYPE(AvatarDisplacementController)

}

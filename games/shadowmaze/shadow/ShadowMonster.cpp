/*
 * Moves the shadow along a path of cells, with a wait in each, and stops it in mid-step while it
 * is seen. Each frame takes one look between child and shadow, which decides about the step and
 * then about mist and harm. Waiting is the time to find a new path; moving follows it. Unleash
 * starts all this with a path of one cell, and ResetMonster clears it for the next time.
 */
#include "games/shadowmaze/shadow/ShadowMonster.h"

#include "core/helpers/VectorExtensions.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "games/shadowmaze/ShadowMazeGame.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"
#include "games/shadowmaze/shadow/DepthFirstPathfinder.h"
#include "games/shadowmaze/shadow/ShadowMazeHealth.h"

namespace Kelvex::Games::ShadowMaze {

// Only the visible body is moved here. Distances for mist and harm are measured from the object
// itself, so pushing the body away does not spare the child.
void ShadowMonsterAvatar::OnLateFrame() {
    Vec3 eyes = _cameraTransform->Position(), place = Object().PointToWorld(_home), way(place.x - eyes.x, 0, place.z - eyes.z);
    // Closer than a third of the least distance, the direction would jump about or have no length
    // at all, so the last good one is kept.
    if (glm::length(way) > _nearest / 3) _away = Normalise(way);
    // At half a metre the body is put 1.4 metres away on the same side, at its own height.
    if (glm::length(way) < _nearest) place = Vec3(eyes.x, place.y, eyes.z) + _away * _nearest;
    _monsterBody->SetPosition(place);
    _monsterBody->LookAt(eyes);
}

REGISTER_TYPE(ShadowMonsterAvatar)

void ShadowMonster::Unleash() {
    _monsterAvatar->Object().SetActive(true);
    _unleashed = true;
    _monsterAvatar->Object().SetPosition(_maze->GetWorldPosition(_maze->StartRoom));
    // The path must hold the shadow's own cell before the first search, which starts from there.
    _currentPath.push_back(_maze->StartRoom);
    Wait();
    _shadowMistFilter->SetOpacity(0);
    _shadowMistFilter->SetOn(true);
}

void ShadowMonster::ResetMonster() {
    _shadowMistFilter->SetOn(false);
    _monsterAvatar->Object().SetActive(false);
    _currentMonsterPathIndex = 0;
    _unleashed = false;
    _currentPath.clear();
    // Otherwise the doors would go on counting a shadow that is gone.
    LeaveDoors();
}

void ShadowMonster::OnFrame() {
    // During questions everything waits, the mist and the clocks too.
    if (!_unleashed || _game->QuestionTime) return;
    auto sight = LookForIt();
    if (_state == State::Moving) {
        // A step that is broken off keeps its time, so it goes on from the same spot later.
        if (sight.isBlocked || !IsLookedAt(sight)) Step();
    } else {
        _stateTime -= Time::Step();
        // Only now, as it stands in the middle of a cell. A new path during a step would make it
        // jump.
        UpdatePathToPlayer();
        if (_stateTime <= 0) {
            // The same clock counts down while waiting and up while moving. What is left below
            // zero must go, or the step would begin behind its start.
            _stateTime = 0;
            _state = State::Moving;
        }
    }
    ComeNear(sight);
}

// Seeing and being seen

ShadowMonster::Sight ShadowMonster::LookForIt() const {
    constexpr Vec3 up{0, 1, 0};
    Vec3 eye = _playerAvatar->Object().Position() + up, monster = _monsterAvatar->Object().Position() + up;
    Sight sight{.middle = monster - eye, .distance = glm::distance(monster, eye)};
    // Level and at a right angle to the line of sight, so the two outer rays pass the shadow's
    // edges.
    Vec3 side = Normalise(glm::cross(sight.middle, up)) * _monsterAvatar->Radius();
    sight.left = sight.middle + side;
    sight.right = sight.middle - side;
    auto isBlocked = [&](Vec3 way) { return bool(Solid::Ray(eye, way, sight.distance, {.layers = _lineOfSightBlockingMask})); };
    // One free ray is enough to see it, such as when it peeps round a corner.
    sight.isBlocked = isBlocked(sight.middle) && isBlocked(sight.left) && isBlocked(sight.right);
    return sight;
}

/// The angle is taken as it stands, in degrees, which the shadow's pace was tuned with.
bool ShadowMonster::IsLookedAt(const Sight& sight) const {
    Vec3 forward = _playerAvatar->Object().Forward();
    float least = std::cos(_playerCamera->fieldOfView);
    return glm::dot(sight.left, forward) > least || glm::dot(sight.right, forward) > least;
}

void ShadowMonster::ComeNear(const Sight& sight) {
    float mist = 0;
    if (!sight.isBlocked && sight.distance < _shadowMistDistance) {
        // At 3.5 of 7 metres the mist is 0.5, and it grows to 1 at no distance.
        mist = 1 - sight.distance / _shadowMistDistance;
        // Inside the test for a free view, so it does not hurt through walls. It is called each
        // frame; the health spaces the hits.
        if (sight.distance < _damageDistance) _playerAvatar->TakeHit();
    }
    // Changes by at most 1 in a second, so the mist does not jump when a wall comes between them.
    _shadowMistFilter->SetOpacity(MoveTowards(_shadowMistFilter->Opacity(), mist, Time::Step()));
}

// On its way

void ShadowMonster::UpdatePathToPlayer() {
    auto* cell = _maze->GetMazeCell(_playerAvatar->Object().Position());
    // No new search while the child stays in its cell or is outside the maze; the old path still
    // holds.
    if (!cell || cell->Position == _playerPosition) return;
    _playerPosition = cell->Position;
    auto start = _currentPath.at(_currentMonsterPathIndex);
    _currentPath.clear();
    _pathfinder->FindPath(start, _playerPosition, _currentPath, {[this](Coordinate at, int side) { return _maze->IsOpen(at, side); }});
    _currentMonsterPathIndex = 0;
}

void ShadowMonster::Wait() {
    _state = State::Waiting;
    _stateTime = _moveDelay;
}

void ShadowMonster::Step() {
    // At the end of the path it waits again, which gives it another chance to find the child.
    if (_currentMonsterPathIndex + 1 >= _currentPath.size()) return Wait();
    _stateTime += Time::Step();
    auto next = _currentPath[_currentMonsterPathIndex + 1];
    Vec3 from = _maze->GetWorldPosition(_currentPath[_currentMonsterPathIndex]), to = _maze->GetWorldPosition(next);
    _monsterAvatar->Object().SetPosition(GamesFramework::Utils::Vector3Extensions::SmoothStep(from, to, _stateTime / _moveTime));
    // With the default times, a cell takes at least 3.2 seconds: 1.2 to walk and 2 to wait.
    if (_stateTime < _moveTime) return;
    Wait();
    ++_currentMonsterPathIndex;
    // Must come before the new doors are held, because it lets go of the whole list.
    LeaveDoors();
    HoldDoorsOf(next);
}

void ShadowMonster::HoldDoorsOf(Coordinate cell) {
    // A side without a door, or with one of another kind, gives null in the cast and is passed
    // over.
    for (int side = 0; side < 4; ++side)
        if (Ref<ShadowMazeDoorway> door = dynamic_cast<ShadowMazeDoorway*>(_maze->GetDoor(cell, side).Get())) {
            door->EnterProximity();
            _heldDoors.push_back(door);
        }
}

void ShadowMonster::LeaveDoors() {
    // The list is emptied first, so calling this twice leaves no door twice. A door may be gone by
    // now.
    for (auto& door : std::exchange(_heldDoors, {}))
        if (door) door->LeaveProximity();
}

REGISTER_TYPE(ShadowMonster)

}

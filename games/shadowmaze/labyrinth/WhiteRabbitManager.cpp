/*
 * Puts one rabbit on the path from the start room to the end room and moves it towards the exit.
 * OnStarted has the path found, copies the rabbit onto it and turns it to the cell behind. Run and
 * StopRunning set what is wanted, OnFrame does the moving, and GoToNextCoord decides at each cell
 * whether to go on, stop or leave. A stop therefore takes effect at a cell, not between two.
 */
#include "games/shadowmaze/labyrinth/WhiteRabbitManager.h"

#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/shadowmaze/ShadowMazeGame.h"
#include "games/shadowmaze/labyrinth/WhiteRabbitController.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"
#include "games/shadowmaze/shadow/DepthFirstPathfinder.h"

namespace Kelvex::Games::Labyrinth {

BiomeType WhiteRabbitManager::BiomeType() const { return _maze->BiomeType; }
bool WhiteRabbitManager::HasPlayedBefore() const { return _shadowMazeGame && _shadowMazeGame->HasPlayedBefore(); }
bool WhiteRabbitManager::IsPlayTime() const { return !_shadowMazeGame || _shadowMazeGame->PlayTime(); }

void WhiteRabbitManager::OnStarted() {
    // The search is told about walls only, so a door in an open side doesn't block it. The maze
    // must be generated and its rooms chosen by now.
    _pathfinder->FindPath(_maze->StartRoom, _maze->EndRoom, _currentPath, {[this](Coordinate at, int side) { return _maze->IsOpen(at, side); }});
    // Without a path no rabbit is made, which is why OnFrame, Mute and Unmute check for one.
    if (_currentPath.empty()) return Log::Warning("Something has gone wrong when finding the path for the white rabbit");
    _currentRabbitIndex = FirstIndex();
    _whiteRabbitInstance = Copy(_whiteRabitTemplate, PlaceOnPath(_currentRabbitIndex), Quat(1, 0, 0, 0));
    _whiteRabbitTf = _whiteRabbitInstance->Object();
    _whiteRabbitInstance->Initialise(*this);
    LookTowardsPreviousCoord();
}

int WhiteRabbitManager::FirstIndex() const {
    auto length = float(_currentPath.size());
    bool knowsIt = HasPlayedBefore();
    // For a path of 20 cells this gives 10 and 14 to those who have played before, 6 and 8 to the
    // others.
    int low = int(length * (knowsIt ? .5f : .3f)), high = int(length) - int(length * (knowsIt ? .3f : .6f));
    return Random::Int(low, high);
}

Vec3 WhiteRabbitManager::PlaceOnPath(int index) const { return _maze->GetWorldPosition(_currentPath.at(std::size_t(index))); }

// Running

void WhiteRabbitManager::Run(float durationBetweenCoords, float turnSpeed) {
    if (std::exchange(isRunning, true)) return;
    stopRunning = false;
    _durationBetweenCoords = durationBetweenCoords;
    _turnSpeed = turnSpeed;
    // While it finishes a step after StopRunning, clearing stopRunning is enough: it goes on by
    // itself at the next cell.
    if (!_isOnItsWay) GoToNextCoord();
}

void WhiteRabbitManager::StopRunning() {
    isRunning = false;
    stopRunning = true;
}

void WhiteRabbitManager::GoToNextCoord() {
    _isOnItsWay = false;
    // The exit comes before the test of stopRunning, so a rabbit told to stop during its last step
    // still leaves.
    if (_currentRabbitIndex + 1 >= int(_currentPath.size())) {
        _whiteRabbitInstance->OnExitReached();
        return onExitReached();
    }
    if (stopRunning) return LookTowardsPreviousCoord();
    _isOnItsWay = true;
    _wayTime = 0;
    LookAt(_currentRabbitIndex + 1);
}

void WhiteRabbitManager::LookTowardsPreviousCoord() { LookAt(std::max(_currentRabbitIndex - 1, 0)); }

void WhiteRabbitManager::LookAt(int index) {
    _turnTime = 0;
    _turnFrom = _whiteRabbitTf->Rotation();
    _turnTo = LookRotation(PlaceOnPath(index) - _whiteRabbitTf->Position());
}

void WhiteRabbitManager::OnFrame() {
    if (!_whiteRabbitTf || !IsPlayTime()) return;
    // Turning has its own clock and runs alongside the walking; both clocks stand still outside
    // play time.
    if (_turnTime < _turnSpeed) {
        _turnTime += Time::Step();
        _whiteRabbitTf->SetRotation(glm::slerp(_turnFrom, _turnTo, std::min(_turnTime / _turnSpeed, 1.0f)));
    }
    if (!_isOnItsWay) return;
    _wayTime += Time::Step();
    float part = std::min(_wayTime / _durationBetweenCoords, 1.0f);
    // At .9 seconds a cell, .45 seconds put it halfway. The next index exists because
    // GoToNextCoord checked it before setting _isOnItsWay.
    _whiteRabbitTf->SetPosition(glm::mix(PlaceOnPath(_currentRabbitIndex), PlaceOnPath(_currentRabbitIndex + 1), part));
    if (part < 1) return;
    ++_currentRabbitIndex;
    GoToNextCoord();
}

// Sounds

void WhiteRabbitManager::Mute(float seconds) {
    if (_whiteRabbitInstance) _whiteRabbitInstance->Mute(seconds);
}
void WhiteRabbitManager::Unmute(float seconds) {
    if (_whiteRabbitInstance) _whiteRabbitInstance->Unmute(seconds);
}

REGISTER_TYPE(WhiteRabbitManager)

void LabyrinthStart::OnTriggerBegin(Contact& contact) {
    if (whiteRabbitManager && contact.other && contact.other->Object().Tag() == "Player") whiteRabbitManager->Mute(.5f);
}
void LabyrinthStart::OnTriggerEnd(Contact& contact) {
    if (whiteRabbitManager && contact.other && contact.other->Object().Tag() == "Player") whiteRabbitManager->Unmute(.5f);
}

REGISTER_TYPE(LabyrinthStart)

}

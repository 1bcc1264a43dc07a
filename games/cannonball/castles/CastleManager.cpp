/*
 * Puts up one castle after another, passes hits on to the game and moves the camera. A fall sets
 * two timed events: the first builds the next castle and turns the player to it, the second clears
 * the old one away after the turn. OnFrame runs these events and the tilt of intro and outro, and
 * hides the health meter while the view moves.
 */
#include "games/cannonball/castles/CastleManager.h"

#include "engine/maths/Numbers.h"
#include "games/cannonball/CannonBallGame.h"

namespace Kelvex::Games::CannonBall {

// Neither the manager nor its pool is checked for null, so both have to exist in the current
// world.
ObjectPool& CastleManager::Pool() { return *World::Now().Find<CastleManager>()->_objectPool; }

void CastleManager::OnCreated() {
    // Shuffled once: when all castles have been built, they come again in the same order.
    Shuffle(_castles);
    _camera->SetLocalEuler({_introStartPitch, 0, 0});
}

void CastleManager::SelectNextCastle() {
    _shotsTaken = 0;
    // With no castles or no slots, at() throws, as even index 0 is out of range.
    _currentCastle = _castles.at(_currentCastleIndex)->Construct(*this, _castleSlots.at(_currentCastleSlot)->CastleParent());
}

void CastleManager::BlockDestroyed(int value, int destroyed, int target) {
    UpdateHealth(destroyed, target);
    _game->DestroyedBlock(value);
}

void CastleManager::FreedChicken() { _game->FreedChicken(); }

void CastleManager::CastleDestroyed() {
    _game->DestroyedCastle();
    _timer.AddEvent(_nextCastleDelay, {this, &CastleManager::MoveToNextCastle});
    // With 1 and 1.5 seconds, the turn starts after 1 second and the old castle goes after 2.5.
    _timer.AddEvent(_nextCastleDelay + _travelTime, {this, &CastleManager::CleanUpPreviousCastle});
    _burstNotice->Burst((_shotsTaken == 1 ? _oneShotMessage : _destroyedMessage).Text());
    onCastleDown();
}

void CastleManager::MoveToNextCastle() {
    // Kept for the clean-up before SelectNextCastle overwrites _currentCastle.
    _previousCastle = _currentCastle;
    // Slots and castles wrap separately: with 3 slots and 5 castles, slot 2 and castle 2 are
    // followed by slot 0 and castle 3.
    _currentCastleSlot = (_currentCastleSlot + 1) % _castleSlots.size();
    _currentCastleIndex = (_currentCastleIndex + 1) % _castles.size();
    SelectNextCastle();
    _playerPivot->StartRotating(_castleSlots[_currentCastleSlot]->CameraRotation(), _travelTime);
}

void CastleManager::CleanUpPreviousCastle() {
    if (!_previousCastle) return;
    _previousCastle->CleanUp();
    Destroy(_previousCastle->Object());
    _previousCastle = nullptr;
}

void CastleManager::PlayIntro() {
    _state = GameState::Intro;
    _introProgress = 0;
}

void CastleManager::PlayOutro() {
    _state = GameState::Outro;
    _introProgress = 0;
    // TiltCamera runs from start to end, so the swap makes it go back the way it came.
    std::swap(_introStartPitch, _introEndPitch);
}

void CastleManager::OnFrame() {
    _timer.Tick(Time::Step());
    bool isMoving = _state == GameState::Intro || _state == GameState::Outro;
    _healthMeter->SetActive(!isMoving && !_playerPivot->IsRotating());
    if (isMoving) TiltCamera();
    if (_state == GameState::Outro) SendLastChickens();
    if (_state == GameState::Intro && _introProgress > _introDuration) _state = GameState::Game;
}

void CastleManager::TiltCamera() {
    _camera->SetLocalEuler({SmoothStep(_introStartPitch, _introEndPitch, _introProgress / _introDuration), 0, 0});
    _introProgress += Time::Step();
}

void CastleManager::SendLastChickens() {
    // Both times start at 0, so with a rate of 0.5 the first chicken comes just after half a
    // second.
    if (_introProgress - _outroLastChickenTime <= _outroChickenSpawnRate) return;
    _outroLastChickenTime = _introProgress;
    auto& chicken = Pool().InstantiateTemplate(_outroChickenTemplate);
    chicken.Object().SetPosition(_outroChickenSpawnPoint->Position());
    chicken.Object().SetRotation(_outroChickenSpawnPoint->Rotation());
    chicken.FlyFreeChicken(_outroChickenSpawnPoint->Forward());
}

REGISTER_TYPE(CastleManager)

}

/*
 * Builds the tower one part at a time. Parts wait in _queuedLevels; while idle, OnFrame has the
 * front one copied onto the current top, and Grow scales it up over the next frames before another
 * may start. The cap goes through the same queue, but only once no awaited projectile is left, so
 * it lands behind their parts.
 */
#include "games/zirizizuri/tower/BuildableTower.h"

#include "engine/log/Log.h"
#include "games/zirizizuri/tower/MatchProjectile.h"

namespace Kelvex::Games::ZirizIzuri {

void BuildableTower::AddLevelWithSeparator(const Ref<BuildingPart>& part) {
    if (!part) return Log::Error("Trying to add invalid part to tower: none");
    _queuedLevels.push_back(part);
    ++NumberOfLevels;
}

void BuildableTower::Await(MatchProjectile& projectile) { _awaited.push_back(projectile); }

Vec3 BuildableTower::TowerAddPartPosition() const {
    return TowerTopLocalPosition() + Vec3(0, _currentTopLevel ? _currentTopLevel->Height : 0, 0);
}

void BuildableTower::OnFrame() {
    if (_capIsDue) QueueCap();
    if (_state == BuildingState::AddingLevel) Grow();
    else if (!_queuedLevels.empty()) AddNextLevel();
}

void BuildableTower::QueueCap() {
    // A projectile queues its parts before it destroys itself, so once its reference is empty
    // nothing more will come from it.
    std::erase_if(_awaited, [](auto& projectile) { return !projectile; });
    if (!_awaited.empty()) return;
    // Pushed directly, so NumberOfLevels does not count it.
    _queuedLevels.push_back(CapTemplate);
    _capIsDue = false;
    _capIsLast = true;
}

void BuildableTower::AddNextLevel() {
    auto from = _queuedLevels.front();
    _queuedLevels.pop_front();
    auto& part = Copy(from, &Object());
    auto& object = part.Object();
    // _currentTopLevel is still the part below: standing at y 3 with a Height of 2, it puts the
    // new one at y 5.
    object.SetLocalPosition(TowerAddPartPosition());
    object.SetLocalScale(0);
    if (!part.Rotations.empty()) {
        Vec3 turn = object.LocalEuler();
        // The turns repeat: with three of them, a piece count of 4 takes index 1.
        turn.y = part.Rotations[std::size_t(_towerPieceCount) % part.Rotations.size()];
        object.SetLocalEuler(turn);
    }
    if (LevelSpawnEffectTemplate) {
        auto& effect = Copy(*LevelSpawnEffectTemplate, object.Position() + Vec3(0, part.Height / 2, 0), Quat(1, 0, 0, 0), &Object());
        effect.SetActive(true);
    }
    if (LevelSpawnAudioSource) LevelSpawnAudioSource->Play();
    _currentTopLevel = part;
    ++_towerPieceCount;
    _levelProgress = 0;
    _state = BuildingState::AddingLevel;
}

void BuildableTower::Grow() {
    _levelProgress += Time::Step() * LevelAddRate;
    _currentTopLevel->Object().SetLocalScale(std::min(_levelProgress, 1.0f));
    if (_levelProgress < 1) return;
    _state = BuildingState::Idle;
    if (!_capIsLast || !_queuedLevels.empty() || !CapDecoration) return;
    // By now the cap itself is the top part, so this is the point above it.
    CapDecoration->SetPosition(Object().PointToWorld(TowerAddPartPosition()));
    CapDecoration->SetActive(true);
}

REGISTER_TYPE(BuildableTower)

}

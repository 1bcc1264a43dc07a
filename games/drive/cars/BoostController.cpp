/*
 * Keeps a batch of boosts ahead of the player while enabled: each frame drops those left behind
 * and lays out new ones, measured along each lane separately.
 */
#include "games/drive/cars/BoostController.h"

#include "engine/random/Random.h"

namespace Kelvex::Games::Drive {

void BoostController::SpawnedBoost::Remove() {
    if (Object && !Object->Harvested()) Object->Unsummon();
}

void BoostController::DisableBoosts() {
    _enabled = false;
    for (auto& boost : std::exchange(_boosts, {})) boost.Remove();
    _playerCar->EndBoost();
}

void BoostController::OnFrame() {
    if (!_enabled) return;
    auto& player = _playerCar->LaneDistances();
    auto next = player;
    for (float& distance : next) distance += _spawnInterval;
    // Runs backwards, so that erasing an entry does not shift those still to be looked at.
    for (std::size_t i = _boosts.size(); i-- > 0;) {
        auto& boost = _boosts[i];
        auto lane = std::size_t(boost.Lane);
        if (boost.Distance >= player[lane] - _cleanUpBuffer) {
            // New boosts go beyond the furthest in their lane. With the player at 100, an interval
            // of 20 and a boost at 150, the next place is 170.
            next[lane] = std::max(next[lane], boost.Distance);
            continue;
        }
        boost.Remove();
        _boosts.erase(_boosts.begin() + std::ptrdiff_t(i));
    }
    for (int left = _boostsPerBatch - int(_boosts.size()); left > 0; --left) {
        int lane = Random::Int(0, _track->LaneCount());
        float distance = next[std::size_t(lane)] += _spawnInterval;
        // A failed chance still uses up its place, which leaves a gap.
        if (Random::Float() < _spawnChance) Spawn(lane, distance);
    }
}

void BoostController::Spawn(int lane, float distance) {
    Vec3 place = _track->Lanes()[std::size_t(lane)]->GetPointAtDistance(distance);
    _boosts.push_back({Copy(_boostTemplate, place, _boostTemplate->Object().Rotation(), &Object()), distance, lane});
}

REGISTER_TYPE(BoostController)

}

/*
 * Makes mowers on the lawns of the local player and of the computer, one routine for each. Init
 * offers the templates to the network and sets the waiting times, so it has to come before
 * StartSpawn. The routines run while mSpawn is true and fill one list per lawn, from which the
 * living are counted.
 */
#include "games/towerdefense/mowers/MowersSpawner.h"

#include "engine/network/Things.h"
#include "engine/random/Random.h"
#include "games/towerdefense/Match.h"
#include "games/towerdefense/mowers/MowerController.h"
#include "games/towerdefense/mowers/MowerMovement.h"

namespace Kelvex::Games::TowerDefense {

const MowersSpawner::Mowers& MowersSpawner::TemplatesFor(int player) const {
    const Mowers* all[] = {&m_MowersPlayer0, &m_MowersPlayer1, &m_MowersPlayer2, &m_MowersPlayer3};
    return *all[std::clamp(player, 0, 3)];
}

void MowersSpawner::Init(int localPlayer, int opponent) {
    mLocalPlayer = localPlayer, mOpponent = opponent;
    mSpawnTimeMin = m_SpawnTimeMin, mSpawnTimeMax = m_SpawnTimeMax;
    // Mowers are made by name, so those of all four places are offered, not just of the players
    // looked after here.
    for (int player = 0; player < 4; ++player)
        for (auto& mower : TemplatesFor(player)) Network::Client::Now().Shared().Offer(mower->Object().Name(), mower->Object());
}

void MowersSpawner::StartSpawn() {
    // Set before the routines start, because their loop ends as soon as it finds this false.
    mSpawn = true;
    if (mOpponent >= 0) StartRoutine(*this, SpawnFor(mOpponent, true));
    StartRoutine(*this, SpawnFor(mLocalPlayer, false));
}

void MowersSpawner::StopSpawn() {
    mSpawn = false;
    StopMowers();
}

void MowersSpawner::StopMowers() {
    // AllMowers returns a list of its own, so what a death does to the spawner's lists can't upset
    // this loop.
    for (auto& mower : AllMowers()) {
        mower->MovementController()->Stop();
        mower->DoDeath();
    }
}

// Each wrong answer takes 0.2 seconds off both ends. From 15 to 20 seconds, 75 of them leave 0 to
// 5, and then the floor of 1 second matters.
float MowersSpawner::GetSpawnDelay() const { return std::max(1.0f, Random::Float(mSpawnTimeMin, mSpawnTimeMax)); }

std::vector<Ref<MowerController>> MowersSpawner::AllMowers() const {
    Mowers all = mPlayerMowers;
    all.insert(all.end(), mBotMowers.begin(), mBotMowers.end());
    std::erase_if(all, [](auto& mower) { return !mower; });
    return all;
}

int MowersSpawner::CountOnLanes(const Mowers& mowers) {
    return int(std::count_if(mowers.begin(), mowers.end(), [](auto& mower) { return mower && mower->IsAlive(); }));
}

Routine MowersSpawner::SpawnFor(int player, bool isBot) {
    co_await Pass(Random::Float(0, 1));
    auto& own = isBot ? mBotMowers : mPlayerMowers;
    while (mSpawn) {
        auto& templates = TemplatesFor(player);
        // Dead mowers stay in the list but don't count, so a death makes room for another.
        if (CountOnLanes(own) < MAX_MOWERS_IN_LANE && !templates.empty()) {
            auto& original = templates[std::size_t(Random::Int(0, int(templates.size())))];
            auto& mower = Network::Client::Now().Shared().Make(original->Object().Name(), Vec3(0), {player});
            own.push_back(mower.Find<MowerController>());
        }
        // The computer's waits come from the unchanged settings; answers move just the local
        // player's.
        co_await Pass(isBot ? Random::Float(m_SpawnTimeMin, m_SpawnTimeMax) : GetSpawnDelay());
    }
}

REGISTER_TYPE(MowersSpawner)

}

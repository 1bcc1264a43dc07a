#pragma once
#include "engine/describe/Type.h"
#include "engine/routines/Routine.h"
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"

namespace Kelvex::Games::TowerDefense {

class MowerController;

/// Lets mowers loose on the lawns that this device looks after: the own one, and the computer's.
class MowersSpawner : public Component {
public:
    /// `opponent` is the computer's place, -1 without one.
    void Init(int localPlayer, int opponent);
    void StartSpawn();
    void StopSpawn();
    void StopMowers();
    /// Wrong answers bring the next mower sooner, right ones later.
    void IncreaseTimeBetweenSpawns() { ChangeTimeBetweenSpawns(TIME_INCREMENT); }
    void DecreaseTimeBetweenSpawns() { ChangeTimeBetweenSpawns(-TIME_INCREMENT); }
    float GetSpawnDelay() const;
    std::vector<Ref<MowerController>> AllMowers() const;

private:
    static constexpr float TIME_INCREMENT = 0.2f;
    static constexpr int MAX_MOWERS_IN_LANE = 4;
    using Mowers = std::vector<Ref<MowerController>>;

    void ChangeTimeBetweenSpawns(float seconds) { mSpawnTimeMin += seconds, mSpawnTimeMax += seconds; }
    Routine SpawnFor(int player, bool isBot);
    const Mowers& TemplatesFor(int player) const;
    static int CountOnLanes(const Mowers& mowers);

    float m_SpawnTimeMin = 15, m_SpawnTimeMax = 20;
    Mowers m_MowersPlayer0, m_MowersPlayer1, m_MowersPlayer2, m_MowersPlayer3;

    int mLocalPlayer = 0, mOpponent = -1;
    bool mSpawn = false;
    float mSpawnTimeMin = 0, mSpawnTimeMax = 0;
    Mowers mPlayerMowers, mBotMowers;
    DESCRIBE(MowersSpawner, (Component), m_SpawnTimeMin, m_SpawnTimeMax, m_MowersPlayer0, m_MowersPlayer1, m_MowersPlayer2,
             m_MowersPlayer3)
};

}

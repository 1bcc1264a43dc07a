#pragma once
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"

namespace Kelvex::Games::TowerDefense {

/// Changes the scores that this device keeps, and tells the others. No score falls below 0.
class ScoreController {
public:
    static constexpr std::uint8_t UpdateScoreEventCode = 1, ClearScoreEventCode = 2;
    static void UpdateScore(int playerIndex, int points);
    static void SubtractScore(int playerIndex, int points);
};

/// Applies what the others tell of their own scores.
class TowerDefenseMultiplayerEventsHandler : public Component {
public:
    static constexpr std::uint8_t AddScoreEventCode = 1, SubtractScoreEventCode = 2;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnTold(const Network::PlayerRef& sender, int code, const Network::Values& values);
    DESCRIBE(TowerDefenseMultiplayerEventsHandler, (Component))
};

}

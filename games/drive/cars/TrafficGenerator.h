#pragma once
#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

/// Keeps groups of cars ahead of the player, each with a gap to slip through. What was passed goes.
class TrafficGenerator : public Component {
public:
    void StartGame();
    void EndGame();
    /// Takes all cars away; others come in their place.
    void Clear();

    void OnFrame() override;

private:
    /// Cars that stay together; the first one leads.
    using Cell = std::vector<Ref<DriveVehicle>>;

    bool IsPassed(const Cell& cell) const;
    void KeepTogether(const Cell& cell);
    void AddCell();
    static void Remove(const Cell& cell);

    Ref<DriveTrack> _track;
    std::vector<Ref<DriveVehicle>> templates;
    /// How many are ahead, how far apart, and how far behind the player they go.
    int _cellCount = 0;
    float _cellSeparationDistance = 0, _cleanUpBuffer = 0;
    /// Whoever is further than that from the leader drives so much faster or slower.
    float _trafficCellDispersionWindow = 0, _dispersionSpeedModifier = 0;
    Ref<DriveVehicle> _playerCar;

    bool _gameStarted = false, _gameEnded = false;
    std::vector<Cell> _cells;
    DESCRIBE(TrafficGenerator, (Component), _track, templates, _cellCount, _cellSeparationDistance, _cleanUpBuffer,
             _trafficCellDispersionWindow, _dispersionSpeedModifier, _playerCar)
};

}

#pragma once
#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

/// Lays out lightning to catch, ahead of the player and on any lane.
class BoostController : public Component {
public:
    void EnableBoosts() { _enabled = true; }
    void DisableBoosts();

    void OnFrame() override;

private:
    struct SpawnedBoost {
        Ref<Common::HarvestableObject> Object;
        float Distance = 0;
        int Lane = 0;
        /// It may have been caught, and be gone.
        void Remove();
    };
    void Spawn(int lane, float distance);

    Ref<Common::HarvestableObject> _boostTemplate;
    int _boostsPerBatch = 0;
    /// How far behind the player they go.
    float _cleanUpBuffer = 0;
    float _spawnChance = 1, _spawnInterval = 0;
    Ref<DriveVehicle> _playerCar;
    Ref<DriveTrack> _track;

    std::vector<SpawnedBoost> _boosts;
    bool _enabled = false;
    DESCRIBE(BoostController, (Component), _boostTemplate, _boostsPerBatch, _cleanUpBuffer, _spawnChance, _spawnInterval, _playerCar, _track)
};

}

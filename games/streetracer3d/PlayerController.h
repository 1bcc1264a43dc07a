#pragma once
#include "games/streetracer3d/cars/SplineCar.h"

namespace Multiplayer {
class MultiplayerPlayerManager;
}

namespace Kelvex::Games::StreetRacer3D {

class RaceCamera;
class StreetRacer3DGame;

/// The four cars, by their players' places: who drives them, and what time each has made.
class PlayerController : public Component {
public:
    std::vector<Ref<SplineCar>> PlayerCars;
    /// Follows the child's own car.
    Ref<RaceCamera> PlayerCamera;

    void AddPlayer(int slot, int userId, const Network::PlayerRef& player);
    /// Before the match: somebody else may have the car.
    void RemovePlayer(int slot);
    /// Its player has left during the match.
    void StopCar(int slot);
    /// Only where the car is free.
    void AddComputerDriver(int slot);
    void StartRace();

    const Ref<SplineCar>& LocalCar() const { return PlayerCars.at(std::size_t(_localPlayerIndex)); }
    /// How long the child's car has been racing, or has taken.
    float MyScore() const { return LocalCar()->RaceTimer->RaceDuration(); }

private:
    /// A learner, or a computer driver for 0 and below.
    void ShowDriver(int slot, int userId);
    void CarFinished(Ref<SplineCar> car);

    Ref<StreetRacer3DGame> _game;
    Ref<Multiplayer::MultiplayerPlayerManager> _playerManager;

    /// -1 before it is known.
    int _localPlayerIndex = -1;
    DESCRIBE(PlayerController, (Component), PlayerCars, PlayerCamera, _game, _playerManager)
};

}

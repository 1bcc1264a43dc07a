#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/time/DateTime.h"
#include "framework/game/Kit.h"
#include "games/drive/cars/BoostController.h"
#include "games/drive/cars/TrafficGenerator.h"
#include "games/drive/controls/DriveAudioController.h"
#include "games/drive/controls/DriveUIController.h"

namespace Multiplayer {
class MultiplayerPlayerManager;
}

namespace Kelvex::Games::Drive {

class DriveAIController;

/// A race by night, alone against the computer or with up to three others. Right answers are fuel: while there is some, the
/// child races, changes lanes and catches lightning; while it thinks, the car rolls on slowly. Each child has a city of its
/// own, and the shortest time wins.
class DriveGame : public Common::Game {
public:
    /// So many seconds earn the badge.
    static constexpr double BADGE_TARGET_TIME = 120;
    /// Before that, the lanes still come together in one point.
    static constexpr float START_DISTANCE = 16;

    /// Asks for others to play with.
    Event<> StartMultiplayer;
    bool MatchInProgress = false;

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void CrossFinishLine();

    // From the lobby
    void AddPlayer(int playerIndex, const std::string& playerName, int userId);
    void UpdatePlayer(int playerIndex, const std::string& playerName, int userId);
    void AddBot(int botIndex);
    /// Who leaves during the race stays on the table.
    void RemovePlayer(int playerIndex);
    void SetLocalPlayerIndex(int index) { _playerIndex = index; }
    void StartMultiplayerMatch();

private:
    /// Enough of it to race for a while.
    bool HasFuel() const { return _turnStockpile > _playTimeThreshold; }
    void GoToStart();
    void PlaceAtStart(DriveVehicle& car, int playerIndex);
    void StartPlaying();
    void StopPlaying();
    void TurnIsOver();
    void BotCrossedFinishLine();
    TimeSpan Elapsed() const { return DateTime::UniversalNow() - _startTime; }
    /// In tenths of a second.
    static int ScoreFor(TimeSpan time) { return int(time.ticks * 10 / TimeSpan::ticksPerSecond); }
    void ShowScore(int playerIndex, int score, bool isBot);

    /// What has to be exceeded by the value of the answers before there is time to drive, and how many seconds each point brings.
    int _playTimeThreshold = 0;
    float _turnDuration = 1;
    Ref<DriveUIController> _uiController;
    Ref<DriveAudioController> _audioController;
    Ref<BoostController> _boostController;
    Ref<DriveVehicle> _playerCar;
    Ref<CityGenerator> _cityGenerator;
    Ref<DriveTrack> _trackGenerator;
    int _trackStartX = 0, _trackStartY = 0;
    Ref<TrafficGenerator> _trafficGenerator;
    /// Sits in the player's car.
    Ref<Avatar3D::PlacedAvatar> _characterSpawn;
    /// Follows the player's car with the camera.
    Ref<SceneObject> _cameraRig;
    /// In seconds.
    float _endScreenDelay = 0;
    Ref<Multiplayer::MultiplayerPlayerManager> _multiplayerPlayerManager;

    /// What was answered and not driven yet.
    int _turnStockpile = 0;
    Timer _timer;
    DateTime _startTime;
    /// The others' cars, which stay at the start.
    std::map<int, Ref<DriveVehicle>> _vehicles;
    Ref<DriveAIController> _aiController;
    int _playerIndex = 0, _botIndex = -1;
    DESCRIBE(DriveGame, (Game), _playTimeThreshold, _turnDuration, _uiController, _audioController, _boostController, _playerCar,
             _cityGenerator, _trackGenerator, _trackStartX, _trackStartY, _trafficGenerator, _characterSpawn, _cameraRig,
             _endScreenDelay, _multiplayerPlayerManager)
};

}

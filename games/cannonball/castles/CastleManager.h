#pragma once
#include "engine/camera/Camera.h"
#include "games/cannonball/castles/Castle.h"
#include "games/cannonball/castles/PlayerPivot.h"
#include "games/cannonball/score/CastleHealthMeter.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

class CannonBallGame;

/// Builds one castle after the other round about the player, and shows the way to each.
class CastleManager : public Component {
public:
    /// Where all blocks, chickens and puffs come from.
    static ObjectPool& Pool();

    /// The camera comes down from the sky, and goes up there again.
    void PlayIntro();
    void PlayOutro();

    void ShotTaken() { ++_shotsTaken; }
    void BlockDestroyed(int value, int destroyed, int target);
    void UpdateHealth(int destroyed, int target) { _healthMeter->DisplayHealth(destroyed, target); }
    void CastleDestroyed();
    void FreedChicken();

    void OnCreated() override;
    void OnStarted() override { SelectNextCastle(); }
    void OnFrame() override;

private:
    enum class GameState { Lobby, Intro, Game, Outro };

    void SelectNextCastle();
    void MoveToNextCastle();
    void CleanUpPreviousCastle();
    void TiltCamera();
    void SendLastChickens();

    Ref<CannonBallGame> _game;
    std::vector<AssetRef<SerialisedCastle>> _castles;
    std::vector<Ref<CastleSlot>> _castleSlots;
    Ref<PlayerPivot> _playerPivot;
    Ref<ObjectPool> _objectPool;
    Ref<Cannonball::CastleHealthMeter> _healthMeter;
    Ref<ComboNotice> _burstNotice;
    LocalisedText _oneShotMessage, _destroyedMessage;
    /// After a castle has fallen, and for the way to the next one, in seconds.
    float _nextCastleDelay = 1, _travelTime = 1.5f;
    Ref<SceneObject> _camera;
    float _introDuration = 3, _introStartPitch = 0, _introEndPitch = 0;
    Ref<Common::CastleChicken> _outroChickenTemplate;
    Ref<SceneObject> _outroChickenSpawnPoint;
    /// Seconds from one to the next.
    float _outroChickenSpawnRate = 0.5f;
    Event<> onCastleDown;

    Timer _timer;
    GameState _state = GameState::Lobby;
    float _introProgress = 0, _outroLastChickenTime = 0;
    Ref<Castle> _previousCastle, _currentCastle;
    std::size_t _currentCastleSlot = 0, _currentCastleIndex = 0;
    int _shotsTaken = 0;
    DESCRIBE(CastleManager, (Component), _game, _castles, _castleSlots, _playerPivot, _objectPool, _healthMeter, _burstNotice,
             _oneShotMessage, _destroyedMessage, _nextCastleDelay, _travelTime, _camera, _introDuration, _introStartPitch, _introEndPitch,
             _outroChickenTemplate, _outroChickenSpawnPoint, _outroChickenSpawnRate, onCastleDown)
};

}

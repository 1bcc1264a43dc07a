#pragma once
#include "core/motion/ObjectAimer.h"
#include "engine/drawing/ParticleSystem.h"
#include "framework/game/Kit.h"
#include "games/zavivire/drones/Drone.h"
#include "online/records/GameMetadata.h"

namespace Kelvex::Games::ZaviVire {

class ZaviVireBot;
class ZaviVireCamera;
class ZaviVireMultiplayer;

/// A race up the outside of a tower, with up to three others or against three computers. Each right answer is worth so
/// many moves, and each move goes to one of three windows one storey up. Whoever needs the least time to the top has won.
class ZaviVireGame : public Common::Game {
public:
    void OnCreated() override;
    void OnFrame() override { _timer.Tick(Time::Step()); }
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;

    // From the lobby
    void AddLocalPlayer(int userId, int slot);
    void AddRemotePlayer(int userId, int slot);
    void RemovePlayer(int slot);
    void StartMatch();

    /// The child has chosen a lit one.
    void WindowClicked(Window& window);
    /// That drone has arrived there.
    void FinishedMoving(Drone& drone, const Window& window);
    /// Where the own drone may go next; they are lit while there are moves in hand.
    const std::vector<Ref<Window>>& Choice() const { return _currentlyHighlighted; }
    /// None before the child has one.
    Ref<Drone> OwnDrone() const { return _localPlayerSlot < 0 ? nullptr : _drones.at(std::size_t(_localPlayerSlot)); }
    Drone& DroneOf(int slot) const { return *_drones.at(std::size_t(slot)); }
    const Ref<ZaviVireMultiplayer>& Multiplayer() const { return _multiplayer; }

private:
    void AddBotPlayer(int slot);
    void SetUpPilot(int userId, int slot, PilotType type);
    /// The pilot's avatar is there, or there is none to be had.
    void OnModelReturned(int slot);
    void SetChoice(std::vector<Ref<Window>> windows) { _currentlyHighlighted = std::move(windows); }
    /// The child may move, or is asked for more moves.
    void GoOn();
    void Highlight();
    void Unhighlight();
    /// After so many seconds: at the top, or when the time is up.
    void EndGame(float elapsed);

    Ref<ZaviVireMultiplayer> _multiplayer;
    AssetRef<GamesFramework::Common::GameMetadata> _gameMetadata;
    /// In seconds.
    float _gameTimeout = 240;
    Ref<WindowGenerator> _windows;
    Ref<ZaviVireCamera> _camera;
    /// By slot.
    std::vector<Ref<Drone>> _drones;
    std::vector<Ref<ZaviVireBot>> _botPlayers;
    /// How all pilots move.
    AssetRef<StateMachine> _avatarAnimatorController;
    Ref<ObjectShaker> _cameraShaker;
    /// Follows the own drone.
    Ref<GamesFramework::Utils::ObjectAimer> _spotlight;
    /// Points at one of the lit windows, for who hesitates.
    Ref<SceneObject> _hand;
    /// Between the end of the race and the results, in seconds.
    float _outroDuration = 4;
    /// How far the camera goes back meanwhile, and for how many seconds.
    float _outroPullDistance = 0, _outroPullDuration = 1;
    Ref<ObjectMover> _outroMover;
    std::vector<Ref<ParticleSystem>> _fireworks;

    Timer _timer;
    /// Moves in hand.
    int _turns = 0;
    /// -1 before the child has one.
    int _localPlayerSlot = -1;
    std::vector<Ref<Window>> _currentlyHighlighted;
    bool gameOver = false;
    DESCRIBE(ZaviVireGame, (Game), _multiplayer, _gameMetadata, _gameTimeout, _windows, _camera, _drones, _botPlayers, _avatarAnimatorController,
             _cameraShaker, _spotlight, _hand, _outroDuration, _outroPullDistance, _outroPullDuration, _outroMover, _fireworks)
};

}

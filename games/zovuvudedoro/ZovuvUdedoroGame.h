#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "framework/game/Kit.h"
#include "framework/together/MultiplayerPlayerManager.h"

namespace Kelvex::Games::ZovuvUdedoro {
using namespace Engine;

class ZovuvUdedoroAIController;
class ZovuvUdedoroAnimationController;
class ZovuvUdedoroCameraController;
class ZovuvUdedoroTileDecalSpawner;
class ZovuvUdedoroTileInputController;
class ZovuvudedoroMultiplayer;

/// A race across a flower bed, alone against the computer or with up to three others. A right answer is worth so many
/// plants; each goes on a free tile next to one's own. Whoever plants in the last row first has won, and who finds no free
/// tile any more is out.
class ZovuvUdedoroGame : public Common::Game {
public:
    /// For the badge, in seconds.
    static constexpr float ACHIEVEMENT_TIME = 20;

    /// In seconds.
    int GameDuration = 180;
    bool MatchInProgress = false;

    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;
    void IncorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void AddPlayer(int userId, int playerIndex);
    void AddBot(int playerIndex);
    void RemovePlayer(int playerIndex);
    void StartMultiplayerMatch();

    /// None before that player's avatar is there.
    Ref<Animator> Character(int playerIndex) const;
    /// The child has planted.
    void UseTurn();
    /// Neither questions nor the clock matter to who is across or out.
    void StopAsking();
    /// That player is across: the time until now is its score.
    void SetPlayerScore(int playerIndex);
    /// Brings the child to its result.
    void EndPlayerGame(int playerIndex);

    void OnCreated() override;
    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    void StartQuestionTime();
    void TimeOut();

    /// How those behind the bed move.
    AssetRef<StateMachine> _avatarAnimatorController;
    Ref<ZovuvUdedoroTileDecalSpawner> _decalSpawner;
    Ref<ZovuvUdedoroTileInputController> _tileInput;
    Ref<ZovuvUdedoroCameraController> _cameraController;
    Ref<ZovuvUdedoroAnimationController> _animations;
    Ref<ZovuvUdedoroAIController> _ai;
    Ref<ZovuvudedoroMultiplayer> _multiplayer;
    Ref<Multiplayer::MultiplayerPlayerManager> _players;
    /// Where they stand, by player index.
    std::vector<Ref<Avatar3D::PlacedAvatar>> _playerSpawns;

    Timer _timer;
    double _startTime = 0;
    /// In tenths of a second; below 0 until the child is across.
    int _finalLocalScore = -1;
    /// Plants left before the next question.
    int _turns = 0;
    DESCRIBE(ZovuvUdedoroGame, (Game), GameDuration, _avatarAnimatorController, _decalSpawner, _tileInput, _cameraController, _animations, _ai,
             _multiplayer, _players, _playerSpawns)
};

}

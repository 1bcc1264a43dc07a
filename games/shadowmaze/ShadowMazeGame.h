#pragma once
#include "framework/game/Kit.h"

namespace Games::ShadowMaze::Controllers {
class FirstPersonInputX;
}

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

class MazeStart;
class Minimap;
class ShadowMazeDecorator;
class ShadowMazeExit;
class ShadowMazeGenerator;
class ShadowMonster;

/// Finding the way out of a maze, seen with one's own eyes: a castle in which a shadow follows, or a garden in which a white
/// rabbit runs ahead. Right answers buy time to walk, and only that time counts.
class ShadowMazeGame : public Common::Game {
public:
    /// The maze stands before anybody looks for a way through it.
    static constexpr int order = -100;

    /// Also once the game is over.
    bool QuestionTime = true;
    bool PlayTime() const { return !QuestionTime; }
    /// The exit was reached.
    static inline bool GameWon = false;
    /// The child may walk for the first time, or has done so.
    static inline bool FirstRoundOfQuestionsAnswered = false;
    /// Whether whoever is signed in knows the game.
    bool HasPlayedBefore() const;

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    void WinGame();
    void PlayerCaught();
    /// Back to the first room.
    void ResetPlayer();

private:
    void EnterQuestionTime();
    void LoseGame();
    void EndGame(const std::string& scoreText, bool isOut);
    void ShowResults(const std::string& scoreText, bool isOut);

    AssetRef<GamesFramework::Common::GameMetadata> _gameMetadata;
    Ref<ShadowMazeGenerator> _mazeGeneratorX;
    Ref<SceneObject> _escape, _timeUp;
    Ref<ProgressBar> _playTimeBar;
    Ref<::Games::ShadowMaze::Controllers::FirstPersonInputX> _playerInput;
    /// In seconds of walking: for the whole game, and at a time.
    float _timeout = 480, _playTimeDuration = 20;
    /// What answers have to be worth for that.
    int _batchSize = 5;
    /// From the end to the results.
    float _outroDuration = 3;
    Ref<SceneObject> _avatar;
    /// None in the garden.
    Ref<ShadowMonster> _monster;
    Ref<MazeStart> _start;
    Ref<ShadowMazeExit> _exit;
    /// None in the garden.
    Ref<ShadowMazeDecorator> _decorator;
    Ref<Minimap> _minimap;
    Ref<CountdownClock> _countdownClock;

    Timer _playTimer;
    int _turnBank = 0;
    float _remainingPlayTime = 0;
    int _timesCaught = 0;
    bool _isCaught = false;
    DESCRIBE(ShadowMazeGame, (Game), _gameMetadata, _mazeGeneratorX, _escape, _timeUp, _playTimeBar, _playerInput, _timeout,
             _playTimeDuration, _batchSize, _outroDuration, _avatar, _monster, _start, _exit, _decorator, _minimap, _countdownClock)
};

}

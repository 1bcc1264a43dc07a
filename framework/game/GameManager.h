/*
 * Gives one object two faces: the game calls it as IGameLifecycle, and the question side reports
 * to it as IQuestionedGame. Both feed the same readiness flags, which SignalLobbyReady weighs
 * together with the session. Session and lobby are looked up while the scene runs, and the other
 * references are set from outside the class. Apart from _waitingForSession, _questionTime and
 * _awaitsAnswer, the flags go from false to true once and are never set back, so a manager serves
 * a single run.
 */
#pragma once
#include "engine/sound/AudioSource.h"
#include "framework/exit/GameExiter.h"
#include "framework/game/GameLifecycle.h"
#include "framework/game/LobbyObject.h"
#include "framework/game/TimeLimit.h"
#include "framework/session/GameSession.h"
#include "questions/session/QuestionDisplayManager.h"
#include "questions/session/RemoteQuestionManager.h"

namespace Kelvex::Games::Common {

/// Runs one game from readiness to end: brings questions, game and servers together, and shows every way out.
class GameManager : public Component, public IGameLifecycle, public Questions::IQuestionedGame {
public:
    void GameInitialisationComplete() override;
    void AskQuestion() override;
    void ShowQuestions() override;
    void HideQuestions() override;
    // Takes the same way as every other error, so a crash reported after FinishPlaying is ignored.
    void GameCrashed(const std::string& message) override { ShowErrorScreen(message); }
    void FinishPlaying(int finalScore, bool postScore) override;
    void ShowLocalGameResults(const std::vector<ResultData>& results) override;
    void GoToEndScreen() override;
    // Null if the scene names no metadata; check it before use.
    const GamesFramework::Common::GameMetadata* Metadata() const override { return _lifecycle->GameMetadata().get(); }
    bool FinishedPlaying() const override { return _finishedPlaying; }
    bool IsQuestionTime() const override { return _questionTime; }

    GamesFramework::Manager::Subject GameSubject() const override;
    void QuestionDisplayInitialised() override;
    void ReceivedFirstBatchOfQuestions() override;

    void QuitFromGameMenu();
    void ShowErrorScreen(const std::string& message);

    // May be null until OnStarted, which finds or makes one.
    const Ref<GamesFramework::Manager::GameSession>& Session() const { return _session; }
    bool GameStarted() const { return _gameStarted; }
    // True from the first GoToEndScreen on, even while the screen itself is still to come.
    bool EndScreenShown() const { return _endScreenShown; }
    // 0 until FinishPlaying.
    int FinalScore() const { return _finalScore; }
    /// The last question has not been answered right, whether it is still to be seen or not.
    bool AwaitsAnswer() const { return _awaitsAnswer; }
    // onFinishedPlaying fires when FinishedPlaying is already true but FinalScore isn't set yet,
    // so listeners shouldn't read the score in it.
    Event<> onQuestionTimeStopped, onQuestionTimeStarted, onFinishedPlaying;

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void ConnectAnswers();
    void PlayFeedback(bool correct);
    /// Starts the game once session, questions, display and game are all there.
    void SignalLobbyReady();
    void ReadyButtonClicked();
    void StartTheGame();
    void SetQuestionTime(bool isQuestionTime);
    void ShowEndScreen();

    Ref<::Games::Common::GameLifecycle> _lifecycle;
    Ref<Synchronisation::RemoteQuestionManager> _remoteQuestionManager;
    Ref<Questions::QuestionDisplayManager> _questionDisplay;
    /// Goes after an error.
    Ref<SceneObject> _gameMenu;
    Ref<GamesFramework::Manager::GameExiter> _exiter;
    Ref<GamesFramework::Tracking::GameTimeTracker> _timeTracker;
    Ref<GamesFramework::Tracking::ScoreTracker> _scoreTracker;
    Ref<AudioSource> _feedbackAudioEmitter;
    /// "Time's up!" is read before the results come.
    Ref<TimeLimit> _timeLimit;

    // Set only while the game waits for the child. Without a lobby the game starts as soon as all
    // is ready.
    Ref<GamesFramework::Manager::LobbyObject> _lobby;
    Ref<GamesFramework::Manager::GameSession> _session;
    // _waitingForSession is true from OnStarted until the session is ready or has failed; the
    // other three each record one report of readiness.
    bool _waitingForSession = false, _receivedFirstQuestionBatch = false, _questionDisplayInitialised = false, _gameInitialised = false;
    // _isReady says that the start was let through, _gameStarted that StartGame is being or has
    // been called; between the two the child may still be in the lobby.
    bool _isReady = false, _gameStarted = false, _finishedPlaying = false, _endScreenShown = false, _timedOut = false, _hasFailed = false;
    bool _questionTime = true, _awaitsAnswer = false;
    int _finalScore = 0;
    DateTime _startTime;
    DESCRIBE(GameManager, (Component), _lifecycle, _remoteQuestionManager, _questionDisplay, _gameMenu, _exiter, _timeTracker,
             _scoreTracker, _feedbackAudioEmitter, _timeLimit, onQuestionTimeStopped, onQuestionTimeStarted, QuitFromGameMenu)
};

}

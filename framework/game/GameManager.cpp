/*
 * Drives one game from its scene's opening to its results, an error or an exit. Session, first
 * questions, display and game become ready in no fixed order; each sets its flag and calls
 * SignalLobbyReady, which lets the start through once, by way of the lobby if there is one. From
 * then on the game calls in to ask, hide and finish, while answers travel through the callbacks
 * connected at creation. Finishing, going to the end screen and failing each take effect only the
 * first time, and a finished game ignores later errors.
 */
#include "framework/game/GameManager.h"

#include "core/log/EditorDebug.h"
#include "core/messaging/MessageBroker.h"
#include "engine/animation/Animate.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "framework/results/MainScoreHandler.h"
#include "framework/together/MultiplayerLifecycle.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Games::Common {

using GamesFramework::Manager::GameExitReason;
using GamesFramework::Manager::GameSession;
using GamesFramework::Manager::LobbyObject;
namespace EditorDebug = ::Common::EditorDebug;

namespace {
/// A game that is left lying about ends by itself.
constexpr double mostSeconds = 15 * 60;
}

void GameManager::OnCreated() {
    // Either may not be found yet; OnStarted looks again.
    _session = World::Now().Find<GameSession>();
    _lobby = World::Now().Find<LobbyObject>(Also::Inactive);
    _remoteQuestionManager->RegisterForError({this, &GameManager::ShowErrorScreen});
    _remoteQuestionManager->RegisterForNewQuestions({_questionDisplay.Get(), &Questions::QuestionDisplayManager::AddQuestions});
    _questionDisplay->RegisterForError({this, &GameManager::ShowErrorScreen});
    ConnectAnswers();
    if (auto& end = _lifecycle->EndScreen()) end->Initialise(*this, _lifecycle->GameMetadata());
}

/// Servers hear of an answer first, then the game, then the child.
void GameManager::ConnectAnswers() {
    auto* servers = _remoteQuestionManager.Get();
    auto* game = _lifecycle->Game().Get();
    _questionDisplay->RegisterForCorrectAnswer({servers, &Synchronisation::RemoteQuestionManager::AnswerQuestion});
    _questionDisplay->RegisterForWrongAnswer({servers, &Synchronisation::RemoteQuestionManager::AnswerQuestion});
    // Must stand before the game's CorrectAnswerLockoutEnded: a game may ask its next question in
    // there, which sets the flag again, and clearing it afterwards would lose that. A wrong answer
    // leaves the flag set.
    _questionDisplay->RegisterPostCorrectAnswer({this, [this](const Answer&) { _awaitsAnswer = false; }});
    _questionDisplay->RegisterForCorrectAnswer({game, &Game::QuestionAnsweredCorrectly});
    _questionDisplay->RegisterPostCorrectAnswer({game, &Game::CorrectAnswerLockoutEnded});
    _questionDisplay->RegisterForWrongAnswer({game, &Game::QuestionAnsweredIncorrectly});
    _questionDisplay->RegisterPostWrongAnswer({game, &Game::IncorrectAnswerLockoutEnded});
    _questionDisplay->RegisterForCorrectAnswer({this, [this](const Answer&) { PlayFeedback(true); }});
    _questionDisplay->RegisterForWrongAnswer({this, [this](const Answer&) { PlayFeedback(false); }});
}

void GameManager::PlayFeedback(bool correct) {
    if (auto& sound = correct ? _lifecycle->CorrectAnswerSound() : _lifecycle->IncorrectAnswerSound()) _feedbackAudioEmitter->PlayOneShot(sound);
}

void GameManager::OnStarted() {
    // The session moves into the scene right after the scene has opened.
    if (!_session) _session = World::Now().Find<GameSession>();
    if (!_lobby) _lobby = World::Now().Find<LobbyObject>(Also::Inactive);
    // Still none: the scene was opened without a session, so one is made here, under the active
    // scene's name if there is no metadata.
    if (!_session) {
        _session = SceneObject::Create("GameSession").Add<GameSession>();
        _session->JumpStartGame(Metadata() ? Metadata()->GameId : Scenes::ActiveName());
    }
    _waitingForSession = true;
    _startTime = DateTime::UniversalNow();
}

void GameManager::OnFrame() {
    // Counted by the clock from OnStarted, so time in the lobby is included: after 15 * 60 = 900
    // seconds the exit is asked for once, not on every frame.
    if ((DateTime::UniversalNow() - _startTime).TotalSeconds() > mostSeconds && !std::exchange(_timedOut, true)) _exiter->ExitGame(GameExitReason::Timeout);
    if (!_waitingForSession || !_session) return;
    // Failure is looked at before readiness, and either one ends the waiting, so the session is
    // started at most once.
    if (_session->Failed) {
        _waitingForSession = false;
        return ShowErrorScreen("_sceneSession.Failed");
    }
    if (!_session->ReadyToStart()) return;
    _waitingForSession = false;
    _remoteQuestionManager->StartSession(*_session);
    // Questions, display and game may all have reported before the session was ready; without this
    // call nothing would start the game then.
    SignalLobbyReady();
}

GamesFramework::Manager::Subject GameManager::GameSubject() const {
    return _session ? _session->GameSubject() : GamesFramework::Manager::Subject::MATHS;
}

void GameManager::GameInitialisationComplete() {
    _gameInitialised = true;
    SignalLobbyReady();
}
void GameManager::QuestionDisplayInitialised() {
    _questionDisplayInitialised = true;
    SignalLobbyReady();
}
void GameManager::ReceivedFirstBatchOfQuestions() {
    _receivedFirstQuestionBatch = true;
    SignalLobbyReady();
}

void GameManager::SignalLobbyReady() {
    bool isReady = _receivedFirstQuestionBatch && _gameInitialised && _questionDisplayInitialised && _session && _session->ReadyToStart();
    // _isReady is exchanged last, so it turns true only when everything is there and nothing has
    // failed. Any later signal stops here, and the game can't start twice.
    if (!isReady || _hasFailed || std::exchange(_isReady, true)) return;
    if (!_lobby) return StartTheGame();
    _lobby->ReadyToStartLobby({this, &GameManager::ReadyButtonClicked});
    // Without a launch screen nobody needs to press the button. StartLobby runs the callback
    // handed over just before and does nothing unless the lobby is ready, so this order matters.
    if (Metadata() && !Metadata()->HasGameLaunchScreen) _lobby->StartLobby();
}

void GameManager::ReadyButtonClicked() {
    _lobby->EndLobby();
    // A lobby that is still set tells QuitFromGameMenu that the game hasn't begun, so it is let go
    // before the start.
    _lobby = nullptr;
    StartTheGame();
}

void GameManager::StartTheGame() {
    _gameStarted = true;
    _lifecycle->Game()->StartGame();
}

void GameManager::SetQuestionTime(bool isQuestionTime) {
    // Events fire only on a change. Question time is on from the beginning, so a first AskQuestion
    // fires none, whereas HideQuestions followed by AskQuestion fires both.
    if (std::exchange(_questionTime, isQuestionTime) != isQuestionTime) (isQuestionTime ? onQuestionTimeStarted : onQuestionTimeStopped)();
}

void GameManager::AskQuestion() {
    SetQuestionTime(true);
    if (_finishedPlaying) return Log::Info("Attempted to ask a question after game had finished.");
    // Asking too early ends the run with an error. From StartGame on both flags are set, so a game
    // should ask no sooner.
    if (!_questionDisplayInitialised || !_receivedFirstQuestionBatch) {
        Log::Error("Attempted to ask question before display was ready/first batch was loaded");
        return ShowErrorScreen("QUESTION_DISPLAY_NOT_READY");
    }
    _awaitsAnswer = true;
    _timeTracker->QuestionTimeStarted();
    _questionDisplay->AskQuestion();
}

void GameManager::ShowQuestions() {
    SetQuestionTime(true);
    // Time counts as question time again, but no new question is asked and _awaitsAnswer stays as
    // it was.
    _timeTracker->QuestionTimeStarted();
    _questionDisplay->Show();
}

void GameManager::HideQuestions() {
    SetQuestionTime(false);
    _timeTracker->PlayTimeStarted();
    _questionDisplay->Hide();
}

void GameManager::FinishPlaying(int finalScore, bool postScore) {
    // The first call wins: a second one changes neither the score nor what servers and trackers
    // were told.
    if (std::exchange(_finishedPlaying, true)) return;
    onFinishedPlaying();
    _finalScore = finalScore;
    _questionDisplay->Hide();
    _timeTracker->CrossedFinishLine();
    _scoreTracker->Score = finalScore;
    _remoteQuestionManager->EndGame(finalScore, GameExitReason::Completed);
    if (postScore && Metadata()) {
        // PostScore gets the same callback twice, so whichever of the two it calls, the
        // leaderboard is set up then and not before.
        Callback<> then{this, [this] {
                            if (auto& end = _lifecycle->EndScreen()) end->InitialiseLeaderboard();
                        }};
        ::Synchronisation::WebAPI::PostScore(Metadata()->GameId, finalScore, then, then);
    }
    Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Game Finished"));
}

void GameManager::ShowLocalGameResults(const std::vector<ResultData>& results) {
    auto screen = _lifecycle->LocalGameResultsScreen();
    EditorDebug::Log("GameManager.ShowLocalGameResults called. _lifecycle.LocalGameResultsScreen = " + (screen ? screen->Object().Name() : "None"));
    if (screen) screen->DisplayGameResults(results);
}

void GameManager::GoToEndScreen() {
    if (std::exchange(_endScreenShown, true)) return;
    if (Metadata() && Scenes::ActiveName() != Metadata()->GameSceneName)
        return EditorDebug::LogWarning("Attempted to go to end screen but the current scene is not a game scene.");
    // EndScreenShown is already true during this wait, which is 0 without a time limit.
    Animate::Call(*this, _timeLimit ? _timeLimit->SecondsToRead() : 0, {this, &GameManager::ShowEndScreen}, true);
}

void GameManager::ShowEndScreen() {
    // Those of the game; what lies over all scenes stays.
    for (auto* canvas : Ui::Canvases())
        if (canvas->IsRoot() && canvas->Object().HomeScene() == Object().HomeScene()) canvas->Object().SetActive(false);
    // Comes after the loop, which would otherwise switch off an end screen whose canvas belongs to
    // this scene.
    if (auto& end = _lifecycle->EndScreen()) end->Show();
    auto handlers = World::Now().FindAll<MainScoreHandler>(Also::Inactive);
    if (handlers.empty()) return EditorDebug::LogWarning("No MainScoreHandlers could be found");
    // Inactive handlers are found first and dropped here, so that the log can tell a scene without
    // any from one where all are switched off.
    std::erase_if(handlers, [](auto& handler) { return !handler->Active; });
    if (handlers.empty()) EditorDebug::LogWarning("No active MainScoreHandlers could be found");
    for (auto& handler : handlers) handler->Initialise(_finalScore);
}

void GameManager::ShowErrorScreen(const std::string& message) {
    // What breaks after the end, or after the first error, no longer matters.
    if (_finishedPlaying || std::exchange(_hasFailed, true)) return;
    if (_gameMenu) _gameMenu->SetActive(false);
    _questionDisplay->Hide();
    // Servers and tracker hear of the error before the exiter takes the child out of the game.
    _remoteQuestionManager->QuitGame(GameExitReason::ErrorQuit);
    _timeTracker->GameError();
    _exiter->ExitGame(GameExitReason::ErrorQuit, message);
}

void GameManager::QuitFromGameMenu() {
    if (auto together = World::Now().Find<Multiplayer::MultiplayerLifecycle>()) together->StopConnectionTimer();
    // After the end, leaving counts as completed, and the servers aren't told again because
    // FinishPlaying has already ended the game there.
    if (_finishedPlaying) {
        Log::Info("QuitFromGameMenu (2)");
        return _exiter->ExitGame(GameExitReason::Completed);
    }
    _remoteQuestionManager->QuitGame(GameExitReason::PlayerLeave);
    // The lobby is still there, so the child leaves before the start: the servers hear
    // PlayerLeave, but the exiter gets ReadyCancelled.
    if (_lobby) return _exiter->ExitGame(GameExitReason::ReadyCancelled);
    Log::Info("QuitFromGameMenu (3)");
    _exiter->ExitGame(GameExitReason::PlayerLeave);
}

REGISTER_TYPE(GameManager)

}

namespace Games::Common {
REGISTER_TYPE(GameLifecycle)
}

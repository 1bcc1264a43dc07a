#pragma once
#include <optional>

#include "engine/object/SceneObject.h"
#include "online/metrics/MetricsRecords.h"
#include "online/records/IGameSession.h"
#include "questions/session/GameApiSession.h"
#include "questions/session/IQuestionedGame.h"

namespace Kelvex::Synchronisation {
using namespace Engine;
using GamesFramework::Comms::Answer;
using GamesFramework::Comms::Question;

/// Brings a game its questions: asks the game service for more all the time, reports each answer to it and to the learning
/// server, and slows down children who only guess.
class RemoteQuestionManager : public Component {
public:
    enum class LifecycleState { Initialising, Playing, End, Error };

    /// Hears of each batch that is not empty.
    void RegisterForNewQuestions(Callback<const std::vector<Question>&> callback) { _onQuestionsAdded.Add(std::move(callback)); }
    /// Gets the error's code: no question will come.
    void RegisterForError(Callback<const std::string&> callback) { _onError.Add(std::move(callback)); }

    void StartSession(const GamesFramework::IGameSession& session);
    /// Every attempt, right or wrong.
    void AnswerQuestion(const Answer& answer);
    /// Tells both servers, once.
    void EndGame(int rank, GamesFramework::Manager::GameExitReason reason);
    void QuitGame(GamesFramework::Manager::GameExitReason reason) { EndGame(-1, reason); }

    /// What tells a child that it guesses.
    const Ref<SceneObject>& SpamWarningScreen() const { return _spamWarningScreen; }
    int GuessWarningCount() const { return guessWarningCount; }
    LifecycleState State() const { return _state; }

    void OnFrame() override;

private:
    void Poll();
    void OnQuestions(const QuestionsResponse& response);
    void WatchForGuessing(const Answer& answer);
    void Fail(const std::string& code);

    Ref<SceneObject> _spamWarningScreen;
    /// Seconds from poll to poll once there are questions, and at any time.
    float _pollTime = 3, _noQuestionsPollTime = 1;
    int _requestTimeout = 10;
    /// The game ends when no question has come by then.
    float _timeToWaitForQuestions = 30;
    int _maxErrorsBeforeFailure = 3;

    Event<const std::vector<Question>&> _onQuestionsAdded;
    Event<const std::string&> _onError;
    std::optional<GameApiSession> _gameApiSession;
    std::string _gameToken;
    LifecycleState _state = LifecycleState::Initialising;
    double _startTime = 0;
    float _timeSinceLastSync = 0;
    bool _receivedInitialQuestions = false;
    int guessWarningCount = 0;
    DESCRIBE(RemoteQuestionManager, (Component), _spamWarningScreen, _pollTime, _noQuestionsPollTime, _requestTimeout,
             _timeToWaitForQuestions, _maxErrorsBeforeFailure)
};

struct IsSpammerPayload : ::Common::MetricsPayload {
    /// The mean response time in milliseconds.
    double speed = 0;
    float accuracy = 0;
    int times_shown_in_game = 0;
    DESCRIBE(IsSpammerPayload, (MetricsPayload), speed, accuracy, times_shown_in_game)
};

}

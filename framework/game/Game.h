#pragma once
#include "framework/game/IGameLifecycle.h"
#include "online/records/Answer.h"

namespace Kelvex::Games::Common {
using namespace Engine;
using GamesFramework::Comms::Answer;
using GameResultsScreen::ResultData;
using GameResultsScreen::ResultType;

/// The base of every game's main class. The framework asks questions, pays for the answers and shows the results;
/// the game is what happens in between:
///
///     class ButterflyGame : public Common::Game {
///     public:
///         void OnCreated() override { Game::OnCreated(); _gameLifecycle->GameInitialisationComplete(); }
///         void StartGame() override { _gameLifecycle->AskQuestion(); }
///         void CorrectAnswerLockoutEnded(const Answer& answer) override {
///             _gameLifecycle->HideQuestions();
///             _net->Catch(answer.Value);
///         }
///         ...
///         _gameLifecycle->FinishPlaying(score, true);
///         _gameLifecycle->ShowLocalGameResults({{score, ResultType::MainScore}});
///         _gameLifecycle->GoToEndScreen();
///
/// While the child is asked whether to leave, the operations `OnGamePaused` and `OnGameResumed` are sent to its object.
class Game : public Component {
public:
    /// Finds the game manager: a game that has its own calls this first.
    void OnCreated() override;

    virtual void StartGame() = 0;
    /// At once when an answer is judged.
    virtual void QuestionAnsweredCorrectly(const Answer&) {}
    virtual void QuestionAnsweredIncorrectly(const Answer&) {}
    /// When the child has seen how it went: the moment to spend `answer.Value`.
    virtual void CorrectAnswerLockoutEnded(const Answer&) {}
    virtual void IncorrectAnswerLockoutEnded(const Answer&) {}

    bool IsQuestionTime() const { return _gameLifecycle && _gameLifecycle->IsQuestionTime(); }

protected:
    Ref<IGameLifecycle> _gameLifecycle;
    DESCRIBE(Game, (Component))
};

}

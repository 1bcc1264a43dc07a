#pragma once
#include "games/pegboard/PegboardManager.h"

namespace Kelvex::Games::Pegboard {

/// Marbles fall over a board of pegs. Each round of right answers earns some, and then they are dropped; after the last
/// round, in which some buckets pay more, the points count.
class PegboardGame : public Common::Game {
public:
    void OnStarted() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;

    /// The next question of a round or, when it is complete, its marbles.
    void NextStep();
    void AskQuestion();
    void FinishGame(int finalScore, int gemsCollected);
    void EndScreen();

private:
    bool IsBetweenRounds() const { return amountCorrectlyAnswered % questionAskAmount == 0; }
    void TellRound();

    Ref<PegboardManager> pegboardManager;
    /// Right answers in a game, a multiple of those in a round.
    int questionsUntilGameEnd = 25;
    /// What shows how a round's answers go; hidden while marbles fall.
    Ref<SceneObject> pipUI;
    int questionAskAmount = 5;
    float timeBeforeGameEndPanel = 2;

    int amountCorrectlyAnswered = 0;
    bool firstQuestionOfSet = false;
    DESCRIBE(PegboardGame, (Game), pegboardManager, questionsUntilGameEnd, pipUI, questionAskAmount, timeBeforeGameEndPanel)
};

}

/*
 * Runs a game as rounds of questions, each followed by marble drops. A right answer is counted and
 * passed on to PegboardManager; then the next question follows or, once the round is full, the
 * drop begins. The manager calls back with AskQuestion to go on asking and with FinishGame when
 * the marbles of the last round are used up. The count of right answers decides which round it is
 * and when the last one is complete.
 */
#include "games/pegboard/PegboardGame.h"

namespace Kelvex::Games::Pegboard {

void PegboardGame::OnStarted() {
    pegboardManager->OnEnter();
    pegboardManager->ProcessJob(PegboardTotalRoundStateMessage(questionsUntilGameEnd / questionAskAmount));
    TellRound();
    _gameLifecycle->GameInitialisationComplete();
}

void PegboardGame::StartGame() {
    firstQuestionOfSet = true;
    _gameLifecycle->AskQuestion();
}

void PegboardGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    // Counted first, since IsBetweenRounds below needs the new number: the fifth answer gives 5 %
    // 5 = 0.
    ++amountCorrectlyAnswered;
    pegboardManager->ProcessJob(PegboardAnsweredQuestionStateMessage(answer));
    // The flag is cleared as it is read, so only the first right answer of a round earns this
    // marble.
    if (std::exchange(firstQuestionOfSet, false)) pegboardManager->ProcessJob(PegboardPlayerMarblesStateMessage(1));
    // The meter is seen to fill before the marbles fall.
    if (IsBetweenRounds()) pegboardManager->ProcessJob(PegboardAnsweredQuestionStateMessage());
    else NextStep();
}

void PegboardGame::QuestionAnsweredIncorrectly(const Answer& answer) {
    pegboardManager->ProcessJob(PegboardAnsweredQuestionStateMessage(answer));
}

void PegboardGame::NextStep() {
    using enum PegboardPlayerStateEnum;
    if (!IsBetweenRounds()) return pegboardManager->ProcessJob(PegboardManagerStateMessage(AnswerQuestions));
    firstQuestionOfSet = true;
    _gameLifecycle->HideQuestions();
    if (pipUI) pipUI->SetActive(false);
    bool isFinalRound = amountCorrectlyAnswered == questionsUntilGameEnd;
    pegboardManager->ProcessJob(PegboardManagerStateMessage(AnsweredQuestions, isFinalRound));
    if (isFinalRound) pegboardManager->ProcessJob(PegboardBucketRandomiserStateMessage(PegboardBucketRandomiserEnum::UpdateBuckets));
}

void PegboardGame::AskQuestion() {
    if (pipUI) pipUI->SetActive(true);
    // After the first drop the count is still 5, so this tells round 5 / 5 + 1 = 2.
    if (IsBetweenRounds()) TellRound();
    _gameLifecycle->AskQuestion();
}

void PegboardGame::TellRound() {
    pegboardManager->ProcessJob(PegboardCurRoundStateMessage(amountCorrectlyAnswered / questionAskAmount + 1));
}

void PegboardGame::FinishGame(int finalScore, int gemsCollected) {
    _gameLifecycle->FinishPlaying(finalScore, true);
    _gameLifecycle->ShowLocalGameResults({{finalScore, ResultType::MainScore}, {SafeString::Format("{0}/15", gemsCollected), ResultType::ObjectsCollected}});
    Animate::Call(*this, timeBeforeGameEndPanel, {this, &PegboardGame::EndScreen});
}

void PegboardGame::EndScreen() { _gameLifecycle->GoToEndScreen(); }

REGISTER_TYPE(PegboardGame)

}

/*
 * Passes messages between the parts of the marble game and switches it between questions and
 * dropping. A message goes by direct call to the first part whose kind it matches, so an answer to
 * it runs nested inside. Leaving the questions makes the disk wait to drop; when its marbles are
 * used up, AnswerQuestions comes back and brings the next question, the end of the game or,
 * without questions, new marbles.
 */
#include "games/pegboard/PegboardManager.h"

#include "games/pegboard/PegboardGame.h"
#include "games/pegboard/PegboardRoundManager.h"
#include "games/pegboard/boards/PegboardBoardChooserManager.h"
#include "games/pegboard/disk/PegboardPlayerManager.h"
#include "games/pegboard/pips/PegboardPipManager.h"
#include "games/pegboard/score/PegboardScoreManager.h"
#include "games/pegboard/sound/PegboardAudioManager.h"

namespace Kelvex::Games::Pegboard {

namespace {
constexpr int MARBLES_WITHOUT_QUESTIONS = 3;

template <class... Kinds>
bool IsOneOf(const PegboardMessage& message) {
    // A dynamic_cast to a pointer gives null for the wrong kind, so one fitting kind is enough;
    // classes derived from it fit too.
    return (dynamic_cast<const Kinds*>(&message) || ...);
}
}

void PegboardManager::OnStarted() {
    if (playWithoutQuestions) OnEnter();
}

void PegboardManager::OnEnter() {
    // Both the game and OnStarted may come here; a second run would set the disk's turns back to 0
    // and could choose another board.
    if (std::exchange(_entered, true)) return;
    pegboardScoreManager->OnEnter();
    pegboardPlayerManager->OnEnter();
    pipManager->OnEnter();
    pegboardBoardChooserManager->OnEnter();
    // Only after the disk manager's OnEnter, which sets its turns to 0 and would wipe out these
    // marbles.
    if (playWithoutQuestions) ProcessJob(PegboardPlayerMarblesStateMessage(MARBLES_WITHOUT_QUESTIONS));
    ProcessJob(PegboardPlayerStateMessage(playWithoutQuestions ? PegboardPlayerStateEnum::WaitingToDrop : PegboardPlayerStateEnum::AnswerQuestions));
}

void PegboardManager::ProcessJob(const PegboardMessage& message) {
    // Marble messages derive from this kind, so they go to the disk manager here as well.
    if (IsOneOf<PegboardPlayerStateMessage>(message)) pegboardPlayerManager->ProcessJob(message);
    else if (IsOneOf<PegboardScoreStateMessage>(message)) pegboardScoreManager->ProcessJob(message);
    else if (auto* phase = dynamic_cast<const PegboardManagerStateMessage*>(&message)) ProcessPegboardManagerStateMessage(*phase);
    else if (IsOneOf<PegboardAnsweredQuestionStateMessage>(message)) pipManager->ProcessJob(message);
    else if (IsOneOf<PegboardBucketRandomiserStateMessage>(message)) pegboardBoardChooserManager->ProcessJob(message);
    else if (auto* shake = dynamic_cast<const CameraShakeStateMessage*>(&message)) objectShaker->InvokeWithParameters(shake->shakeDuration, shake->shakeAmplitude);
    else if (IsOneOf<PegboardAudioStateMessage, PegboardInternalAudioStateMessage, PegboardAudioStopStateMessage>(message)) audioManager->ProcessJob(message);
    else if (IsOneOf<PegboardTotalRoundStateMessage, PegboardCurRoundStateMessage>(message)) pegboardRoundManager->ProcessJob(message);
}

void PegboardManager::ProcessPegboardManagerStateMessage(const PegboardManagerStateMessage& message) {
    using enum PegboardPlayerStateEnum;
    if (message.playerState == NextQuestion) {
        pegboardGame->NextStep();
    } else if (message.playerState == AnsweredQuestions) {
        // Kept now, because the AnswerQuestions that follows the last marble doesn't carry it.
        finalRound = message.finalRound;
        ProcessJob(PegboardPlayerStateMessage(WaitingToDrop));
    } else if (message.playerState == AnswerQuestions) {
        if (finalRound) return pegboardGame->FinishGame(pegboardScoreManager->CurScore(), pegboardScoreManager->GemsCollected());
        if (!playWithoutQuestions) return pegboardGame->AskQuestion();
        ProcessJob(PegboardPlayerMarblesStateMessage(MARBLES_WITHOUT_QUESTIONS));
        ProcessJob(PegboardPlayerStateMessage(WaitingToDrop));
    }
}

REGISTER_TYPE(PegboardManager)
REGISTER_TYPE(PegboardStateEnum)

}

/*
 * Turns answers into a score. CompareAnsweredQuestion adds to totalPipScore and lights pips, then
 * RewardWithMarble asks for marbles at the thresholds reached. At the end of a round FinishRound
 * allows time for the lights, empties the meter and asks for the next question.
 */
#include "games/pegboard/pips/PegboardPipManager.h"

namespace Kelvex::Games::Pegboard {

void PegboardPipManager::OnEnter() {
    marbleRewardListCopy = marbleRewardList;
    pipUI->OnEnter();
}

void PegboardPipManager::ProcessJob(const PegboardMessage& message) {
    if (auto* answered = dynamic_cast<const PegboardAnsweredQuestionStateMessage*>(&message)) PegboardAnsweredQuestion(*answered);
}

void PegboardPipManager::PegboardAnsweredQuestion(const PegboardAnsweredQuestionStateMessage& message) {
    if (message.playerState == PegboardPlayerStateEnum::AnsweredQuestions) FinishRound();
    else if (message.questionAnswered) CompareAnsweredQuestion(*message.questionAnswered);
}

void PegboardPipManager::FinishRound() {
    float time = pipUI->PipOpacityTweenTime();
    // With 1 second a pip, 2 still queued and 4 in HasBeenTweened, the meter empties after 2
    // seconds and the next question comes after 4.1, both counted from now.
    Animate::Call(*this, time * float(pipUI->PipLightUpQueue().size()), {this, &PegboardPipManager::ResetPipCharge});
    Animate::Call(*this, time * float(pipUI->HasBeenTweened().size()) + 0.1f, {this, [this] {
        pegboardManager->ProcessJob(PegboardManagerStateMessage(PegboardPlayerStateEnum::NextQuestion));
    }});
}

void PegboardPipManager::CompareAnsweredQuestion(const Answer& answer) {
    bool isRetry = previousAnswer && previousAnswer->QuestionId == answer.QuestionId;
    bool followsRight = previousAnswer && previousAnswer->Correct;
    // Repeating a right answer to the same question earns nothing.
    if (answer.Correct && !(isRetry && followsRight)) {
        // The flag is used up only by a right answer that follows a right one: it adds 3 to the
        // score but lights 1.
        bool lightsLess = !followsRight || std::exchange(rewardWithIncorrectPoint, false);
        totalPipScore += followsRight ? correctAnswerIncrease : incorrectAnswerIncrease;
        pipUI->IncreasePipAmount(lightsLess ? incorrectAnswerIncrease : correctAnswerIncrease);
        audioStateMessage.specificAudio = lightsLess ? 1 : 0;
    }
    previousAnswer = answer;
    if (answer.Correct) pegboardManager->ProcessJob(audioStateMessage);
    RewardWithMarble();
}

void PegboardPipManager::RewardWithMarble() {
    // Backwards, so that erasing does not shift the entries still to visit. With {3, 6} and a
    // score of 4, the 3 pays and goes; 6 stays.
    for (auto i = marbleRewardListCopy.size(); i-- > 0;) {
        if (totalPipScore < marbleRewardListCopy[i]) continue;
        marbleRewardListCopy.erase(marbleRewardListCopy.begin() + std::ptrdiff_t(i));
        pegboardManager->ProcessJob(PegboardPlayerMarblesStateMessage(marbleRewardAmount));
    }
}

void PegboardPipManager::ResetPipCharge() {
    totalPipScore = 0;
    marbleRewardListCopy = marbleRewardList;
    pipUI->ResetPipCharge();
    rewardWithIncorrectPoint = true;
}

REGISTER_TYPE(PegboardPipManager)

}

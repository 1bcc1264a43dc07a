#pragma once
#include "games/pegboard/PegboardManager.h"
#include "games/pegboard/pips/PegboardPipUI.h"

namespace Kelvex::Games::Pegboard {

/// Turns right answers into pips, most of them for several in a row, and pips into marbles.
class PegboardPipManager : public Component, public PegboardInterface {
public:
    void OnEnter() override;
    void ProcessJob(const PegboardMessage& message) override;
    void CompareAnsweredQuestion(const Answer& answer);
    void RewardWithMarble();
    void ResetPipCharge();

private:
    void PegboardAnsweredQuestion(const PegboardAnsweredQuestionStateMessage& message);
    void FinishRound();

    Ref<PegboardManager> pegboardManager;
    Ref<PegboardPipUI> pipUI;
    /// Pips for a right answer after a right one, and for one that begins a run.
    int correctAnswerIncrease = 3, incorrectAnswerIncrease = 1;
    int marbleRewardAmount = 1;
    /// With how many pips there is a reward.
    std::vector<int> marbleRewardList;

    /// Those not reached yet in this round.
    std::vector<int> marbleRewardListCopy;
    int totalPipScore = 0;
    std::optional<Answer> previousAnswer;
    /// After the meter was emptied, the first right answer that follows one lights less than it counts.
    bool rewardWithIncorrectPoint = false;
    PegboardInternalAudioStateMessage audioStateMessage{PegboardAudioEnums::PipLightup};
    DESCRIBE(PegboardPipManager, (Component), pegboardManager, pipUI, correctAnswerIncrease, incorrectAnswerIncrease, marbleRewardAmount,
             marbleRewardList)
};

}

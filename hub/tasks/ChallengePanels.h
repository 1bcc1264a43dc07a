/*
 * Declares a panel for each stage of a challenge and the manager that shows one of them at a time.
 * The manager holds them as ChallengePanel references and reaches the right text through the
 * virtual Initialise, so the stages differ in what they fill in and not in how they are shown or
 * hidden.
 */
#pragma once
#include "engine/ui/Slider.h"
#include "hub/tasks/PhaseSkillMessage.h"
#include "hub/tasks/LearningSummaryDispatcher.h"

/// What the hub shows of a challenge: so many answers, right ones or all, for so many coins.
namespace Kelvex::Vovez::LearningSummary::Challenge {

using Activities::ChallengeActivity;

/// One stage of it.
class ChallengePanel : public Component {
public:
    // Empty here, so a stage with nothing to fill in need not override it.
    virtual void Initialise(const ChallengeActivity&) {}
    virtual void Show() { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }

protected:
    // Any metric other than attempts counts as correct answers.
    static bool CountsAttempts(const ChallengeActivity& challenge) {
        return challenge.completion_metric == ChallengeActivity::COMPLETION_METRIC_ATTEMPTS;
    }

private:
    DESCRIBE(ChallengePanel, (Component), Show, Hide)
};

class ChallengePanel_BeforeChallenge : public ChallengePanel {
public:
    void Initialise(const ChallengeActivity& challenge) override;

private:
    Ref<Text> targetLabel, rewardLabel;
    // Both reward formats and the correct-answers target take the target number; the attempts
    // target takes the noun as well.
    LocalisedText correctAnswersTargetFormat, correctAnswersRewardFormat, questionsAttemptedTargetFormat,
        questionsAttemptedRewardFormat;
    DESCRIBE(ChallengePanel_BeforeChallenge, (ChallengePanel), targetLabel, rewardLabel, correctAnswersTargetFormat,
             correctAnswersRewardFormat, questionsAttemptedTargetFormat, questionsAttemptedRewardFormat)
};

/// How far it is, on a bar. When the challenge is over, that is all.
class ChallengePanel_AfterChallenge : public ChallengePanel {
public:
    void Initialise(const ChallengeActivity& challenge) override;

private:
    Ref<Text> barLabel, currentScoreLabel;
    Ref<Slider> progressBar;
    LocalisedText correctAnswersBarFormat, questionsAttemptedBarFormat;
    DESCRIBE(ChallengePanel_AfterChallenge, (ChallengePanel), barLabel, currentScoreLabel, progressBar, correctAnswersBarFormat,
             questionsAttemptedBarFormat)
};

// Inherits the bar and its labels. Its Initialise has to call the base one, or they would stay
// unfilled.
class ChallengePanel_DuringChallenge : public ChallengePanel_AfterChallenge {
public:
    void Initialise(const ChallengeActivity& challenge) override;

private:
    Ref<Text> rewardLabel;
    // The correct-answers format takes target, reward and the noun for coins, in that order; the
    // attempts text is shown as it is, with no numbers filled in.
    LocalisedText correctAnswersRewardFormat, questionsAttemptedRewardFormat;
    DESCRIBE(ChallengePanel_DuringChallenge, (ChallengePanel_AfterChallenge), rewardLabel, correctAnswersRewardFormat,
             questionsAttemptedRewardFormat)
};

class ChallengePanelManager : public Component {
public:
    void Show(const ChallengeActivity& challenge, const ActivityProgressionStatus& status);

private:
    Ref<Text> title, dueDate;
    Ref<PhaseSkillMessage> phaseSkillMessage;
    Ref<ChallengePanel> beforeChallengePanel, duringChallengePanel, afterChallengePanel;
    DESCRIBE(ChallengePanelManager, (Component), title, dueDate, phaseSkillMessage, beforeChallengePanel, duringChallengePanel,
             afterChallengePanel)
};

}

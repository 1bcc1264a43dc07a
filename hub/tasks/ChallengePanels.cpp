/*
 * Fills the panels for a challenge and picks the one that fits its stage.
 * ChallengePanelManager::Show sets the common header, hides all three panels, then initialises and
 * shows one; each Initialise chooses its wording by whether attempts or correct answers count. The
 * panel for a running challenge builds on the one for a finished challenge, so both share the bar.
 */
#include "hub/tasks/ChallengePanels.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"
#include "hub/tasks/TestPanels.h"

namespace Kelvex::Vovez::LearningSummary::Challenge {

using Localization::KelvexLocalizationHelpers;
namespace SafeString = ::Utils::SafeString;

void ChallengePanel_BeforeChallenge::Initialise(const ChallengeActivity& challenge) {
    bool attempts = CountsAttempts(challenge);
    int target = challenge.target;
    // The noun follows the number, and only the attempts text takes it, in capitals.
    auto noun = KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("questions", target);
    targetLabel->SetText(attempts ? SafeString::Format(questionsAttemptedTargetFormat, target, Culture::Current().Upper(noun))
                                  : SafeString::Format(correctAnswersTargetFormat, target));
    rewardLabel->SetText(SafeString::Format(attempts ? questionsAttemptedRewardFormat : correctAnswersRewardFormat, target));
}

void ChallengePanel_AfterChallenge::Initialise(const ChallengeActivity& challenge) {
    barLabel->SetText((CountsAttempts(challenge) ? questionsAttemptedBarFormat : correctAnswersBarFormat).Text());
    currentScoreLabel->SetText(std::to_string(challenge.Count()));
    // 5 of 20 gives 0.25. Without a positive target the bar stays at 0, which also avoids dividing
    // by zero.
    progressBar->SetSilently(challenge.target > 0 ? float(challenge.Count()) / float(challenge.target) : 0);
}

void ChallengePanel_DuringChallenge::Initialise(const ChallengeActivity& challenge) {
    // The base fills label, score and bar; only the reward text is added here.
    ChallengePanel_AfterChallenge::Initialise(challenge);
    rewardLabel->SetText(CountsAttempts(challenge)
                             ? questionsAttemptedRewardFormat.Text()
                             : SafeString::Format(correctAnswersRewardFormat, challenge.target, challenge.reward,
                                                  KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("coins", challenge.reward)));
}

void ChallengePanelManager::Show(const ChallengeActivity& challenge, const ActivityProgressionStatus& status) {
    title->SetText(challenge.Title());
    ActivityPanelHelpers::ShowDeadline(*dueDate, challenge, ScriptLocalization::Common::Due() + ":");
    phaseSkillMessage->SetInfo(status.Phase(), status.SkillDescription(), challenge.subject);
    for (auto& panel : {beforeChallengePanel, duringChallengePanel, afterChallengePanel}) panel->Hide();
    // The end is tested first: a challenge that ended with no answers gets the after panel and an
    // empty bar, not the invitation to begin.
    auto& shown = challenge.IsEnded() || challenge.Complete() ? afterChallengePanel
                  : challenge.Count() <= 0                    ? beforeChallengePanel
                                                              : duringChallengePanel;
    shown->Initialise(challenge);
    shown->Show();
}

REGISTER_TYPE(ChallengePanel)
REGISTER_TYPE(ChallengePanel_BeforeChallenge)
REGISTER_TYPE(ChallengePanel_AfterChallenge)
REGISTER_TYPE(ChallengePanel_DuringChallenge)
REGISTER_TYPE(ChallengePanelManager)

}

/*
 * Fills the pop-ups about tasks and gifts of coins. Each Show switches its own object on and sets
 * the texts, and leaves closing to the caller. The one for a reached target also keeps two
 * callbacks for its buttons, and chooses headers and buttons by what the challenge counts.
 */
#include "hub/messages/ActivityMessages.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/log/Log.h"

namespace Kelvex::Vovez::Messages {

namespace SafeString = ::Utils::SafeString;
using ::Activities::ChallengeActivity;

void ActivityEndedMessageDisplay::Show(const ::Activities::Activity& activity) {
    Object().SetActive(true);
    _title->SetText(activity.Title());
    _result->SetText(activity.ResultText());
}

void ActivityTargetReachedMessageDisplay::Show(const ChallengeActivity& challenge, Callback<> keepGoing, Callback<> nextTask) {
    Object().SetActive(true);
    // Kept until KeepGoing or NextActivity is called; the next Show replaces both.
    _continueCurrentActivity = std::move(keepGoing);
    _goToNextActivity = std::move(nextTask);
    _title->SetText(challenge.Title());
    // Only a reward of exactly 1 takes the singular, so 0 reads as "coins".
    auto coins = challenge.reward == 1 ? ScriptLocalization::Common::Coin() : ScriptLocalization::Common::Coins();
    _result->SetText(SafeString::Format(ScriptLocalization::Vovez::ActivityTargetReached_RewardFormat(), challenge.reward,
                                        GamesFramework::Utils::StringExtension::ToPascalCase(coins)));

    auto& metric = challenge.completion_metric;
    bool countsAttempts = metric == ChallengeActivity::COMPLETION_METRIC_ATTEMPTS;
    // An unknown metric is logged and then treated like correct answers.
    if (!countsAttempts && metric != ChallengeActivity::COMPLETION_METRIC_CORRECT)
        Log::Warning("[Challenge] Unknown completion metric: " + metric);
    _rewardHeaderText->SetText((countsAttempts ? _questionsAttemptedRewardHeader : _correctAnswersRewardHeader).Text());
    // Counted attempts leave just the okay button; otherwise the learner chooses between going on
    // and the next task.
    _keepGoingButton->SetActive(!countsAttempts);
    _nextTaskButton->SetActive(!countsAttempts);
    _okayButton->SetActive(countsAttempts);
    // Exactly one of the two parents is on; a reward of 0 or less shows the one without coins.
    _noCoinsEarnedParent->SetActive(challenge.reward <= 0);
    _coinsEarnedParent->SetActive(challenge.reward > 0);
}

void TeacherParentRewardMessageDisplay::Show(const ::Synchronisation::TeacherParentReward& reward) {
    Object().SetActive(true);
    // With the default pattern "{0}" the message stands alone.
    _messageText->SetText(SafeString::Format(_messagePattern, reward.message));
    _messageTitle->SetText(reward.message_title);
    _rewardText->SetText(SafeString::Format(_rewardPatternFormat, reward.coins,
                                            Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("coins", reward.coins)));
    _rewardTitle->SetText(reward.reward_title);
}

REGISTER_TYPE(ActivityEndedMessageDisplay)
REGISTER_TYPE(ActivityTargetReachedMessageDisplay)
REGISTER_TYPE(TeacherParentRewardMessageDisplay)

}

/*
 * Asks the learning server what there is to tell and keeps each answer until MessagesAggregator
 * reads it. Every Start calls Begin and clears the old result before it sends its request, and the
 * answer comes back later through Receive or Fail. Receive ends the wait with Finish and sets the
 * flags that decide whether a message is made. The reminder alone may need a second request, so it
 * is done only after Decide. Rewards, reminders and news of the current task also depend on
 * VovezController::PopupsAllowed, except for gifts from teachers and parents.
 */
#include "hub/messages/Dispatchers.h"

#include "core/collections/EnumUtil.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "hub/messages/WeekIndex.h"
#include "hub/shell/VovezController.h"
#include "online/api/WebAPI.h"
#include "online/user/SessionListeners.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::Messages {

using ::Activities::Activity;
using ::Activities::AssessmentActivity;
using ::Common::User;
using ::Synchronisation::Notifications;
using ::Synchronisation::Reward;
using ::Synchronisation::WebAPI;

void SanctionNotificationDispatcher::Start() {
    Begin();
    // Fail leaves this flag alone, so it must be false before the request goes out.
    Show = false;
    WebAPI::GetNotificationJsonObject(Notifications::GUESSING_SANCTIONS, {this, &SanctionNotificationDispatcher::Receive},
                                      {this, &SanctionNotificationDispatcher::Fail});
}

void SanctionNotificationDispatcher::Receive(const Engine::Json& notice) {
    Finish();
    // A notice without a code yields null, which is no string and so means nothing to show.
    auto code = notice.value("code", Engine::Json());
    if (!code.is_string() || code == "") return;
    namespace EnumUtil = GamesFramework::Utils::EnumUtil;
    // The code is matched by the name of the enum value; one that matches none is logged and Show
    // stays false.
    for (auto known : EnumUtil::GetValues<Sanction::SanctionNotificationCode>())
        if (EnumUtil::NameOf(known) == code) Show = true, Code = known;
    if (!Show) Engine::Log::Warning("Unable to parse code " + code.get<std::string>());
}

void SanctionNotificationDispatcher::MarkNotificationAsSeenByCurrentUser() {
    // Both callbacks are empty: nobody waits to hear whether the mark arrived.
    WebAPI::MarkNotificationAsSeen(Notifications::GUESSING_SANCTIONS, {}, {});
}

void OnboardingDispatcher::Start() {
    Begin();
    Show = false;
    WebAPI::GetNotification(Notifications::DIAGNOSTIC_ONBOARDING, {this, &OnboardingDispatcher::Receive},
                            {this, &OnboardingDispatcher::Fail});
}

void OnboardingDispatcher::Receive(bool seen) {
    Finish();
    // The server tells whether it was seen, which is the opposite of what is wanted here.
    Show = !seen;
}

void OnboardingDispatcher::MarkOnboardingAsSeenByCurrentUser() {
    WebAPI::MarkNotificationAsSeen(Notifications::DIAGNOSTIC_ONBOARDING, {}, {});
}

void LearnerRewardEarnedDispatcher::Start() {
    Begin();
    ShowReward = false;
    WebAPI::GetLearnerRewardEarned({this, &LearnerRewardEarnedDispatcher::Receive}, {this, &LearnerRewardEarnedDispatcher::Fail});
}

void LearnerRewardEarnedDispatcher::Receive(const ::Synchronisation::RewardResponse& answer) {
    Finish();
    // Kept even where pop-ups are not allowed; ShowReward alone decides whether it is told.
    RewardResponse = answer;
    ShowReward = VovezController::PopupsAllowed();
}

void PetRewardDispatcher::Start() {
    Begin();
    ShowReward = false;
    WebAPI::GetUnclaimedPetRewards({this, &PetRewardDispatcher::Receive}, {this, &PetRewardDispatcher::Fail});
}

void PetRewardDispatcher::Receive(const ::Networking::Responses::UnclaimedPetRewardsResponse& answer) {
    Finish();
    auto* latest = answer.LatestReward();
    // Without an unclaimed reward the old value stays, and ShowReward is false.
    if (latest) LatestReward = *latest;
    ShowReward = latest && VovezController::PopupsAllowed();
}

void ActivityStatusDispatcher::Start() {
    Begin();
    ShowActivityEnded = ShowActivityComplete = false;
    auto current = Activity::Current();
    // These tell how they went on pages of their own.
    bool tellsItself = dynamic_cast<AssessmentActivity*>(current.get()) || dynamic_cast<::Activities::MtcAssessmentActivity*>(current.get()) ||
                       dynamic_cast<::Activities::ContestActivity*>(current.get()) ||
                       dynamic_cast<::Activities::CompetitionActivity*>(current.get());
    // Done at once without a request: Failed stays false and both flags are off.
    if (!current || tellsItself) return Finish();
    WebAPI::GetActivity(current->id, {this, &ActivityStatusDispatcher::Receive}, {this, &ActivityStatusDispatcher::Fail});
}

void ActivityStatusDispatcher::Receive(std::shared_ptr<::Activities::Activity> activity) {
    Finish();
    Activity = std::move(activity);
    // Null for any other kind of activity, which also keeps ShowActivityComplete false.
    ChallengeActivity = std::dynamic_pointer_cast<::Activities::ChallengeActivity>(Activity);
    bool mayTell = VovezController::PopupsAllowed();
    // Both flags can be true together; MessagesAggregator then tells only that the activity has
    // ended.
    ShowActivityEnded = mayTell && Activity->IsEnded();
    ShowActivityComplete = mayTell && ChallengeActivity && ChallengeActivity->Complete();
}

void TeacherParentRewardDispatcher::Start() {
    Begin();
    TeacherParentRewards.clear();
    WebAPI::GetTeacherParentRewards({this, &TeacherParentRewardDispatcher::Receive}, {this, &TeacherParentRewardDispatcher::Fail});
}

void TeacherParentRewardDispatcher::Receive(const ::Synchronisation::TeacherParentRewardResponse& answer) {
    Finish();
    // PopupsAllowed is not asked here, and each reward in the list becomes a message of its own.
    TeacherParentRewards = answer.rewards;
}

// The reminder

namespace {

/// Forgets the reward as soon as another learner has come.
struct RememberedReward {
    std::optional<Reward> reward;
    RememberedReward() { ::Common::OnSessionCleared().Add({this, &RememberedReward::Forget}); }
    void Forget() { reward.reset(); }
};
// Kept outside the dispatcher, which goes away with its aggregator, so that the reward can be
// shown again later.
Engine::ProcessWide<RememberedReward> remembered;

}

// Hands out the stored value itself, so callers can also replace it, as MessagesController does
// when trying out.
std::optional<Reward>& LearnerRewardReminderDispatcher::CachedLatestReward() { return remembered->reward; }

void LearnerRewardReminderDispatcher::Start() {
    Begin();
    ShowReward = false;
    WebAPI::GetLearnerRewardReminder({this, &LearnerRewardReminderDispatcher::Receive},
                                     {this, &LearnerRewardReminderDispatcher::Fail});
}

void LearnerRewardReminderDispatcher::Receive(const Reward& reward) {
    LatestReward = reward;
    // Cached before any check, so a reward that brings no reminder now can still be looked at
    // later.
    CachedLatestReward() = reward;
    auto user = User::Current();
    // Week 0 together with an empty item code means that there is no reward; either one alone is
    // enough for a record.
    bool isRecord = reward.week_number != 0 || !reward.item_code.empty();
    bool mayTell = isRecord && !reward.rewarded && VovezController::PopupsAllowed() && user->UserType != ::Common::UserType::Guest;
    // Finish is called only on this way out. Otherwise Done stays false until Decide or Fail, so
    // that the aggregator waits for the second answer too.
    if (!mayTell) return Finish();
    WebAPI::GetAvailableActivities(user->Id, {this, &LearnerRewardReminderDispatcher::Decide},
                                   {this, &LearnerRewardReminderDispatcher::Fail});
}

/// Who is to find out first what they can do already needs no reminder of rewards.
void LearnerRewardReminderDispatcher::Decide(const std::vector<std::shared_ptr<Activity>>& available) {
    Finish();
    auto current = Activity::Current();
    // The current activity counts only if it is still in the list, compared by id; otherwise the
    // first accessible one is taken.
    auto found = std::find_if(available.begin(), available.end(), [&](auto& a) { return current && a->id == current->id; });
    auto picked = found != available.end() ? *found : Activity::FirstAccessibleActivity(available);
    auto* test = dynamic_cast<AssessmentActivity*>(picked.get());
    bool isDiagnostic = test && (test->subtype == AssessmentActivity::SUBTYPE_DIAGNOSTIC_PRETEST ||
                                 test->subtype == AssessmentActivity::SUBTYPE_DIAGNOSTIC_MAIN);
    ShowReward = picked && !isDiagnostic;
    Engine::Log::Info(std::string("Show reward: ") + (ShowReward ? "True" : "False"));
    auto user = User::Current();
    // MessagesController remembers the week when the reminder is closed. With week 12 remembered,
    // a reward of week 12 stays silent and one of week 13 is told.
    if (ShowReward) ShowReward = user && WeekIndex::LastWeekOf(user->DisplayName) != LatestReward.week_number;
}

}

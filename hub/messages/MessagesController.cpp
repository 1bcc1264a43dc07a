/*
 * Shows the waiting messages one at a time and then sends the hub on with VovezController::Next.
 * OnFrame polls the aggregator until all answers are in or patience runs out, copies the list into
 * a queue and lets the aggregator go. From there ShowNextMessage does the work: it closes the
 * current message, takes the next from the queue and picks the Show that fits its kind. Showing a
 * reminder again and the methods for trying out bypass the queue and speak to the displays
 * directly.
 */
#include "hub/messages/MessagesController.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "hub/messages/OnboardingMessageDisplay.h"
#include "hub/messages/WeekIndex.h"
#include "hub/messages/rewards/LearnerItemsCollectionLoader.h"
#include "hub/profile/LearnerProgressBar.h"
#include "hub/shell/VovezController.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::Messages {

using ::Synchronisation::Reward;
using ::Synchronisation::WebAPI;

namespace {
/// Shown in this run of the app: a mark that did not reach the server shows nothing twice.
ProcessWide<std::optional<int>> latestPetRewardId;
}

void MessagesController::OnCreated() {
    // Whatever the scene has not set is looked up, among inactive objects too.
    if (!_vovezController) _vovezController = World::Now().Find<VovezController>(Also::Inactive);
    if (!_learnerRewardAnimation) _learnerRewardAnimation = World::Now().Find<VovezRewardAnimation>(Also::Inactive);
    _messagesAggregator = std::make_unique<MessagesAggregator>();
    _messagesAggregator->Start();
}

void MessagesController::OnFrame() {
    // Empty once the list has been taken, so the rest runs to its end a single time.
    if (!_messagesAggregator) return;
    // Giving up marks each open question as failed, so Done is true in this same frame and the
    // answers that did come are shown.
    if ((_waited += Time::RealStep()) > PATIENCE) _messagesAggregator->GiveUp();
    if (!_messagesAggregator->Done()) return;
    auto& messages = _messagesAggregator->Messages();
    // Copied first, because the list belongs to the aggregator that the next line destroys.
    _messages.assign(messages.begin(), messages.end());
    _messagesAggregator.reset();
    _loadingSpinner->SetActive(false);
    ShowNextMessage();
}

void MessagesController::OnDisabled() {
    _learnerRewardEarnedDisplay->Object().SetActive(false);
    _learnerRewardReminderDisplay->Object().SetActive(false);
}

bool MessagesController::IsJustShown() const {
    constexpr double doubleTap = 0.4;
    // A message shown at second 10.0 turns away calls until 10.4, so the second half of a double
    // tap does not close it unread. With nothing on the screen no call is turned away.
    return _currentMessage && Time::RealSeconds() < _shownAt + doubleTap;
}

void MessagesController::ShowNextMessage() {
    if (IsJustShown()) return;
    // Emptied even when nothing follows, so a later call closes nothing twice and only calls Next
    // again.
    if (auto closed = std::exchange(_currentMessage, {}))
        std::visit([this](auto& message) { Close(message); }, *closed);
    if (_messages.empty()) return _vovezController->Next();
    auto next = std::move(_messages.front());
    _messages.pop_front();
    // Set before Show, which may itself call ShowNextMessage and replace it. The visit below
    // therefore works on the local copy, which stays valid meanwhile.
    _currentMessage = next;
    _shownAt = Time::RealSeconds();
    std::visit([this](auto& message) { Show(message); }, next);
}

// Showing

void MessagesController::Show(const SanctionNotificationMessage& message) {
    // It goes away by itself.
    _shownAt = 0;
    // The callback leads back to ShowNextMessage; thanks to the zero above it is not turned away
    // even within the first 0.4 seconds.
    Copy(sanctionNotificationDisplay).Initialise(message.Code, {this, &MessagesController::ShowNextMessage});
}

void MessagesController::Show(const OnboardingMessage&) { onboardingMessageDisplay->Object().SetActive(true); }

void MessagesController::Show(const LearnerRewardEarnedMessage& message) {
    _learnerRewardEarnedDisplay->Object().SetActive(true);
    _learnerRewardEarnedDisplay->ShowForReward(message.RewardResponse);
}

void MessagesController::Show(const PetRewardMessage& message) {
    // The exchange stores the new id and returns the old one. The first reward differs from the
    // empty value and is shown; the same id coming again, say 7 after 7, is skipped.
    bool isNew = std::exchange(*latestPetRewardId, message.PetReward.id) != message.PetReward.id;
    if (isNew) return _petRewardMessageDisplay->Show(message);
    // ShowNextMessage has only just set the time, so without this IsJustShown would turn the call
    // below away and the queue would stand still.
    _shownAt = 0;
    ShowNextMessage();
}

void MessagesController::Show(const ActivityEndedMessage& message) { _activityEndedMessageDisplay->Show(*message.Activity); }

void MessagesController::Show(const ActivityCompleteMessage& message) {
    // Going on with the challenge only closes the message, while the other callback first clears
    // the current activity.
    _activityTargetReachedMessageDisplay->Show(*message.Activity, {this, &MessagesController::ShowNextMessage},
                                               {this, &MessagesController::GoToNextActivity});
}

void MessagesController::Show(const TeacherParentRewardMessage& message) {
    _teacherParentRewardMessageDisplay->Show(message.TeacherParentReward);
}

void MessagesController::Show(const LearnerRewardReminderMessage& message) {
    _learnerRewardReminderDisplay->Show(message.LearnerReward, false);
}

/// The learning summary chooses another one.
void MessagesController::GoToNextActivity() {
    // Asked here as well, since ShowNextMessage would turn a double tap away only after the
    // current activity had been cleared.
    if (IsJustShown()) return;
    ::Activities::Activity::SetCurrent(nullptr);
    ShowNextMessage();
}

// Closing

void MessagesController::Close(const OnboardingMessage&) {
    // Marked on closing and not on showing, so an app that is quit in between leaves it unseen.
    OnboardingDispatcher::MarkOnboardingAsSeenByCurrentUser();
    onboardingMessageDisplay->Object().SetActive(false);
}

void MessagesController::Close(const LearnerRewardEarnedMessage& message) {
    _learnerRewardAnimation->Stop();
    _learnerRewardEarnedDisplay->Object().SetActive(false);
    WebAPI::MarkLearnerRewardEarnedAsSeen(message.RewardResponse.reward_id, {});
}

void MessagesController::Close(const PetRewardMessage&) { _petRewardMessageDisplay->Object().SetActive(false); }
void MessagesController::Close(const ActivityEndedMessage&) { _activityEndedMessageDisplay->Object().SetActive(false); }

void MessagesController::Close(const ActivityCompleteMessage&) {
    _activityTargetReachedMessageDisplay->Object().SetActive(false);
}

void MessagesController::Close(const TeacherParentRewardMessage& message) {
    _teacherParentRewardMessageDisplay->Object().SetActive(false);
    WebAPI::MarkTeacherParentRewardAsSeen(message.TeacherParentReward.id);
}

void MessagesController::Close(const LearnerRewardReminderMessage& message) {
    // This is the week that LearnerRewardReminderDispatcher compares with, and what keeps the
    // reminder to once a week for each display name.
    if (auto user = ::Common::User::Current()) WeekIndex::Remember(user->DisplayName, message.LearnerReward.week_number);
    _learnerRewardReminderDisplay->Object().SetActive(false);
}

// Marks the reward while it stays on the screen; closing it later sends the mark once more.
void MessagesController::MarkLearnerRewardEarnedAsSeen() {
    if (!_currentMessage) return;
    if (auto* earned = std::get_if<LearnerRewardEarnedMessage>(&*_currentMessage))
        WebAPI::MarkLearnerRewardEarnedAsSeen(earned->RewardResponse.reward_id, {});
    else Log::Error("[MessagesController] What is on the screen is no earned reward");
}

void MessagesController::ShowLearnerRewardReminderAgain() {
    Object().SetActive(true);
    // Taken from the cache, since the dispatcher is long gone. It may hold no reward, for instance
    // after another learner has come.
    _learnerRewardReminderDisplay->Show(LearnerRewardReminderDispatcher::CachedLatestReward(), true);
}

void MessagesController::ReturnToLearningSummary() { _vovezController->SetState(VovezControllerState::LearningSummary); }

// Trying out

Reward MessagesController::GetTestReward(const std::string& code) const {
    Reward reward;
    // An empty code gives a reward with its default values.
    if (code.empty()) return reward;
    auto clothes = Avatar3D::AvatarAssetBundleLoader::Instance()->Collection;
    auto things = LearnerItemsCollectionLoader::Collection();
    // Either collection may be null, which counts as not holding the code.
    bool isClothing = clothes && clothes->GetItem(code), isThing = things && things->GetItem(code);
    // A code found in neither gets its type by chance; one found in both counts as clothing.
    if (!isClothing && !isThing) isClothing = Random::Int(0, 2) == 0;
    reward.item_code = code;
    reward.item_type = isClothing ? ::Synchronisation::ItemType::AvatarItem : ::Synchronisation::ItemType::WorldItem;
    return reward;
}

void MessagesController::ShowTestReminder(bool again) {
    Object().SetActive(true);
    _learnerRewardReminderDisplay->Show(GetTestReward(customRewardItem), again);
    _vovezController->SetState(VovezControllerState::Messages);
}

void MessagesController::TestLearnerRewardEarnedDisplay() {
    Object().SetActive(true);
    _vovezController->SetState(VovezControllerState::Messages);
    _learnerRewardEarnedDisplay->Object().SetActive(true);
    _learnerRewardEarnedDisplay->ShowForReward(::Synchronisation::RewardResponse{0, 100, GetTestReward(customRewardItem)});
}

void MessagesController::TestLearnerRewardEarnedAlreadyDisplay() {
    auto button = World::Now().Find<LearningSummary::LearningProgressBarButton>(Also::Inactive);
    if (!button) return;
    // Replaces the cached reward for the whole process, until the next answer from the server or
    // the end of the session.
    LearnerRewardReminderDispatcher::CachedLatestReward() = GetTestReward(customRewardItem);
    button->ButtonHandler();
}

REGISTER_TYPE(MessagesController)

}

/*
 * Drives the home screen: it asks for the available activities, makes one of them current, shows
 * it, and sets up the start button for it. A failed request goes from RequestFailed through
 * TryAgain to the RetryLater routine, which asks again or ends in an error screen with a retry
 * button. Ways out to another scene take Leave first, which answers true only once, so a second
 * touch cannot start a second loader.
 */
#include "hub/shell/LearningSummaryController.h"

#include "core/errors/ErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "framework/sanction/SanctionNotice.h"
#include "framework/session/GameSession.h"
#include "hub/shell/OpenResponseChecker.h"
#include "online/metrics/Metrics.h"
#include "online/user/User.h"
#include "online/web/WebViewController.h"

namespace Kelvex::Vovez {

using ::Common::User;
using Activities::AssessmentActivity;
using Activities::MtcAssessmentActivity;
using GamesFramework::Manager::GameSession;
using ::Utils::SafeString::Format;

void LearningSummaryController::OnCreated() {
    if (!User::Current()) return Log::Error("[TaskList] Failed to get activities: (-1) User.Current was null");
    RequestActivities();
    ShowFamily();
}

/// A parent comes back from the web site. Children's passwords stand there.
void LearningSummaryController::ShowFamily() {
    // The wish is cleared as it is read, whoever the user is, so it cannot show the screen at a
    // later visit. OnCreated has made sure that there is a user.
    bool isWanted = std::exchange(GamesFramework::App::WebViewController::OpenFamilyManagementScreen(), false);
    if (!isWanted || !::Common::IsAdult(User::Current()->UserType)) return;
    familyManagementScreen->SetActive(true);
    familyManagementScreen->Parent()->MoveToLast();
}

void LearningSummaryController::OnStarted() { SetStartText(ScriptLocalization::Common::Start()); }

void LearningSummaryController::RequestActivities() {
    auto user = User::Current();
    if (user)
        ::Synchronisation::WebAPI::GetAvailableActivities(user->Id, {this, &LearningSummaryController::ChooseFrom},
                                                          {this, &LearningSummaryController::RequestFailed});
}

void LearningSummaryController::ChooseFrom(const std::vector<Activity>& activities) {
    auto current = Activities::Activity::Current();
    // The current task stays chosen while its id is still in the list, but the newly received
    // object takes the place of the old one. Otherwise the first accessible activity is chosen.
    auto same = std::find_if(activities.begin(), activities.end(), [&](auto& one) { return one && current && one->id == current->id; });
    SelectActivity(same != activities.end() ? *same : Activities::Activity::FirstAccessibleActivity(activities));
    // Comes after the selection, so listeners find the new task in place; it is raised only when a
    // request had failed before.
    if (std::exchange(_wasSilent, false)) onSchoolBack();
}

void LearningSummaryController::RequestFailed(int code, const std::string& message) {
    Log::Error(Format("[VovezController] Failed to check current activity availability: ({0}) {1}", code, message));
    _wasSilent = true;
    TryAgain();
}

void LearningSummaryController::TryAgain() {
    _isRetryDue = true;
    // While the screen is hidden only the flag is set, and OnEnabled starts the wait when the
    // screen returns.
    if (IsLive()) OnEnabled();
}

void LearningSummaryController::OnEnabled() {
    if (_isRetryDue) StartRoutine(*this, RetryLater());
}

Routine LearningSummaryController::RetryLater() {
    // With a limit of 4, the first request is followed by up to four more, each after a second.
    // When the fifth fails too, the error screen comes up, and its button starts the count from 0.
    if (retryAttemptsMade < MaxRetryAttempts) {
        co_await Seconds(RetryDelay);
        ++retryAttemptsMade;
        // Lowered only after the wait, so a screen that is hidden meanwhile still knows that a
        // request is due. It must be down before the request, whose failure raises it again.
        _isRetryDue = false;
        RequestActivities();
        co_return;
    }
    _isRetryDue = false;
    ::Common::Components::ErrorScreen::DisplayErrorScreen(
        Format("Could not load activities after {0} attempts", retryAttemptsMade), ScriptLocalization::Buttons::Retry(),
        {this, [this] {
             retryAttemptsMade = 0;
             TryAgain();
         }});
}

void LearningSummaryController::SelectActivity(Activity activity) {
    // Must come first, because SetUpStartButton looks at the current activity to enable the
    // button.
    Activities::Activity::SetCurrent(activity);
    _learningSummaryPanel->DisplayActivity(activity);
    SetUpStartButton(activity);
}

void LearningSummaryController::SetUpStartButton(const Activity& activity) {
    if (User::Current() && Activities::Activity::Current()) _startButton->EnableButton(true);
    if (auto sign = _startButton->Object().FindBelow<Sanction::SanctionStateDisplay>(Also::Inactive)) {
        bool hasGuessed = activity && (activity->sanction_state == "warning" || activity->sanction_state == "sanction");
        hasGuessed ? sign->Refresh() : sign->Hide();
    }
    auto assessment = std::dynamic_pointer_cast<AssessmentActivity>(activity);
    // With 0 questions left the button says done; tasks that are not an assessment say start.
    bool isDone = assessment && assessment->QuestionsRemaining() <= 0;
    SetStartText(isDone ? ScriptLocalization::Common::Done() : ScriptLocalization::Common::Start());
}

void LearningSummaryController::SetStartText(const std::string& text) {
    if (!_startButtonText) _startButtonText = _startButton->Object().FindBelow<Text>(Also::Inactive);
    if (_startButtonText) _startButtonText->SetText(Culture::Current().Upper(text));
}

void LearningSummaryController::StartActivity() {
    ::Common::Metrics::Context().accuracy = -1;
    auto activity = Activities::Activity::Current();
    auto assessment = std::dynamic_pointer_cast<AssessmentActivity>(activity);
    auto tables = std::dynamic_pointer_cast<MtcAssessmentActivity>(activity);
    // If neither cast fits, the last condition holds, so activity is not null where its subject is
    // read below.
    if (assessment || tables || (activity && activity->IsSanction())) {
        if (!Leave()) return;
        if (assessment) Copy(_assessmentLoaderTemplate).Load(assessment);
        else if (tables) Copy(_mtcAssessmentLoaderTemplate).Load(tables);
        else GameSession::LoadGame(_sanctionGame, activity->subject, GameSession::SCOPE_SINGLEPLAYER);
        return;
    }
    // LoadAvatar calls Leave itself, so it must not be called here.
    NeedsAvatar() ? LoadAvatar() : _vovezController->Next();
}

void LearningSummaryController::OpenGames() {
    auto activity = Activities::Activity::Current();
    if (!activity || !activity->IsSanction()) return _vovezController->Next();
    if (Leave()) GameSession::LoadGame(_sanctionGame, activity->subject, GameSession::SCOPE_SINGLEPLAYER);
}

// Anything still unknown counts as no, so nobody is sent to the editor before the answers are in.
// Version 0 needs an avatar, version 1 does not.
bool LearningSummaryController::NeedsAvatar() const {
    auto checker = OpenResponseChecker::Instance();
    if (!checker || !checker->OpenResponse || !checker->OpenResponse->open || !avatarLoader) return false;
    return avatarLoader->ModelAndVersion && avatarLoader->ModelAndVersion->version <= 0;
}

void LearningSummaryController::Open(Core::RewardArea area) {
    // Inactive ones are searched too, as the home screen may be hidden when the call comes.
    auto hub = World::Now().Find<LearningSummaryController>(Also::Inactive);
    if (!hub) return;
    switch (area) {
        case Core::RewardArea::Garden: return hub->LoadGarden();
        case Core::RewardArea::House: return hub->LoadHouse();
        case Core::RewardArea::Avatar: return hub->LoadAvatar();
    }
}

void LearningSummaryController::OpenProfile() {
    // Open only moves the drawer's slider, so the object has to be switched on beforehand.
    _profileController->Object().SetActive(true);
    _profileController->Open();
}

void LearningSummaryController::OpenTaskList() {
    _taskListController->Object().SetActive(true);
    _taskListController->Open();
}

REGISTER_TYPE(LearningSummaryController)

}

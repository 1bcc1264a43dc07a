/*
 * Loads the progress log page by page and shows it. A page comes from the server or from the demo,
 * the skill texts not yet known are fetched, entries without a text are dropped, and the rest goes
 * to the list. The first page passes through a routine that waits for the icons; later ones are
 * added directly. A page begun with BeginPage is finished with AddPage or given up with DropPage.
 */
#include "rewards/treasure/progress/AchievementsProgressController.h"

#include <set>

#include "core/tasks/PersistentTaskRunner.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "rewards/treasure/AchievementsDispatcher.h"

namespace Kelvex::Core::Achievements {

using ::Synchronisation::WebAPI;

namespace {

bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == text.npos; }

}

void AchievementsProgressController::GetProgressLogEntries() {
    auto& list = *progressArea.progressLogListAdapter;
    if (!list.BeginPage()) return;
    // Only the first page hides the area behind the waiting sign; while a later one loads, the
    // rows stay in view.
    if (list.IsFirstPage()) progressArea.ShowWaiting();
    else progressArea.ShowContent();
    // Demo pages skip the lookup of skill texts, so none of their entries is hidden.
    if (useDemoProgressLogData) return ShowPage(DemoProgressLogPage(demoProgressLogScenario, list.NextPage()));
    WebAPI::GetProgressLog({this, &AchievementsProgressController::OnProgressLogReceived}, {this, &AchievementsProgressController::Fail},
                           list.NextPage());
}

void AchievementsProgressController::Fail(int code, const std::string& message) {
    progressArea.ShowFailure();
    progressArea.progressLogListAdapter->DropPage();
    AchievementsDispatcher::OnError(code, message);
}

void AchievementsProgressController::OnProgressLogReceived(const Page& page) {
    // Ordered like the cache, so a skill that comes twice, even in different case, is asked for
    // once.
    std::set<std::string, IgnoringCase> unknown;
    for (auto& entry : page)
        if (!IsBlank(entry.skill_ref) && !_skillDescriptionsByRef.contains(entry.skill_ref)) unknown.insert(entry.skill_ref);
    if (unknown.empty()) return ApplyDescriptions(page);
    // The page is captured by value, because the reference passed in need not last until the texts
    // arrive.
    WebAPI::GetSkillsDescriptions({unknown.begin(), unknown.end()},
                                  {this, [this, page](const std::map<std::string, std::string>& texts) {
                                       for (auto& [skill, text] : texts) _skillDescriptionsByRef[skill] = text;
                                       ApplyDescriptions(page);
                                   }},
                                  {this, &AchievementsProgressController::Fail});
}

void AchievementsProgressController::ApplyDescriptions(Page page) {
    auto hidden = std::erase_if(page, [this](auto& entry) {
        auto id = std::to_string(entry.id);
        if (IsBlank(entry.skill_ref)) {
            Log::Error("[AchievementsProgressController] Missing skill_ref for progress entry id=" + id + ". Entry will be hidden.");
            return true;
        }
        // For a skill the service sent no text for, this puts an empty one into the cache. Later
        // pages then find the key and do not ask again, and its entries stay hidden.
        entry.description = _skillDescriptionsByRef[entry.skill_ref];
        if (!IsBlank(entry.description)) return false;
        Log::Error("[AchievementsProgressController] Missing skill description for skill_ref '" + entry.skill_ref + "' (entry id=" + id +
                   "). Entry will be hidden.");
        return true;
    });
    ShowPage(page, int(hidden));
}

void AchievementsProgressController::ShowPage(const Page& page, int hidden) {
    if (!progressArea.progressLogListAdapter->IsFirstPage()) return AddPage(page, hidden);
    // An earlier first page may still be waiting for its icons; it must not be added after this
    // one.
    _loading.Stop();
    _loading = Tasks::PersistentTaskRunner::RunTask(LoadProgress(page, hidden));
}

void AchievementsProgressController::AddPage(const Page& page, int hidden) {
    int fullPage = GamesFramework::App::GlobalConfiguration::Now().PerPageLimits.progress_events;
    // The list hears of a smaller full page when entries were hidden. With a limit of 10 and 2
    // hidden, the 8 that are left still count as full.
    progressArea.progressLogListAdapter->AddPage(page, fullPage - hidden);
    Object().Find<AchievementsScreen>()->CheckRedDots();
}

// Takes the page by value, so that it lives in the routine across the wait.
Routine AchievementsProgressController::LoadProgress(Page page, int hidden) {
    auto& list = *progressArea.progressLogListAdapter;
    co_await _icons.Fetch();
    list.categories = _icons.Find<Progress::ProgressLogCategoryContainer>("ProgressLogCategoryContainer");
    // The rows dereference the categories when they are filled, so without them no page may be
    // added.
    if (!list.categories) {
        progressArea.ShowFailure();
        list.DropPage();
        co_return;
    }
    list.categories->GetStatusIconAndColor(false).Show(*progressArea.improvedKeyImage);
    list.categories->GetStatusIconAndColor(true).Show(*progressArea.completedKeyImage);
    progressArea.keyLoadingSpinner->SetActive(false);
    progressArea.improvedKeyImage->Object().Parent()->SetActive(true);
    progressArea.completedKeyImage->Object().Parent()->SetActive(true);
    AddPage(page, hidden);
    progressArea.ShowContent();
    // The page holds what is left after hiding, so the warning also shows when every entry was
    // hidden.
    progressArea.emptyWarning->SetActive(page.empty());
}

bool AchievementsProgressController::HasUnseenProgress() const {
    for (auto& entry : std::as_const(*progressArea.progressLogListAdapter).Items())
        if (!entry.seen) return true;
    return false;
}

void AchievementsProgressController::MarkAllProgressAsSeen() {
    // The flag is set before the request goes out, so a second call sends nothing for the same
    // entry. The answer is not looked at, and a failed request is not repeated.
    for (auto& entry : progressArea.progressLogListAdapter->Items())
        if (!std::exchange(entry.seen, true)) WebAPI::MarkSkillImprovementAsSeen(entry.id, {}, {});
}

void AchievementsProgressController::LoadDemoScenario(DemoProgressLogScenario scenario) {
    useDemoProgressLogData = true;
    demoProgressLogScenario = scenario;
    progressArea.progressLogListAdapter->Clear();
    GetProgressLogEntries();
}

REGISTER_TYPE(ProgressArea)
REGISTER_TYPE(AchievementsProgressController)

}

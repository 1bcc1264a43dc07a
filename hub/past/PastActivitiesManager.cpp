/*
 * Runs the page of past activities: it fetches the list page by page and opens a pop-up for the
 * entry pressed. A request begins with BeginPage and ends in AddPage on success or DropPage on
 * failure. Spinner, scrollbar and the note for an empty list depend on the first page only.
 * Details read by the pop-up come back through a callback and are kept in the list.
 */
#include "hub/past/PastActivitiesManager.h"

#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"

namespace Kelvex::Core::Achievements::Progress {

void PastActivitiesManager::OnCreated() {
    errorPanelButton->onClick.Add({this, &PastActivitiesManager::OnErrorPanelButtonPressed});
    listAdapter->onSelected.Add({this, &PastActivitiesManager::OnPastActivitySelected});
}

void PastActivitiesManager::OnStarted() {
    loadingSpinner->SetActive(true);
    for (auto& object : {errorWarningPanel, scrollbarObj, noEntriesPanel}) object->SetActive(false);
    GetPastActivityEntries();
}

void PastActivitiesManager::GetPastActivityEntries() {
    // When the list refuses to begin a page, no request is sent.
    if (!listAdapter->BeginPage()) return;
    ::Synchronisation::WebAPI::GetPastActivities({this, &PastActivitiesManager::OnPastActivityDataReceieved},
                                                 {this, &PastActivitiesManager::OnError}, listAdapter->NextPage());
}

void PastActivitiesManager::OnPastActivityDataReceieved(const std::vector<PastActivitiesData>& page) {
    if (listAdapter->IsFirstPage()) {
        loadingSpinner->SetActive(false);
        // The count must be above the limit: with the default of 5, five entries show no scrollbar
        // and six do.
        scrollbarObj->SetActive(int(page.size()) > elementsForScrollbar);
        noEntriesPanel->SetActive(page.empty());
    }
    listAdapter->AddPage(page, GamesFramework::App::GlobalConfiguration::Now().PerPageLimits.PastActivities());
}

/// After a later page one can simply ask for more again.
void PastActivitiesManager::OnError(int code, const std::string& message, const std::string&) {
    Log::Error("[AchievementDispatcher] Failed to get data: (" + std::to_string(code) + ") " + message);
    // The page begun for this request is given up first, whichever page it was; only a failed
    // first page also brings up the error panel.
    listAdapter->DropPage();
    if (!listAdapter->IsFirstPage()) return;
    loadingSpinner->SetActive(false);
    errorWarningPanel->SetActive(true);
}

void PastActivitiesManager::OnErrorPanelButtonPressed() {
    errorWarningPanel->SetActive(false);
    // The spinner belongs to the first page, so a retry for a later one leaves it off.
    loadingSpinner->SetActive(listAdapter->IsFirstPage());
    GetPastActivityEntries();
}

PastActivitiesDetailsPopup& PastActivitiesManager::DetailsPopupInstance() {
    // A closed pop-up destroys itself. The reference may still be set while its object is already
    // doomed, so both are checked before it is used again.
    if (!_detailsPopupInstance || _detailsPopupInstance->Object().IsDoomed()) _detailsPopupInstance = Copy(detailsPopupTemplate);
    return *_detailsPopupInstance;
}

void PastActivitiesManager::OnPastActivitySelected(const PastActivitiesData& activity) {
    // The callback holds the list and the id by value, because it runs long after this call, when
    // the reference to the activity may no longer hold.
    DetailsPopupInstance().Show(activity, {listAdapter.Get(), [list = listAdapter, id = activity.id](const std::string& details) {
                                               list->KeepDetails(id, details);
                                           }});
}

REGISTER_TYPE(PastActivitiesManager)

}

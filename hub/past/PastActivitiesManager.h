#pragma once
#include "hub/past/PastActivitiesDetailsPopup.h"
#include "hub/past/PastActivitiesList.h"

namespace Kelvex::Core::Achievements::Progress {

/// The page with all that was set earlier: fetches the list, and opens what is pressed.
class PastActivitiesManager : public Component {
public:
    /// The next page of the list.
    void GetPastActivityEntries();
    void OnErrorPanelButtonPressed();
    /// The pop-up for details; a new one after the last was closed.
    PastActivitiesDetailsPopup& DetailsPopupInstance();

    void OnCreated() override;
    void OnStarted() override;

private:
    void OnPastActivityDataReceieved(const std::vector<PastActivitiesData>& page);
    void OnError(int code, const std::string& message, const std::string& body);
    void OnPastActivitySelected(const PastActivitiesData& activity);

    Ref<PastActivitiesListAdapter> listAdapter;
    Ref<PastActivitiesDetailsPopup> detailsPopupTemplate;
    Ref<SceneObject> loadingSpinner, scrollbarObj;
    /// From how many entries on there is something to scroll.
    int elementsForScrollbar = 5;
    Ref<SceneObject> noEntriesPanel, errorWarningPanel;
    Ref<Button> errorPanelButton;
    Ref<PastActivitiesDetailsPopup> _detailsPopupInstance;
    DESCRIBE(PastActivitiesManager, (Component), listAdapter, detailsPopupTemplate, loadingSpinner, scrollbarObj, elementsForScrollbar,
             noEntriesPanel, errorWarningPanel, errorPanelButton, GetPastActivityEntries)
};

}

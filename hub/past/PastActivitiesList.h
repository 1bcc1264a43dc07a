#pragma once
#include "core/ui/lists/ListViewScrollButton.h"
#include "core/ui/lists/PagedList.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "hub/past/ActivityIconContainer.h"
#include "online/records/SubjectIconContainer.h"

namespace Kelvex::Core::Achievements::Progress {

/// A row of the list: what it was, in which subject, and when.
class PastActivitiesEntry : public Component {
public:
    void SetUp(const PastActivitiesData& activity, AssetRef<Sprite> typeIcon, AssetRef<Sprite> subjectIcon, Callback<> onPressed);
    void OnMainButtonPressed() { _onPressed(); }

private:
    Ref<Image> typeImage, subjectImage;
    Ref<Text> descriptionText, timestampText;
    Ref<Button> mainButton;
    Callback<> _onPressed;
    DESCRIBE(PastActivitiesEntry, (Component), typeImage, subjectImage, descriptionText, timestampText, mainButton, OnMainButtonPressed)
};

/// What the learner's teachers had set, the newest first.
class PastActivitiesListAdapter : public ListViews::PagedListOf<PastActivitiesData> {
public:
    Event<const PastActivitiesData&> onSelected;
    /// Keeps the details of one that has been looked at.
    void KeepDetails(std::int64_t id, const std::string& details);

protected:
    void FillItem(ListViews::RowHolder& row, const PastActivitiesData& activity) override;

private:
    AssetRef<ActivityIconContainer> activityIconContainer;
    AssetRef<SubjectIconContainer> subjectIconContainer;
    DESCRIBE(PastActivitiesListAdapter, (PagedList), activityIconContainer, subjectIconContainer)
};

class PastActivitiesListScrollButton : public Games::Loading::ListViewScrollButton {
    DESCRIBE(PastActivitiesListScrollButton, (ListViewScrollButton))
};

}

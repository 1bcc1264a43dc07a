/*
 * Fills the rows of the list and reports which one was pressed. FillItem looks up both icons and
 * gives the row a callback, which raises onSelected with the record at that position. KeepDetails
 * later writes the fetched text into the record, so that opening it again needs no request.
 */
#include "hub/past/PastActivitiesList.h"

#include "core/dates/DateTimeUtil.h"
#include "online/records/SubjectHelpers.h"

namespace Kelvex::Core::Achievements::Progress {

void PastActivitiesEntry::SetUp(const PastActivitiesData& activity, AssetRef<Sprite> typeIcon, AssetRef<Sprite> subjectIcon,
                                Callback<> onPressed) {
    auto date = DateTime::Read(activity.date);
    descriptionText->SetText(activity.title);
    // A date that can't be read leaves the time blank; the row is still shown.
    timestampText->SetText(date ? GamesFramework::Utils::DateTimeExtensions::ToTimeSinceStringLocalised(*date) : "");
    typeImage->SetSprite(std::move(typeIcon));
    subjectImage->SetSprite(std::move(subjectIcon));
    _onPressed = std::move(onPressed);
    // Of a kind that the app does not know there are no details.
    auto type = activity.ActivityType();
    // These are the kinds that the pop-up's LoadDetails can read, so a new kind has to be added in
    // both places.
    mainButton->SetOn(type == ActivityType::Assessment || type == ActivityType::Challenge || type == ActivityType::Competition ||
                      type == ActivityType::Contest);
}

void PastActivitiesListAdapter::FillItem(ListViews::RowHolder& row, const PastActivitiesData& activity) {
    // Holds the position, not the record: a press passes on the item as it is then, with any
    // details stored since the row was filled.
    auto select = [this, index = row.Index()] { onSelected(Items()[std::size_t(index)]); };
    row.Object().Find<PastActivitiesEntry>()->SetUp(activity, activityIconContainer->GetIconForActivityType(activity.ActivityType()),
                                                    subjectIconContainer->GetIconForSubject(SubjectHelpers::SubjectOf(activity.subject)),
                                                    {this, select});
}

void PastActivitiesListAdapter::KeepDetails(std::int64_t id, const std::string& details) {
    for (auto& activity : Items())
        if (activity.id == id) activity.CachedActivityInfo = details;
}

REGISTER_TYPE(PastActivitiesEntry)
REGISTER_TYPE(PastActivitiesListAdapter)
REGISTER_TYPE(PastActivitiesListScrollButton)

}

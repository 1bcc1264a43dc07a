/*
 * Shows one trophy with its own copy of a cup, and handles the tap on it. The record is shared
 * with the awards controller, so marking it as seen here also changes what the controller counts
 * as unseen.
 */
#include "rewards/treasure/awards/TrophyEntry.h"

#include <numeric>

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/dates/DateTimeUtil.h"
#include "engine/language/Culture.h"
#include "engine/text/Utf16.h"
#include "online/api/WebAPI.h"
#include "rewards/treasure/awards/AchievementsAwardsController.h"

namespace Kelvex::Core::Achievements {

void TrophyEntry::SetUp(std::shared_ptr<TrophyData> trophy, const SceneObject& cup) {
    _data = std::move(trophy);
    title->SetText(_data->Title());
    date->SetText(GamesFramework::Utils::DateTimeExtensions::ToTimeSinceStringLocalised(_data->ReceivedDate()));
    // Places outside 1 to 10 are shown without an ordinal.
    bool hasPlace = _data->place >= 1 && _data->place <= 10;
    place->SetText(hasPlace ? GamesFramework::Utils::OrdinalsExtensions::AddOrdinal(_data->place) : "");
    redDot->SetActive(!_data->seen);
    _visuals = Copy(cup, visualsParent.Get());
    // The copy is painted, not the template, which other trophies use as well.
    if (cup.Name() == "default") Colour(*_visuals);
}

void TrophyEntry::Colour(SceneObject& cup) const {
    auto paint = [&cup](const char* part, Engine::Colour colour) {
        if (auto object = cup.Child(part))
            if (auto graphic = object->Find<Graphic>()) graphic->SetColour(colour);
    };
    // Place 1 takes the first colours. Place 0 wraps round to the largest std::size_t, fails the
    // comparison and gets the default colours, as does a place beyond the list.
    auto placed = std::size_t(_data->place) - 1;
    auto colours = placed < trophyColors.size() ? trophyColors[placed] : TrophyColors();
    paint("Trophy", colours.trophyColor);
    paint("Shadow", colours.shadowColor);
    // The same for all that was won in one contest on one day.
    auto contest = ToUtf16(_data->contest_name + Culture::Current().ShortDate(_data->ReceivedDate()));
    // The character codes are added up and the last digit picks the star: a text "AB" would give
    // 65 + 66 = 131, thus 1, the second colour. With four colours, a digit of 7 is held to index
    // 3.
    auto star = std::accumulate(contest.begin(), contest.end(), std::size_t(0)) % 10;
    paint("Star", starColors.empty() ? Engine::Colour(1, 1, 1, 1) : starColors[std::min(star, starColors.size() - 1)]);
}

void TrophyEntry::ButtonHandler() {
    auto awards = Object().FindInParents<AchievementsAwardsController>();
    if (!awards) return;
    if (!_data->seen) ::Synchronisation::WebAPI::MarkTrophyAsSeen(_data->id, {}, {});
    // This must be set before DisplayTrophyInfo, which has the dots worked out again from it.
    _data->seen = true;
    redDot->SetActive(false);
    awards->DisplayTrophyInfo(*this);
}

REGISTER_TYPE(TrophyEntry)
REGISTER_TYPE(TrophyEntry::TrophyColors)

}

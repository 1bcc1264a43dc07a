/*
 * Turns the text in badges, ledger entries and past activities into dates, phrases and enum
 * values. What can't be read ends in a fallback: the present time, an empty phrase or an enum's
 * zero value.
 */
#include "online/records/AchievementRecords.h"

#include "core/dates/DateTimeUtil.h"
#include "core/text/StringExtension.h"
#include "engine/language/Culture.h"
#include "engine/language/Language.h"

namespace Kelvex::Achievements {

using Engine::DateTime;

namespace {

/// By its name, whatever the letters' case, or by its number.
template <class Choice>
Choice ReadChoice(const std::string& text) {
    // Starts at 0, the unknown member of both enums read here, which is what remains when Read
    // throws before storing anything.
    Choice choice{};
    try {
        Engine::KindOf<Choice>().Read(text, &choice, Engine::Reader());
    } catch (const Engine::ReadError&) {
    }
    return choice;
}

}

DateTime LocalTime(const std::string& date) { return DateTime::Read(date).value_or(DateTime::Now()); }

// Has no fallback to the present time, unlike LocalTime, as that would claim the event had only
// just happened.
std::string TimeSince(const std::string& date) {
    auto time = DateTime::Read(date);
    if (!time) return "";
    return GamesFramework::Utils::StringExtension::Capitalize(
        GamesFramework::Utils::DateTimeExtensions::ToTimeSinceStringLocalised(*time), false);
}

// Code, state and form make the term: an achieved badge "abc" with "_NoName" gives
// "Badges/abc_PostAchievementDescription_NoName".
std::string BadgeData::Description(const std::string& form) const {
    auto term = "Badges/" + code + (achieved ? "_PostAchievementDescription" : "_PreAchievementDescription") + form;
    return Engine::LocalisedText{term, achieved ? post_achievement_description : pre_achievement_description}.Text();
}

// Inside the class the method's name hides the enum's, hence the qualified name in the template
// argument.
LedgerCategory CoinLedgerData::LedgerCategory() const { return ReadChoice<Achievements::LedgerCategory>(category); }
bool ProgressLogData::IsCompletion() const { return Engine::Culture::EqualIgnoringCase(type, "completion"); }
PastActivityType PastActivitiesData::ActivityType() const { return ReadChoice<PastActivityType>(type); }

REGISTER_TYPE(BadgeData)
REGISTER_TYPE(TrophyData)
REGISTER_TYPE(CoinLedgerData)
REGISTER_TYPE(ProgressLogData)
REGISTER_TYPE(GiftAmountsResponse)
REGISTER_TYPE(UserGift)
REGISTER_TYPE(UserGifts)
REGISTER_TYPE(GiftsResponse)
REGISTER_TYPE(ReceiveGiftResponse)
REGISTER_TYPE(ReceiveSingleGiftResponse)
REGISTER_TYPE(ReceiveMultipleGiftsResponse)
REGISTER_TYPE(PastActivitiesData)

}

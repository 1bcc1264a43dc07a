#include "online/records/AchievementRecords.h"

#include "engine/language/Language.h"

namespace Kelvex::Achievements {

std::string BadgeData::Description(const std::string& form) const {
    auto term = "Badges/" + code + (achieved ? "_PostAchievementDescription" : "_PreAchievementDescription") + form;
    return Engine::LocalisedText{term, achieved ? post_achievement_description : pre_achievement_description}.Text();
}

Engine::DateTime BadgeData::AchievedDate() const {
    return Engine::DateTime::Read(achieved_date.value_or("")).value_or(Engine::DateTime::Now());
}

PastActivityType PastActivitiesData::ActivityType() const {
    static const std::map<std::string, PastActivityType> types = {
        {"unassigned", PastActivityType::Unassigned},   {"assessment", PastActivityType::Assessment},
        {"challenge", PastActivityType::Challenge},     {"competition", PastActivityType::Competition},
        {"contest", PastActivityType::Contest},
    };
    std::string lower = type;
    for (char& letter : lower) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    auto found = types.find(lower);
    return found == types.end() ? PastActivityType::Unknown : found->second;
}

REGISTER_TYPE(BadgeData)
REGISTER_TYPE(TrophyData)
REGISTER_TYPE(CoinLedgerData)
REGISTER_TYPE(ProgressLogData)
REGISTER_TYPE(GiftAmountsResponse)
REGISTER_TYPE(GiftData)
REGISTER_TYPE(UserGifts)
REGISTER_TYPE(GiftsResponse)
REGISTER_TYPE(ReceiveGiftResponse)
REGISTER_TYPE(ReceiveSingleGiftResponse)
REGISTER_TYPE(ReceiveMultipleGiftsResponse)
REGISTER_TYPE(PastActivitiesData)

}

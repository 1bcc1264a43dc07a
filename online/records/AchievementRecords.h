#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/OrderedMap.h"
#include "engine/describe/Type.h"
#include "engine/time/DateTime.h"

/// Badges, trophies, ledgers, gifts and past activities.
namespace Kelvex::Achievements {

/// A date of the server in local time; now, when it can't be read.
Engine::DateTime LocalTime(const std::string& date);
/// How long ago that was, as a phrase; empty when it can't be read.
std::string TimeSince(const std::string& date);

/// A badge. The list of a learner is shared by all who show or earn them.
struct BadgeData {
    int id = 0;
    std::string code;
    bool achieved = false, seen = false;
    /// None before it is earned.
    std::optional<std::string> achieved_date;
    /// Whatever the badge's observer counts.
    Engine::Json progress;
    std::string name, pre_achievement_description, post_achievement_description;

    /// In the current language: what there is to do, or what was done.
    std::string DescriptionWithName() const { return Description(""); }
    std::string DescriptionWithoutName() const { return Description("_NoName"); }
    /// In local time; now, when there is none.
    Engine::DateTime AchievedDate() const { return LocalTime(achieved_date.value_or("")); }
    std::string Description(const std::string& form) const;
    DESCRIBE(BadgeData, (), id, code, achieved, seen, achieved_date, progress, name, pre_achievement_description,
             post_achievement_description)
};

/// A place won in a contest or competition, by the learner or by the learner's team.
struct TrophyData {
    std::string id, type, title, date;
    int place = 0;
    std::string contest_name, description;
    bool seen = false;
    int score = 0, competitors = 0;
    std::string team_name;

    bool IsStudentType() const;
    /// In local time; now, when there is none.
    Engine::DateTime ReceivedDate() const { return LocalTime(date); }
    /// In the current language; `title` and `description` where it has no text, or one that can't be filled.
    std::string Title() const;
    std::string Description() const;

private:
    std::string Fill(const char* format, const std::string& otherwise) const;
    DESCRIBE(TrophyData, (), id, type, title, date, place, contest_name, description, seen, score, competitors,
             team_name)
};

/// Where coins came from, or went.
enum class LedgerCategory {
    unknown = 0, unassigned = 1, assessment = 10, challenge = 20, competition = 30, contest = 40, avatar = 60, world = 80,
    gift = 90, skills = 110, kelvex = 120, teacher_reward = 130, teacher_reward_generic = 131, parent_reward = 135,
    parent_reward_generic = 136, home_bonus = 140, game = 150, learner = 160
};
DESCRIBE_ENUM(LedgerCategory, unknown, unassigned, assessment, challenge, competition, contest, avatar, world, gift, skills, kelvex,
              teacher_reward, teacher_reward_generic, parent_reward, parent_reward_generic, home_bonus, game, learner)

/// One entry of the coin ledger.
struct CoinLedgerData {
    std::string category;
    int amount = 0;
    std::string user_facing_message_code, created_at;
    std::string associated_item_type, associated_item_code, associated_user_screen_name;
    std::int64_t id = 0;

    bool HasGainedMoney() const { return amount > 0; }
    Achievements::LedgerCategory LedgerCategory() const;
    /// "1,240" or "-80"
    std::string FormattedAmount() const;
    std::string CreatedAt() const { return TimeSince(created_at); }
    /// What happened, in the current language; never empty.
    std::string LocalisedDescription() const;
    DESCRIBE(CoinLedgerData, (), category, amount, user_facing_message_code, created_at, associated_item_type,
             associated_item_code, associated_user_screen_name, id)
};

/// One entry of the progress log: a skill that got better.
struct ProgressLogData {
    std::int64_t id = 0;
    /// `type` is "improvement" or "completion". `description` is the skill's text, which the app looks up.
    std::string skill_ref, created_at, subject, type, description;
    bool seen = true;

    std::string CreatedAt() const { return TimeSince(created_at); }
    bool IsCompletion() const;
    const std::string& SkillDescription() const { return description.empty() ? skill_ref : description; }
    DESCRIBE(ProgressLogData, (), id, skill_ref, created_at, subject, type, description, seen)
};

/// How many gifts wait, by shop.
struct GiftAmountsResponse {
    int pending_avatar_gifts = 0, pending_garden_gifts = 0, pending_house_gifts = 0;
    DESCRIBE(GiftAmountsResponse, (), pending_avatar_gifts, pending_garden_gifts, pending_house_gifts)
};

struct UserGift {
    int id = 0;
    std::string item_code, primary_colour_hex, secondary_colour_hex;
    DESCRIBE(UserGift, (), id, item_code, primary_colour_hex, secondary_colour_hex)
};

/// The gifts of one sender; none when they come from nobody in particular.
struct UserGifts {
    std::optional<int> sender_id;
    std::string sender_name;
    std::vector<UserGift> gifts;
    DESCRIBE(UserGifts, (), sender_id, sender_name, gifts)
};

struct GiftsResponse {
    std::vector<UserGifts> user_gifts;
    DESCRIBE(GiftsResponse, (), user_gifts)
};

/// Whether a gift was kept, or what it was turned into.
struct ReceiveGiftResponse {
    bool accepted = false;
    int coin_value = 0;
    DESCRIBE(ReceiveGiftResponse, (), accepted, coin_value)
};

struct ReceiveSingleGiftResponse : ReceiveGiftResponse {
    int coin_balance = 0;
    DESCRIBE(ReceiveSingleGiftResponse, (ReceiveGiftResponse), coin_balance)
};

struct ReceiveMultipleGiftsResponse {
    int coin_balance = 0;
    std::map<int, ReceiveGiftResponse> gifts;
    DESCRIBE(ReceiveMultipleGiftsResponse, (), coin_balance, gifts)
};

enum class PastActivityType { Unknown = 0, Unassigned = 1, Assessment = 10, Challenge = 20, Competition = 30, Contest = 40 };
DESCRIBE_ENUM(PastActivityType, Unknown, Unassigned, Assessment, Challenge, Competition, Contest)

/// Something that a teacher had set, as the list of past activities shows it.
struct PastActivitiesData {
    std::int64_t id = 0;
    std::string type, title, date, subject;
    /// The details as they came, once they have been looked at.
    std::string CachedActivityInfo;

    PastActivityType ActivityType() const;
    DESCRIBE(PastActivitiesData, (), id, type, title, date, subject)
};

}

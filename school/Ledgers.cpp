// Where the pupils' coins came from and went before the app was opened.
#include "school/People.h"

namespace School {

namespace {

struct Payment {
    int amount;
    const char *category, *message, *itemType = "", *item = "", *friendName = "";
};
/// One of each kind.
constexpr Payment payments[] = {
    {24, "game", "game_coins", "", "minigolf"},
    {-65, "avatar", "avatar_item_purchase", "Avatar::Item", "Pizza Top"},
    {50, "challenge", "challenge_completed"},
    {-80, "gift", "gift_sent", "Avatar::Item", "Cactus Top", "Mia O"},
    {15, "teacher_reward", "teacher_reward_generic"},
    {-30, "world", "world_item_purchase", "World::Item", "Trampoline"},
    {10, "assessment", "assessment_completed"},
    {120, "competition", "competition_reward"},
    {200, "contest", "contest_reward"},
    {12, "home_bonus", "home_bonus"},
    {20, "parent_reward", "parent_reward_generic"},
    {5, "skills", "skill_completed"},
    {100, "kelvex", "kelvex_present"},
    {25, "learner", "learner_reward"},
    {52, "avatar", "avatar_item_sale", "Avatar::Item", "Cactus Top"},
    {44, "gift", "gift_refund", "Avatar::Item", "Cactus Top"},
    // Newer than the app.
    {1, "moon_dust", "moon_dust_found"},
};

}

void FillLedger(Person& person) {
    // One has just begun, one has exactly a page, one has a long past.
    int count = person.id == 101 ? 0 : person.id == 102 ? 10 : person.id == 105 ? 340 : 3;
    int coins = person.coins, earned = person.earned;
    person.coins = 1'000'000;
    for (int i = count; i-- > 0;) {
        auto& payment = payments[std::size_t(i) % std::size(payments)];
        MoveCoins(person, payment.amount, payment.category, payment.message, payment.itemType, payment.item, payment.friendName);
        person.ledger[0]["created_at"] = Date(-0.3 * i - 0.1);
    }
    person.coins = coins;
    person.earned = earned;
}

}

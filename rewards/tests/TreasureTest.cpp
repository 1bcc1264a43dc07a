/*
 * Tests the texts shown for trophies and coin payments, and the reports sent when the treasure is
 * opened and closed. The first two tests fill records by hand and compare their wording, importing
 * odd translations to see what is shown in their place. The last one signs a learner in, presses
 * through the treasure and reads the events back from the school's log.
 */
#include <gtest/gtest.h>

#include "engine/language/Language.h"
#include "online/records/AchievementRecords.h"
#include "tools/look/Child.h"

using namespace Kelvex::Achievements;

namespace {

TEST(TreasureTest, TrophiesSayWhatWasWon) {
    Child child;
    child.Open("showroom");
    // The type is accepted with or without a capital, and a team name of a single space counts as
    // none. Place 11 checks both the title for lower places and the ending "th" where "st" would
    // be wrong.
    struct {
        const char *type, *team;
        int place;
        const char *title, *description;
    } cases[] = {
        {"Student", "", 2, "2nd of 64", "You came 2nd of 64 children with 61 points."},
        {"team", "Owls", 1, "1st with your team", "Your team Owls came 1st of 64 with 61 points."},
        {"team", " ", 3, "3rd with your team", "Your team came 3rd of 64 with 61 points."},
        {"student", "", 11, "Among the best!", "You came 11th of 64 children with 61 points."},
    };
    for (auto& one : cases) {
        TrophyData trophy{.type = one.type, .title = "Cup", .place = one.place, .description = "Won", .score = 61, .competitors = 64,
                          .team_name = one.team};
        EXPECT_EQ(trophy.Title(), one.title);
        EXPECT_EQ(trophy.Description(), one.description);
    }
    // Texts that ask for more than there is are not shown.
    Engine::Language::Now().Import("Key,en-GB\nTrophies/Popup_Title_Student_Format,{5}\nTrophies/Popup_Title_Student_TopTen,\n");
    // The placeholder {5} counts from zero and so asks for a sixth value, and the other imported
    // text is blank. In both cases the trophy's own title is expected.
    EXPECT_EQ((TrophyData{.type = "student", .title = "Cup", .place = 1}.Title()), "Cup");
    EXPECT_EQ((TrophyData{.type = "student", .title = "Cup", .place = 7}.Title()), "Cup");
}

TEST(TreasureTest, EachPaymentSaysWhatItWasFor) {
    Child child;
    child.Open("showroom");
    // A text that needs an item. The payment with the code "wrong" has none, so the general
    // wording is expected instead.
    Engine::Language::Now().Import("Key,en-GB\nCoinLedger/wrong,{0} of something\n");
    // Category and code both matter: "challenge_completed" has its own text under "challenge" but
    // not under "gift". Where nothing fits, the sign decides: 5 is earned, while -5 and 0 are
    // spent. An item without a known name is shown as it was given.
    struct {
        const char* category;
        int amount;
        const char *code, *itemType, *item, *friendName, *text;
    } cases[] = {
        {"avatar", -65, "avatar_item_purchase", "Avatar::Item", "Bald", "", "You bought: Bald"},
        {"world", -5, "world_item_purchase", "World::Item", "unheard", "", "You bought: unheard"},
        {"Gift", -80, "gift_sent", "Avatar::Item", "Bald", "Mia O", "A present for Mia O: Bald"},
        {"90", -80, "gift_sent", "Avatar::Item", "Bald", "", "A present: Bald"},
        {"gift", 5, "challenge_completed", "", "", "", "Coins earned"},
        {"gift", -5, "unheard", "", "", "Mia O", "Coins spent"},
        {"challenge", 50, "challenge_completed", "", "", "", "You finished a challenge"},
        {"assessment", 0, "wrong", "", "", "", "Coins spent"},
        {"teacher_reward", 5, "unheard", "", "", "", "A reward from your teacher"},
        {"moon_dust", 5, "challenge_completed", "", "", "", "Coins earned"},
        {"", 5, "challenge_completed", "", "", "", "Coins earned"},
    };
    for (auto& one : cases) {
        CoinLedgerData payment{one.category, one.amount, one.code, "", one.itemType, one.item, one.friendName};
        EXPECT_EQ(payment.LocalisedDescription(), one.text) << one.category << " " << one.code;
    }
    EXPECT_EQ((CoinLedgerData{.amount = -1234}.FormattedAmount()), "-1,234");
    // An amount of zero is shown as nothing at all, not as "0".
    EXPECT_EQ((CoinLedgerData{.amount = 0}.FormattedAmount()), "");
}

TEST(TreasureTest, OpeningAndClosingAreReportedOnlyWhenAskedFor) {
    Child child;
    // Joins the events in the order of the log, with a space after each one, which is why the
    // expected text ends in a space.
    auto reported = [&] {
        std::string events;
        for (auto& entry : child.TheSchool().Log())
            if (entry.body.find("treasure-interaction") != std::string::npos)
                for (auto* event : {"open-treasure", "select-coins", "select-awards", "select-progress", "close-treasure"})
                    if (entry.body.find(event) != std::string::npos) events += std::string(event) + " ";
        return events;
    };
    // The run without reports comes first, when the log can't yet hold events from the other.
    for (bool wanted : {false, true}) {
        child.Open();
        // The changed settings have to be in place before the learner signs in.
        if (wanted) child.TheSchool().Obey({.which = "GET /game_api/config", .change = {{"feature_flags", {{"treasure_interaction_metrics", true}, {"coin_ledger", true}}}}});
        child.SignIn("le34", "football");
        child.WaitToSee("Yes please!");
        child.Press("No thanks");
        child.WaitToSee("Treasure");
        child.Wait(2);
        for (auto* button : {"TreasureButton", "Coins", "Awards", "CloseTreasure"}) {
            child.Press(button);
            child.Wait(0.5);
        }
        EXPECT_EQ(reported(), wanted ? "open-treasure select-coins select-awards close-treasure " : "");
    }
}

}

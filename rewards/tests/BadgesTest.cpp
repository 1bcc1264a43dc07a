/*
 * Tests the badge rules by publishing the messages that games send and looking at the shared
 * records and the requests that follow. The cases cover what earns a badge, what survives a second
 * load of records, and whether the rule table and the content file agree in both directions. They
 * go through the one process-wide manager and broker, so messages reach observers made earlier in
 * the same test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/language/Language.h"
#include "rewards/badges/AchievementManager.h"
#include "rewards/badges/BadgeLibrary.h"
#include "tools/look/Child.h"

using namespace Kelvex::Core::Achievements;
using Kelvex::Core::Messaging::IntegerMessage;
using Kelvex::Core::Messaging::MessageBroker;

namespace {

class BadgesTest : public testing::Test {
protected:
    BadgesTest() {
        child.Open("showroom");
        child.TheSchool().ClearLog();
    }
    static std::shared_ptr<BadgeData> Badge(const std::string& code, Engine::Json progress = {}) {
        auto badge = std::make_shared<BadgeData>();
        // Name and code are the same here because the manager finds an existing observer by name
        // but a rule by code.
        badge->code = badge->name = code;
        badge->progress = std::move(progress);
        return badge;
    }
    void Tell(std::initializer_list<const char*> messages) {
        for (auto* message : messages) MessageBroker::Instance().PublishMessage(Message(message));
        child.Wait(0.1);
    }
    Child child;
};

TEST_F(BadgesTest, EachRuleKnowsWhatEarnsItsBadge) {
    auto thousand = Badge("AThousandQuestions", {{"correct", 998}, {"goal", 1000}}), perfect = Badge("PerfectScore"),
         garden = Badge("TenItemsInGarden", {{"Placed", 8}}), others = Badge("Multiplayer"), golf = Badge("MinigolfBadge");
    auto& manager = AchievementManager::Instance();
    manager.CreateObservers({thousand, perfect, garden, others, golf, Badge("Unheard")});

    // The wrong answer spoils the perfect game. The right one takes the thousand from 998 to 999,
    // which "Game Ended" writes into the record, and the same message clears the perfect score's
    // flags for the next game.
    Tell({"Question Correct", "Question Incorrect", "Game Finished", "Game Ended"});
    EXPECT_FALSE(perfect->achieved || thousand->achieved);
    EXPECT_EQ(thousand->progress["correct"], 999);
    // The 1000th answer is saved without waiting for the end of the game.
    Tell({"Question Correct", "Game Finished"});
    EXPECT_TRUE(perfect->achieved && thousand->achieved);

    // From 8 placed, this makes 9 and the next one 10.
    Tell({"Item Placed"});
    EXPECT_FALSE(garden->achieved);
    Tell({"Item Placed"});
    EXPECT_TRUE(garden->achieved);

    // Row 0 is the top, but no multiplayer game has started yet.
    MessageBroker::Instance().PublishMessage(IntegerMessage("Player Score Updated", 0));
    Tell({"Game Finished"});
    EXPECT_FALSE(others->achieved) << "alone";
    Tell({"Multiplayer Game Started"});
    MessageBroker::Instance().PublishMessage(IntegerMessage("Player Score Updated", 1));
    Tell({"Game Finished"});
    EXPECT_FALSE(others->achieved) << "second";
    MessageBroker::Instance().PublishMessage(IntegerMessage("Player Score Updated", 0));
    Tell({"Game Finished"});
    EXPECT_TRUE(others->achieved);

    Tell({"Got 2 holes in one in a game of Minigolf"});
    EXPECT_TRUE(golf->achieved);
    child.ExpectRequest("PUT /api/v2/badges/MinigolfBadge", {{"achieved", true}});
}

TEST_F(BadgesTest, ABadgeOnceEarnedStaysEarnedUntilAnotherLearnerComes) {
    auto& manager = AchievementManager::Instance();
    manager.CreateObservers({Badge("GliderBadge")});
    Tell({"Get all hoops in Glider"});
    // Emptied so that the request expected below can come only from loading the badges again.
    child.TheSchool().ClearLog();
    auto again = Badge("GliderBadge");
    manager.CreateObservers({again});
    EXPECT_TRUE(again->achieved) << "the server had not heard of it";
    child.Wait(0.5);
    child.ExpectRequest("PUT /api/v2/badges/GliderBadge", {{"achieved", true}});

    // Once it has been looked at, what is counted on doesn't make it new again.
    manager.CreateObservers({Badge("TenItemsInGarden", {{"Placed", 9}})});
    // The tenth item earns the badge, so the record that follows stands for the server's answer
    // after that save.
    Tell({"Item Placed"});
    auto seen = Badge("TenItemsInGarden", {{"Placed", 10}});
    seen->achieved = seen->seen = true;
    manager.CreateObservers({seen});
    // The observer keeps its own count when it gets a new record: 10 becomes 11 and is written
    // into that record, whose seen flag is sent along unchanged.
    Tell({"Item Placed"});
    child.ExpectRequest("PUT /api/v2/badges/TenItemsInGarden", {{"progress.Placed", 11}, {"seen", true}});

    // With the old observer gone, there is no earned record left to carry over.
    manager.ClearObservers();
    auto next = Badge("GliderBadge");
    manager.CreateObservers({next});
    EXPECT_FALSE(next->achieved);
}

TEST_F(BadgesTest, EveryBadgeHasARuleAMedalAndItsTexts) {
    std::ifstream file("content/badges/Badges.yaml");
    std::string content{std::istreambuf_iterator<char>(file), {}};
    auto codes = BadgeLibrary::Codes();
    // Changes with each badge added to or taken from the library.
    EXPECT_EQ(codes.size(), 44u);
    for (auto& code : codes) {
        // The line break, indent and "{use:" tie the match to an entry of its own, so a mention
        // elsewhere in the file is not enough.
        EXPECT_NE(content.find("\n  " + code + ": {use:"), content.npos) << code;
        for (auto* language : {"en-GB", "cy"}) {
            Engine::Language::ReadingIn reading(language);
            auto badge = Badge(code);
            auto before = badge->DescriptionWithoutName();
            badge->achieved = true;
            EXPECT_TRUE(!before.empty() && before != badge->DescriptionWithoutName()) << code << " in " << language;
        }
    }
    // The other direction: walks the indented entries above "texts:" and looks for their rules.
    // The 3 skips the line break and two spaces, so with the break at 10 and the colon at 22, the
    // code is the 9 letters from 13.
    for (std::size_t at = content.find("\n  "); at < content.find("\ntexts:"); at = content.find("\n  ", at + 1)) {
        auto code = content.substr(at + 3, content.find(':', at) - at - 3);
        EXPECT_TRUE(code == "default" || BadgeLibrary::GetObserverType(code)) << code;
    }
    EXPECT_FALSE(BadgeLibrary::GetObserverType("minigolfBadge"));
}

}

/*
 * Makes the app's own web calls against a school server in the same process and checks what the
 * app's records keep of the answers. A test signs somebody in, calls through ASK or EXPECT_READ,
 * and then reads the answer from outcome or the status from refusal, both filled by the callbacks
 * good and bad. Settle runs frames until the traffic has died down, so that asynchronous calls can
 * be written one after the other. The fixture makes a new school and a new machine for each test,
 * so coins and tasks start from the same state.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/content/BundleFile.h"
#include "engine/frame/Machine.h"
#include "engine/http/Http.h"
#include "engine/json/JsonText.h"
#include "engine/log/Errors.h"
#include "engine/network/Client.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "school/English.h"
#include "school/Looks.h"
#include "school/Media.h"
#include "school/Questions.h"
#include "school/School.h"
#include "online/api/WebAPI.h"
#include "online/config/ClientConfiguration.h"
#include "online/config/GlobalConfiguration.h"
#include "online/records/AccountRecords.h"
#include "online/records/AchievementRecords.h"
#include "online/records/Activity.h"
#include "online/records/Answer.h"
#include "online/records/AssessmentRecords.h"
#include "online/records/FriendRecords.h"
#include "online/records/GameRecords.h"
#include "online/records/HubRecords.h"
#include "online/records/LeaderboardRecords.h"
#include "online/records/WorldRecords.h"
#include "online/signin/LoginUtility.h"
#include "online/user/User.h"

using namespace Engine;
using Kelvex::Login::LoginType;
using Kelvex::Login::LoginUtility;
using Synchronisation::WebAPI;

namespace {

/// The app's calls against the real school.
struct SchoolTest : testing::Test {
    // Declared before the machine, and so destroyed after it if TearDown has not emptied both.
    std::unique_ptr<School::Server> school;
    std::unique_ptr<Machine> machine;
    /// How the last call ended: the answer as its record holds it, or the refusal's code.
    Json outcome;
    // The status of the refusal, 0 while nothing was refused, or -1 when the failure callback came
    // without a status.
    int refusal = 0;

    void SetUp() override {
        school = std::make_unique<School::Server>();
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        machine = std::make_unique<Machine>(
            Engine::Setup{.firstScene = "empty", .dataFolder = testing::TempDir() + "/school-test", .driven = true});
        // The school takes the hosts before Settle runs frames below, so that the requests made in
        // them are answered by it.
        school->TakeAllHosts();
        // What the app asks by itself at its start.
        for (int i = 0; i < 3; ++i) Settle();
    }
    void TearDown() override {
        // The machine goes first, while the school that its requests go to still stands.
        machine.reset();
        school.reset();
    }
    // Waits up to about five seconds for open requests, then runs one frame, in which the app may
    // send more. It goes round again while something is outstanding or the school's log has grown.
    void Settle() {
        std::size_t answered;
        do {
            for (int wait = 0; wait < 5000 && Http::Outstanding(); ++wait)
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            // Counted after the wait and before the frame, to notice a request that is sent and
            // answered within that very frame. If the log held 7 entries and then holds 8,
            // Outstanding may be false again, but one more frame is due.
            answered = school->Log().size();
            machine->Frame(0.03);
        } while (Http::Outstanding() || school->Log().size() != answered);
    }
    // Returns 0 when the sign-in worked, otherwise the status, with the refusal's text in outcome.
    // A success leaves outcome as it was. Pass an empty code for accounts that sign in without a
    // school.
    int SignIn(const std::string& name, const std::string& password, const std::string& code = "willow") {
        refusal = 0;
        Kelvex::Login::Credentials credentials;
        credentials.username = name;
        credentials.password = password;
        credentials.schoolCode = code;
        LoginUtility::Login(credentials, LoginType::standard_login, [](auto&) {},
                            [this](int status, auto& text) { refusal = status, outcome = text; });
        Settle();
        return refusal;
    }

    // One callback for successes of different shapes: a record, a list of tasks, or nothing at
    // all.
    struct Good {
        SchoolTest* test;
        template <class T>
        void operator()(const T& record) const {
            // Writes the app's record back to Json, so outcome shows what the app understood and
            // not what was sent. Difference depends on that.
            test->outcome = KindOf<T>().Write(&record, {});
        }
        // Preferred to the template for this exact type. Just the number of tasks is kept, which
        // is why tests compare outcome with a count.
        void operator()(const std::vector<std::shared_ptr<Activities::Activity>>& tasks) const {
            test->outcome = tasks.size();
        }
        void operator()() const { test->outcome = "done"; }
    };
    struct Bad {
        SchoolTest* test;
        template <class... More>
        void operator()(int status, const More&...) const {
            test->refusal = status;
        }
        void operator()() const { test->refusal = -1; }
    };
    // Calls may copy these two: a copy still points to this fixture and writes to the same outcome
    // and refusal.
    Good good{this};
    Bad bad{this};

    template <class Call>
    Json& Ask(const Call& call) {
        // Cleared first, so that the result of an earlier call cannot pass for this one's. The
        // returned reference is to outcome itself: copy what you need before the next call.
        outcome = nullptr;
        refusal = 0;
        call();
        Settle();
        return outcome;
    }
    /// What the record lacks of the answer, or the answer of the record.
    static std::string Difference(const Json& answer, const Json& record, const std::string& at = "") {
        // A null in the answer matches any record, and text on one side only is not compared: 5
        // against "5" gives no difference.
        if (answer.is_null() || record.is_string() != answer.is_string()) return "";
        if (answer.is_array() && record.is_array() && !answer.empty() && answer.size() == record.size())
            return Difference(answer[0], record[0], at + "[0]");
        // Compared as floats, because a record may keep a number in less precision than Json does:
        // 0.1 as a double is not equal to 0.1f until it is narrowed too.
        if (answer.is_number() && record.is_number()) return float(answer) == float(record) ? "" : at;
        if (!answer.is_object() || !record.is_object()) return answer == record ? "" : at;
        // Keys are checked both ways. The answer {"bank": 1, "coins": 60} against the record
        // {"coins": 60, "level": 2} gives " no field for .bank no answer for .level".
        std::string all;
        for (auto& [key, value] : answer.items())
            all += record.contains(key) ? Difference(value, record[key], at + "." + key) : " no field for " + at + "." + key;
        for (auto& [key, value] : record.items())
            if (!answer.contains(key)) all += " no answer for " + at + "." + key;
        return all;
    }
    void ExpectWholeAnswer(const char* call) {
        EXPECT_EQ(refusal, 0) << call;
        // An ASSERT leaves this function but not the test, which goes on with its next call.
        ASSERT_FALSE(outcome.is_null()) << call;
        if (outcome.is_object() || outcome.is_array()) {
            // Takes the last entry of the log for the answer to this call. A call after which the
            // app asks for something else cannot be checked this way; use ASK for it.
            EXPECT_EQ(Difference(ParseJson(school->Log().back().answer), outcome), "") << call;
        }
    }
};

// Variadic, so that commas between the arguments and inside braces reach the call unharmed. The
// lambda captures by reference, which is enough because the call is made before Ask returns.
#define ASK(...) Ask([&] { WebAPI::__VA_ARGS__; })
// The call's own text becomes the message, so a failure in a long row of reads tells which one it
// was.
#define EXPECT_READ(...) (ASK(__VA_ARGS__), ExpectWholeAnswer(#__VA_ARGS__))

TEST_F(SchoolTest, TellsOfAnEarnedRewardUntilItWasSeen) {
    ASSERT_EQ(SignIn("mia", "moon"), 0) << outcome;
    EXPECT_READ(GetLearnerRewardEarned(good, bad));
    // Read out now, because the next ASK clears outcome.
    int reward = outcome["reward_id"];
    ASK(MarkLearnerRewardEarnedAsSeen(reward, bad));
    ASK(GetLearnerRewardEarned(good, bad));
    // Once it is marked as seen there is no reward left to tell of, and the school answers 404.
    EXPECT_EQ(refusal, 404);
}

TEST_F(SchoolTest, PrizesOfContestsArriveOnce) {
    ASSERT_EQ(SignIn("le34", "football"), 0) << outcome;
    // The tasks are asked for twice, and yet each of the two prizes below must be owned once, not
    // twice.
    for (int visit = 0; visit < 2; ++visit) ASK(GetAvailableActivities(106, good, bad));
    std::map<std::string, int> owned;
    // A lambda stands in for good here, to keep the numbers by code. An item that is missing from
    // the list reads as 0 from the map, just like one that is not owned.
    ASK(GetInventoryItems("house", [&](auto& items) { for (auto& item : items) owned[item.code] = item.owned; }, bad));
    EXPECT_EQ(owned["Telescope"], 1);
    EXPECT_EQ(owned["Golden Trophy"], 1);
    EXPECT_EQ(owned["Space Wallpaper"], 0) << "that is for a hundred right answers";
}

TEST_F(SchoolTest, AnswersWhatTheRecordsExpect) {
    using namespace Kelvex::Synchronisation::Contest;
    // These two reads come before the sign-in and must be answered without a user.
    EXPECT_READ(GetClientConfiguration(good, bad));
    EXPECT_READ(GetFeatureFlag("guest_login", good, bad));
    ASSERT_EQ(SignIn("gwen", "draig"), 0) << outcome;
    ASSERT_EQ(Common::User::Current()->DisplayName, "Gwen");

    EXPECT_READ(GetUser(good, bad));
    EXPECT_READ(GetUserData(good, bad));
    EXPECT_READ(GetUserSettings(good, bad));
    EXPECT_READ(GetRank(good, bad));
    EXPECT_READ(GetProfileData(good, bad));
    EXPECT_READ(GetCurrentCoins(good, bad));
    EXPECT_READ(GetFeatures(good, bad));
    EXPECT_READ(GetPlayerDetails("105", good, bad));

    EXPECT_READ(CreateGameSession("minigolf", "training:english", {}, "single", {}, good, bad));
    EXPECT_READ(GetGameStatistics("minigolf", good, bad));
    EXPECT_READ(GetGamesSettings(good, bad));
    EXPECT_READ(GetAvailableGames(good, bad));
    EXPECT_READ(GetWorldLeaderboard("minigolf", 3, Synchronisation::SortOrder::Descending, good, bad));
    EXPECT_EQ(outcome["scores"].size(), 3u);
    EXPECT_READ(GetCompetitionLeaderboard("31", good, bad));
    EXPECT_READ(GetContestLeaderboard(ContestLeaderboardType::Student, ContestScope::All, good, bad));

    EXPECT_READ(Get3DAvatar(good, bad));
    EXPECT_READ(GetAvatarItems(Kelvex::GamesFramework::App::GlobalConfiguration::Now().BaseUrl + "/api/avatar/items/shop", good, bad));
    EXPECT_READ(GetShopItems(good, bad, "garden"));
    EXPECT_READ(GetSpaces(good, bad));
    EXPECT_READ(GetSpaceData(1031, good, bad));
    // Checked by its size alone, without comparing the record with the answer.
    ASK(GetInventoryItems("house", good, bad));
    EXPECT_GE(outcome.size(), 3u);
    EXPECT_READ(GetGardenOpen(good, bad));

    ASK(GetAvailableActivities(103, good, bad));
    // The number of tasks, as Good keeps no more of such a list.
    EXPECT_EQ(outcome, 12);
    EXPECT_READ(GetLearnerStatus(good, bad));
    EXPECT_READ(GetSkillInformation("willow", "maths.tables.5", good, bad));
    EXPECT_READ(GetSkillsDescriptions({"english.plurals"}, good, bad));
    // Copied into a string before the next call clears outcome; the address is then followed like
    // any other.
    std::string url = ASK(GetProgressionStatusUrl(good, bad))["progression_url"];
    EXPECT_READ(GetProgressionStatus(url, good, bad));
    EXPECT_READ(GetNotifications(good, bad));
    EXPECT_READ(GetLearnerRewardReminder(good, bad));
    EXPECT_READ(GetUnclaimedPetRewards(good, bad));
    EXPECT_READ(GetTeacherParentRewards(good, bad));

    EXPECT_READ(GetFriendships(good, bad));
    // Taken from the list of friendships that was read just before.
    int friendship = outcome[0]["friendship_id"];
    EXPECT_READ(GetFriendshipDetails(friendship, good, bad));
    EXPECT_READ(GetPendingFriendships(good, bad));
    EXPECT_READ(GetBadges(good, bad));
    EXPECT_READ(GetTrophies(good, bad));
    EXPECT_READ(GetCoinLedger(good, bad, 1));
    ASK(GetProgressLog(good, bad, 1));
    EXPECT_EQ(outcome.size(), 4u);
    EXPECT_READ(GetGiftAmounts(good, bad));
    EXPECT_READ(GetGifts("avatar", good, bad));
    EXPECT_READ(GetAssessmentQuestions("1031", good));
    EXPECT_READ(GetMtcAssessmentQuestions("1032", good));
    EXPECT_READ(GetPastActivities(good, bad, 1));

    // A parent signs in with a mail address and an empty code, and sees the credentials of two
    // children.
    ASSERT_EQ(SignIn("ada@okafor.example", "rainbow7", ""), 0) << outcome;
    EXPECT_READ(GetFamilyCredentials(good, bad));
    EXPECT_EQ(outcome["children"].size(), 2u);
}

TEST_F(SchoolTest, ChecksWhoSignsIn) {
    Log::ExpectError("Was not able to load object with name: animal-ranks from bundle: animal-ranks");
    EXPECT_EQ(SignIn("mia", "moon", ""), 401);
    EXPECT_NE(outcome.get<std::string>().find("School code required for this username"), std::string::npos);
    EXPECT_EQ(SignIn("mia", "moon", "oak"), 401);
    EXPECT_NE(outcome.get<std::string>().find("school code does not exist"), std::string::npos);
    // Each of five wrong passwords is still an ordinary 401. After them even the right password
    // gets 429.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(SignIn("mia", "sun"), 401);
    EXPECT_EQ(SignIn("mia", "moon"), 429);
    // The same account as "sa12" elsewhere: capitals make no difference, and this name needs no
    // code. It also shows that the wrong tries for one name do not block another.
    EXPECT_EQ(SignIn("SA12", "apple", ""), 0) << outcome;
    // Makes the school refuse the next request for these coins once with 401. The call after that
    // gets through without a new sign-in.
    school->Obey({"/api/v2/users/101/coins", 1, 401});
    ASK(GetCurrentCoins(good, bad));
    EXPECT_EQ(refusal, 401);
    EXPECT_EQ(ASK(GetCurrentCoins(good, bad))["coins"], 60);
}

TEST_F(SchoolTest, PurchasesAndGiftsCostAndArrive) {
    ASSERT_EQ(SignIn("gwen", "draig"), 0);
    // A copy, since the calls below overwrite outcome. They rely on its order: the first thing is
    // owned and in use, the second can be paid for, and the last costs more than is left.
    auto luxury = ASK(GetShopItems(good, bad, "garden"))["items"]["garden_luxury"];
    int snowman = luxury[1]["id"], price = luxury[1]["price"];
    EXPECT_EQ(ASK(PurchaseShopItems(good, bad, snowman))["coin_balance"], 1500 - price);
    // Still the answer to the purchase in the line above.
    EXPECT_EQ(outcome["owned"], 1);
    // The app shows a buyer four fifths of the price, and that is paid.
    EXPECT_EQ(ASK(SellShopItems(good, bad, snowman))["coin_balance"], 1500 - price + price * 4 / 5);
    EXPECT_EQ(outcome["owned"], 0);
    ASK(PurchaseShopItems(good, bad, luxury.back()["id"]));
    EXPECT_EQ(refusal, 422) << "too dear";
    ASK(SellShopItems(good, bad, luxury[0]["id"]));
    EXPECT_EQ(refusal, 422) << "her gnome stands in the garden";
    ASK(GiftAvatarShopItems(good, bad, 14, 101, "4AA8FF", {}));
    EXPECT_EQ(refusal, 0);
    // The same item for the same child a second time is refused, even though the first gift went
    // through.
    ASK(GiftAvatarShopItems(good, bad, 14, 101, {}, {}));
    EXPECT_EQ(refusal, 403);
    ASK(GiftAvatarShopItems(good, bad, 14, 106, {}, {}));
    EXPECT_EQ(refusal, 403);
    // The ledger's first page begins with the newest entry, which is the gift from above; the
    // refused ones left nothing in front of it.
    EXPECT_EQ(ASK(GetCoinLedger(good, bad, 1))[0]["associated_user_screen_name"], "Sam E");

    // The school outlives the change of user, so the receiver finds what was just sent.
    ASSERT_EQ(SignIn("sa12", "apple"), 0);
    auto gifts = ASK(GetGifts("avatar", good, bad))["user_gifts"];
    // Gifts are grouped by sender: one group was waiting before this test, and the new one comes
    // second.
    ASSERT_EQ(gifts.size(), 2u);
    EXPECT_EQ(gifts[1]["sender_name"], "Gwen P");
    int first = gifts[0]["gifts"][0]["id"], second = gifts[1]["gifts"][0]["id"];
    EXPECT_EQ(ASK(ReceiveMultipleGifts({first, second}, good, bad))["gifts"].size(), 2u);
    // Both were accepted in a single call, so nothing is pending any more.
    EXPECT_EQ(ASK(GetGiftAmounts(good, bad))["pending_avatar_gifts"], 0);
}

TEST_F(SchoolTest, WardrobesBeginWithThingsThatCannotBeSold) {
    ASSERT_EQ(SignIn("gwen", "draig"), 0);
    std::string items = Kelvex::GamesFramework::App::GlobalConfiguration::Now().BaseUrl + "/api/avatar/items/";
    // Asks for the wardrobe anew each time and thereby overwrites outcome and refusal. Check the
    // refusal of an earlier call before counting.
    auto count = [&](const std::string& code) {
        auto list = ASK(GetAvatarItems(items + "wardrobe", good, bad))["items"];
        return std::count_if(list.begin(), list.end(), [&](auto& item) { return item["code"] == code; });
    };
    int top = School::Looks::Named("Star Top")->id, cap = School::Looks::Named("Cap")->id;
    EXPECT_EQ(count("Curly Hair"), 1);
    ASK(SellAvatarShopItems(good, bad, top, "4AA8FF", {}));
    EXPECT_EQ(refusal, 422);
    EXPECT_EQ(count("Star Top"), 1);

    // What the app shows for a used one is what it brings.
    int before = ASK(GetCurrentCoins(good, bad))["coins"];
    // The cap costs 75. Four fifths of that, 60, come back when it is sold, which leaves 15 less
    // than before.
    EXPECT_EQ(ASK(PurchaseAvatarShopItems(good, bad, cap, {}, {}))["coin_balance"], before - 75);
    ASK(PurchaseAvatarShopItems(good, bad, cap, {}, {}));
    // What is already in the wardrobe cannot be bought again.
    EXPECT_EQ(refusal, 422);
    EXPECT_EQ(ASK(SellAvatarShopItems(good, bad, cap, {}, {}))["coin_balance"], before - 15);
    EXPECT_EQ(count("Cap"), 0);
}

TEST_F(SchoolTest, AnswersPayOnceAndMustBeSigned) {
    ASSERT_EQ(SignIn("sa12", "apple"), 0);
    std::string token = ASK(CreateGameSession("minigolf", "1013", {}, "single", {}, good, bad))["options"]["game_token"];
    Kelvex::GamesFramework::Comms::Answer answer{.QuestionId = 9000, .AnswerText = "4", .Correct = true, .Value = 3};
    // The same answer is sent twice but pays once: 60 coins and a value of 3 make 63.
    for (int i = 0; i < 2; ++i) ASK(SetAnswer(answer, token, 0, good, bad));
    EXPECT_EQ(ASK(GetCurrentCoins(good, bad))["coins"], 63);
    ASK(SetAnswer(answer, "another", 0, good, bad));
    // A token that belongs to no game session is not found, however right the answer.
    EXPECT_EQ(refusal, 404);
    // The school compares last_version with the version it holds. Nothing has been saved yet, so 4
    // is refused, while 0 fits and the saved avatar becomes version 1.
    ASK(Set3DAvatar(R"({"avatar_data": {"features": {}}, "last_version": 4})", good, bad));
    EXPECT_EQ(refusal, 422);
    EXPECT_EQ(ASK(Set3DAvatar(R"({"avatar_data": {"features": {}}, "last_version": 0})", good, bad))["version"], 1);
}

TEST_F(SchoolTest, KeepsTheBestScoreAsEachGameCountsIt) {
    auto folder = testing::TempDir() + "/school-games";
    std::filesystem::create_directories(folder + "/app");
    auto game = [](const char* id, const char* order) {
        return BundleFile::Thing::Of(id, "data", {{"type", "GameMetadata"}, {"fields", {{"GameId", id}, {"ScoreSortOrder", order}, {"Category", "Race"}, {"UsualScores", {7, 7}}}}});
    };
    // The stream is a temporary and is closed at the end of this statement, so the bundle is
    // complete before the school below reads it.
    std::ofstream(folder + "/app/games.bundle", std::ios::binary) << BundleFile::Write({game("race", "Ascending"), game("darts", "Descending")});
    // The new school is built before the assignment destroys the old one. It takes the hosts after
    // that, when the old one is gone.
    school = std::make_unique<School::Server>(folder);
    school->TakeAllHosts();
    ASSERT_EQ(SignIn("sa12", "apple"), 0);
    auto games = ASK(GetAvailableGames(good, bad))["games"];
    ASSERT_EQ(games.size(), 2u);
    // The bundle says "Race": the school gives categories in small letters.
    EXPECT_EQ(games[0]["category"], "race");
    for (auto [id, best] : {std::pair{"race", 20}, {"darts", 40}}) {
        // Of 30, 40 and 20 the ascending game keeps 20 and the descending one 40. The -1 is
        // accepted but must not count, or it would be the best score where less is better. It
        // comes first and last to try it with and without an earlier score.
        for (int score : {-1, 30, 40, 20, -1}) {
            ASK(PostScore(id, score, good, bad));
            EXPECT_EQ(refusal, 0);
        }
        EXPECT_EQ(ASK(GetGameStatistics(id, good, bad))["best_score"], best) << id;
    }
}

TEST_F(SchoolTest, APaperIsMarkedOnceHoweverOftenItIsHandedIn) {
    ASSERT_EQ(SignIn("mia", "moon"), 0);
    EXPECT_EQ(ASK(GetDraftAssessmentAnswers("1021", good))["answers"].size(), 5u);
    int before = ASK(GetCurrentCoins(good, bad))["coins"];
    int tasks = ASK(GetAvailableActivities(102, good, bad));
    // Question 5 is not among the five drafts and gets a wrong answer; 99 does not exist and is
    // ignored. That makes 5 + 1 = 6 attempted and 5 correct.
    Assessments::SaveAssessmentRequestBody paper{.answers = {{5, "no idea"}, {99, "no such question"}}, .time_taken = 500};
    auto first = ASK(SubmitAssessment("1021", paper, good));
    EXPECT_EQ(first["total_questions_attempted"], 6);
    EXPECT_EQ(first["total_questions_correct"], 5);
    paper.answers.push_back({6, "too late"});
    // Handing in again returns the first result, and the added answer changes nothing.
    EXPECT_EQ(ASK(SubmitAssessment("1021", paper, good)), first);
    // The coins are paid for the first time only, and the task leaves the list once.
    EXPECT_EQ(ASK(GetCurrentCoins(good, bad))["coins"], before + 25);
    EXPECT_EQ(ASK(GetAvailableActivities(102, good, bad)), tasks - 1);
}

TEST_F(SchoolTest, AsksNewQuestionsThatCanBeAnswered) {
    ASSERT_EQ(SignIn("sa12", "apple"), 0);
    std::string body;
    // Sends without waiting. Every reply lands in the same body, so settle before reading it.
    auto post = [&](const std::string& path, const Json& sent) {
        Http::Send({.url = "https://progression.kelvex.example/game/" + path, .method = "POST", .body = sent.dump()},
                   [&](auto& reply) { body = reply.body; });
    };
    auto questionsFor = [&](const std::string& token) {
        post("questions", {{"game_token", token}});
        Settle();
        return ParseJson(body)["questions"];
    };
    for (auto* task : {"training:maths", "training:english", "training:spelling"}) {
        std::string token = ASK(CreateGameSession("minigolf", task, {}, "single", {}, good, bad))["options"]["game_token"];
        std::set<std::string> seen;
        // The first batch must hold at least five questions, later ones at least three.
        int easy = 0, next = 5;
        for (int batch = 0; batch < 12; ++batch) {
            auto questions = questionsFor(token);
            // What belongs together comes together, and makes a batch longer.
            ASSERT_GE(int(questions.size()), next) << task;
            // While a batch is unanswered, asking again brings no more questions.
            EXPECT_TRUE(questionsFor(token).empty());
            next = 3;
            for (auto& question : questions) {
                easy += question["priority"] == "EASY";
                seen.insert(question.dump());
                int right = 0;
                for (auto& option : question["answers"])
                    right += option["isCorrect"].get<bool>() && option["body"] == question["answer"];
                EXPECT_EQ(right, 1) << question;
                EXPECT_LE(question["answers"].size(), 4u);
                post("answer", {{"question_id", question["id"]}, {"game_token", token}});
            }
            // The replies to the answers must be in before the next batch is asked for, as they
            // share body with it.
            Settle();
        }
        EXPECT_EQ(easy, 2);
        // 5 + 11 * 3 = 38 is the least that twelve batches bring. The whole question is compared,
        // with its id.
        EXPECT_GE(seen.size(), 38u);
    }
    auto fetch = [&](const std::string& path) {
        // The school must find the file in spite of the query at the end.
        Http::Send({.url = "https://content.kelvex.example" + path + "?cacheBust=1"}, [&](auto& reply) { body = reply.body; });
        Settle();
        return body;
    };
    // The first four bytes of the PNG signature. The escape ends at P, which is not a hexadecimal
    // digit.
    EXPECT_TRUE(fetch("/images/picture_questions/1f34e-7.png").starts_with("\x89PNG"));
    if (School::CanSpeak()) {
        EXPECT_GT(AudioClip::Read("word", fetch("/audio/words/Wednesday.wav"))->Length(), 0.3f);
        EXPECT_GT(AudioClip::Read("question", fetch("/audio/questions/9001.wav"))->Length(), 0.3f);
    }
}

TEST_F(SchoolTest, LetsClassmatesPlayTogether) {
    std::string cause;
    auto& gwen = Network::Client::Now();
    gwen.onDisconnected.Add([&](std::string why) { cause = why; });
    // Nobody is signed in yet, so the connection must fail.
    gwen.Connect({.application = "cars"});
    Settle();
    EXPECT_EQ(cause, "ExceptionOnConnect");

    Network::Client friendly;
    // Settle watches web requests alone, so network play needs its own wait. The machine's frames
    // do not drive the second client, which therefore gets its own here. False means that some
    // 5000 rounds were not enough.
    auto until = [&](const auto& holds) {
        for (int i = 0; i < 5000 && !holds(); ++i) {
            machine->Frame(0.01);
            friendly.BeginFrame();
            friendly.EndFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return holds();
    };
    ASSERT_EQ(SignIn("gwen", "draig"), 0) << outcome;
    // The ticket is refused once, which must show as a failed authentication; the next attempt
    // gets one.
    school->Obey({.which = "/api/multiplayer/tickets", .times = 1, .status = 401});
    gwen.Connect({.application = "cars"});
    Settle();
    EXPECT_EQ(cause, "CustomAuthenticationFailed");

    Network::Properties ourClass{{"organisation_id", Common::User::Current()->OrganisationId}};
    gwen.Connect({.application = "cars"});
    ASSERT_TRUE(until([&] { return gwen.IsConnected(); }));
    // The property must be named as searchable for FindRoom to match rooms by it.
    gwen.MakeRoom({.properties = ourClass, .searchable = {"organisation_id"}});
    ASSERT_TRUE(until([&] { return gwen.CurrentRoom(); }));
    friendly.Connect({.application = "cars"});
    ASSERT_TRUE(until([&] { return friendly.IsConnected(); }));
    friendly.FindRoom(4, ourClass);
    // One side may know of the joining before the other does, so both are waited for.
    ASSERT_TRUE(until([&] { return friendly.CurrentRoom() && gwen.CurrentRoom()->players.size() == 2; }));
    EXPECT_EQ(gwen.Me()->user, std::to_string(Common::User::Current()->Id));
    EXPECT_FALSE(friendly.IsMaster());
    EXPECT_NEAR(gwen.SharedTime(), friendly.SharedTime(), 0.5);
}

TEST(SchoolQuestionsTest, HasEnoughToAskAndOneRightAnswerToEach) {
    for (int level = 1; level <= 6; ++level) {
        std::set<std::string> texts;
        for (auto& question : School::EnglishQuestions(level)) {
            texts.insert(question.text);
            EXPECT_FALSE(question.right.empty());
        }
        EXPECT_GE(texts.size(), 40u) << level;
    }
    School::Questions questions;
    std::set<std::string> kinds;
    for (int i = 0; i < 60; ++i) {
        // Subjects alternate and levels go round from 1 to 6: i = 7 asks for maths at level 2.
        auto batch = questions.Batch(i % 2 ? "maths" : "english", 1 + i % 6, i == 0);
        EXPECT_FALSE(batch.back()["hasNext"]) << "what belongs together comes together";
        for (auto& question : batch) {
            kinds.insert(question["presentationType"]);
            int right = 0;
            std::set<std::string> bodies;
            for (auto& answer : question["answers"]) {
                right += answer["isCorrect"] && answer["body"] == question["answer"];
                bodies.insert(answer["body"]);
            }
            EXPECT_EQ(right, 1) << question;
            // A set drops duplicates, so equal sizes mean that no two options read the same.
            EXPECT_EQ(bodies.size(), question["answers"].size()) << question;
        }
    }
    EXPECT_EQ(kinds, (std::set<std::string>{"free_text", "multiple_choice"}));
}

}

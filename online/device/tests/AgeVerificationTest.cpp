/*
 * Checks how store answers turn into access granted or denied, using a fake device in place of a
 * real phone. The Google tests go through VerifyAge: the fake phone collects the callbacks, and
 * the test answers them when it likes while stepping time frame by frame. The Amazon test calls
 * RequestAmazonAgeData directly and compares the result's fields. The last test covers only the
 * parsing of scenario names and numbers.
 */
#include <gtest/gtest.h>

#include "core/build/BuildData.h"
#include "engine/device/Device.h"
#include "engine/frame/Machine.h"
#include "engine/log/Errors.h"
#include "engine/scenes/Scenes.h"
#include "online/config/GlobalConfiguration.h"
#include "online/device/age/AgeStores.h"
#include "online/device/age/AgeTestSettings.h"
#include "online/device/age/AgeTestTools.h"
#include "online/device/age/AgeVerificationManager.h"

namespace AgeVerification {

namespace {

/// A phone whose stores say what the test wants.
struct TestPhone : Device {
    // Returned for whatever address is asked; nullopt plays a store that gives no cursor.
    std::optional<Row> row;
    std::string asked;
    // Callbacks in the order of the questions, kept unanswered so that a test can reply late or to
    // an older question.
    std::vector<Callback<const std::string&>> waiting;
    bool isBroken = false;
    bool HasAppStore() const override {
        // Stands for a device call that fails; the Amazon test expects the exception to come back
        // as a failed result.
        if (isBroken) throw std::runtime_error("no answer");
        return true;
    }
    std::optional<Row> FirstRow(const std::string& address) override {
        asked = address;
        return row;
    }
    void AskAgeSignals(bool, int, Callback<const std::string&> onAnswer) override { waiting.push_back(onAnswer); }
};

struct AgeVerificationTest : testing::Test {
    std::unique_ptr<Machine> app;
    TestPhone* phone = nullptr;
    std::string heard;

    void SetUp() override {
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        auto own = std::make_unique<TestPhone>();
        // Taken before the move below: the device layer owns the phone from then on, and the tests
        // still need to reach it.
        phone = own.get();
        Device::Use(std::move(own));
        app = std::make_unique<Machine>(
            Engine::Setup{.firstScene = "empty", .dataFolder = testing::TempDir() + "/ages", .driven = true});
        // With the check switched off, VerifyAge would grant access without asking, and no
        // callback would ever be queued.
        Kelvex::GamesFramework::App::GlobalConfiguration::Now().AgeVerificationEnabled = true;
        // Makes RecordEvent return early, so the tests send no metrics.
        Kelvex::GamesFramework::App::GlobalConfiguration::Now().AgeVerificationLoggingEnabled = false;
    }
    void TearDown() override { app.reset(); }
    void Ask() {
        // Words are appended, not replaced, so a callback that runs twice or not at all shows up
        // in `heard`.
        AgeVerificationManager::VerifyAge(18, [this] { heard += "yes "; }, [this] { heard += "no "; });
    }
    void Pass(double seconds) {
        // Small steps let timers fire near their due time; 7.5 seconds take about 75 frames.
        for (; seconds > 0; seconds -= 0.1) app->Frame(0.1);
    }
};

}

TEST_F(AgeVerificationTest, GooglePlaysAnswers) {
    struct Case { const char* answer; const char* outcome; };
    // The status numbers count from 0 for VERIFIED to 5 for DECLARED. So 5 with age 9 is denied,
    // while 4, UNKNOWN, with the same age is granted. Status 2 without an age is granted because
    // there is no bound to compare, and status 3 with 18 because 18 is not below 18. Unlisted
    // numbers, errors and unreadable text keep nobody out.
    for (auto& [answer, outcome] : {
             Case{R"({"status": "SUCCESS", "userStatus": 5, "ageLower": 9})", "no "},
             {R"({"status": "SUCCESS", "userStatus": 4, "ageLower": 9})", "yes "},
             {R"({"status": "SUCCESS", "userStatus": 1, "ageLower": 13, "ageUpper": 15})", "no "},
             {R"({"status": "SUCCESS", "userStatus": 2})", "yes "},
             {R"({"status": "SUCCESS", "userStatus": 3, "ageLower": 18})", "yes "},
             {R"({"status": "SUCCESS", "userStatus": 0, "ageLower": 0})", "yes "},
             {R"({"status": "SUCCESS", "userStatus": 77, "ageLower": 3})", "yes "},
             {R"({"status": "SUCCESS", "userStatus": null, "ageLower": null, "installId": null})", "yes "},
             {R"({"status": "API_ERROR", "error": "busy", "userStatus": 1, "ageLower": 3})", "yes "},
             {"nonsense", "yes "}}) {
        heard.clear();
        Ask();
        // The last entry belongs to the question just asked; those from earlier cases stay in the
        // list.
        phone->waiting.back()(answer);
        EXPECT_EQ(heard, outcome) << answer;
    }
}

TEST_F(AgeVerificationTest, LateAnswersCountForNothing) {
    const char* child = R"({"status": "SUCCESS", "userStatus": 1, "ageLower": 9})";
    Ask();
    // Just short of the 8-second timeout, so nothing may be heard yet; the next second passes it,
    // and the timeout grants access.
    Pass(7.5);
    EXPECT_EQ(heard, "");
    Pass(1);
    EXPECT_EQ(heard, "yes ");
    // Not even for the next question.
    Ask();
    // The manager is waiting again at this point, but for the second question. This answer belongs
    // to the first and must not settle it.
    phone->waiting[0](child);
    EXPECT_EQ(heard, "yes ");
    phone->waiting[1](child);
    EXPECT_EQ(heard, "yes no ");
    // Runs well past another timeout to show that the answer stopped the timer; otherwise a
    // further word would appear.
    Pass(10);
    EXPECT_EQ(heard, "yes no ");
}

TEST_F(AgeVerificationTest, AmazonsAnswers) {
    // Some of the rows below make the store code log these errors, so they are announced
    // beforehand.
    Log::ExpectError("Failed to query Amazon Age Provider");
    Log::ExpectError("Amazon Age Provider returned a null cursor.");
    struct Case { std::optional<Device::Row> row; AgeVerificationResponseStatus status; bool applies; int lower; };
    using Status = AgeVerificationResponseStatus;
    // Ages count only after SUCCESS: APP_NOT_OWNED with an age of 3 still gives a lower bound of
    // 0, the default. SUCCESS without an age gives NO_AGE, and an age that is not a number fails
    // the whole answer. A row lacking responseStatus yields UNKNOWN, whereas the word "UNKNOWN" in
    // it yields FAILURE.
    for (auto& [row, status, applies, lower] : {
             Case{Device::Row{{"responseStatus", "SUCCESS"}, {"userStatus", "CONSENT_NOT_GRANTED"}}, Status::SUCCESS, true, NO_AGE},
             {Device::Row{{"responseStatus", "SUCCESS"}, {"userStatus", "SUPERVISED"}, {"ageLower", "13"}}, Status::SUCCESS, true, 13},
             {Device::Row{{"responseStatus", "SUCCESS"}, {"userStatus", "VERIFIED"}, {"ageLower", "18"}}, Status::SUCCESS, false, 18},
             {Device::Row{{"responseStatus", "APP_NOT_OWNED"}, {"ageLower", "3"}}, Status::APP_NOT_OWNED, false, 0},
             {Device::Row{{"userStatus", "SUPERVISED"}}, Status::UNKNOWN, false, 0},
             {Device::Row{{"responseStatus", "UNKNOWN"}}, Status::FAILURE, false, 0},
             {Device::Row{{"responseStatus", "SUCCESS"}, {"ageLower", "three"}}, Status::FAILURE, false, 0},
             {Device::Row{}, Status::FAILURE, false, 0},
             {std::nullopt, Status::FAILURE, false, 0}}) {
        phone->row = row;
        std::optional<AgeVerificationResult> result;
        AgeVerificationManager::RequestAmazonAgeData([&](const AgeVerificationResult& r) { result = r; });
        // Checked straight after the call, since the Amazon path answers before it returns.
        ASSERT_TRUE(result);
        EXPECT_EQ(result->ResponseStatus, status);
        EXPECT_EQ(result->ShouldVerifyAge, applies);
        EXPECT_EQ(result->AgeLower, lower);
    }
    // Test answers are still off here, so the address is the plain one, without an option.
    EXPECT_TRUE(phone->asked.ends_with("/getUserAgeData"));
    auto& tests = AgeVerificationBuildBehaviour::Now();
    tests.UseTestAgeApis = true;
    tests.AmazonTestScenario = AmazonAgeTestScenario::AgeVerificationNotApplicable;
    AgeVerificationManager::RequestAmazonAgeData([](const AgeVerificationResult&) {});
    EXPECT_TRUE(phone->asked.ends_with("/getUserAgeData?testOption=7"));
    phone->isBroken = true;
    std::string error;
    AgeVerificationManager::RequestAmazonAgeData([&](const AgeVerificationResult& result) { error = *result.ErrorMessage; });
    EXPECT_EQ(error, "Amazon ContentProvider call failed: no answer");
    phone->isBroken = false;
}

TEST_F(AgeVerificationTest, TestersNameAScenarioOrItsNumber) {
    // Scenarios start at 1, so 0 can stand for "not found" and is also what the untouched scenario
    // holds. "12" lies past the last of the eleven, and "child" is only part of a name.
    for (auto& [text, number] : {std::pair{"supervisedteen13to15", 4}, {"4", 4}, {"11", 11}, {"0", 0}, {"12", 0}, {"child", 0}, {"", 0}}) {
        AmazonAgeTestScenario scenario{};
        EXPECT_EQ(AgeVerificationTestConfig::TryParseScenarioId(text, scenario), number != 0) << text;
        EXPECT_EQ(int(scenario), number) << text;
    }
}

}

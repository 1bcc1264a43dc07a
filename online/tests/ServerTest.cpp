/*
 * Runs the online code against a real HTTP server inside the test process. The fixture binds a
 * loopback port, maps the hosts of the app onto it, and answers from a table the test fills. A
 * test signs somebody in, calls the API, drives frames by hand so that replies come through, and
 * then compares what the server was asked with what the callbacks collected. The handler runs on
 * the server's own threads and shares `asked`, `answers` and `lost` with the test under `mutex`.
 * Further down, plain tests without a server cover configuration, cookies and activities.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <thread>

#include "core/helpers/KelvexHelpers.h"
#include "core/text/SafeString.h"
#include "engine/base/ProcessWide.h"
#include "engine/drawing/Texture.h"
#include "engine/frame/Machine.h"
#include "engine/http/Http.h"
#include "engine/json/JsonText.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Secrets.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/records/AccountRecords.h"
#include "online/records/AchievementRecords.h"
#include "online/records/Activity.h"
#include "online/records/Answer.h"
#include "online/records/GameRecords.h"
#include "online/records/WorldRecords.h"
#include "online/requests/Cookies.h"
#include "online/requests/NetworkingUtil.h"
#include "online/signin/LoginUtility.h"
#include "online/user/User.h"
#include "online/user/UserManagement.h"
#include "online/user/UserPrefs.h"
#include "online/web/WebTransitioner.h"

using Common::User;
using Kelvex::GamesFramework::App::GlobalConfiguration;
using Synchronisation::WebAPI;

namespace {

/// A server that answers every address with what the test says, and keeps what it was asked.
struct ServerTest : testing::Test {
    struct Asked {
        // `path` takes the whole request target, so a query would be part of it, while `answers`
        // and `lost` are looked up by the path without its query.
        std::string method, path, body, cookie, xsrf;
    };
    std::vector<Asked> asked;
    // Status and body by path. A path that has no entry gets 404 and an empty body, which tests
    // use for requests that should fail.
    std::map<std::string, std::pair<int, std::string>> answers;
    /// How many more requests of an address are never answered.
    std::map<std::string, int> lost;
    // Wakes the handlers that hold a lost request, once `isOver` is set.
    std::condition_variable ending;
    bool isOver = false;
    std::mutex mutex;
    httplib::Server server;
    std::thread thread;
    std::unique_ptr<Engine::Machine> machine;

    // Order matters here: the port must be bound before it can be mapped, and the scene "empty" is
    // provided before the machine that names it as its first.
    void SetUp() override {
        auto answer = [this](const httplib::Request& request, httplib::Response& response) {
            std::unique_lock lock(mutex);
            asked.push_back({request.method, request.target, request.body, request.get_header_value("Cookie"),
                             request.get_header_value("X-XSRF-TOKEN")});
            // An unknown path starts at 0 and only sinks below, so it is answered at once. With 2,
            // the first two requests are held and the third goes through. The wait gives up the
            // mutex, so other requests are served meanwhile.
            if (lost[request.path]-- > 0) ending.wait(lock, [this] { return isOver; });
            auto found = answers.find(request.path);
            response.status = found == answers.end() ? 404 : found->second.first;
            // Goes out with every answer, a 404 too, so any finished request leaves the token. It
            // is sent encoded: `a%2Bb` stands for `a+b`, the value tests look for.
            response.set_header("Set-Cookie", "XSRF-TOKEN=a%2Bb; Path=/");
            response.set_content(found == answers.end() ? "" : found->second.second, "application/json");
        };
        server.Get(".*", answer);
        server.Delete(".*", answer);
        server.Post(".*", answer);
        server.Put(".*", answer);
        // The system picks a free port. Binding happens here rather than in the thread, because
        // the number is needed below for `MapHost`.
        int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        Engine::Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<Engine::SceneObject>>(); });
        machine = std::make_unique<Engine::Machine>(
            Engine::Setup{.firstScene = "empty", .dataFolder = testing::TempDir() + "/server-test", .driven = true});
        Engine::Http::MapHost("*", "127.0.0.1:" + std::to_string(port));
    }
    void TearDown() override {
        // The machine goes first, while lost requests are still held, so none of their late
        // answers can reach it.
        machine.reset();
        {
            std::lock_guard lock(mutex);
            // Set under the mutex, so that a handler which has just found it false can't fall
            // asleep after the notification and miss it.
            isOver = true;
        }
        ending.notify_all();
        // A server that has not begun to listen would not hear the stop.
        while (!server.is_running()) std::this_thread::yield();
        server.stop();
        // Returns when `listen_after_bind` does, and that waits for its workers. A handler still
        // held would block it, hence the notification before.
        thread.join();
    }
    // Before each frame this waits up to 400 times 5 ms, two seconds, for open requests, then
    // moves the app's clock by 0.1 s. A request that starts in one frame can thus be finished
    // before the next. With a held request every frame would take the full two seconds.
    void Frames(int count) {
        for (int i = 0; i < count; ++i) {
            for (int wait = 0; wait < 400 && Engine::Http::Outstanding(); ++wait)
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
            machine->Frame(0.1);
        }
    }
    // Starts a whole `User::Load` without callbacks. Its own requests land in `asked` as well, so
    // tests that count let some frames pass and clear the list first.
    void SignIn(int id, const std::string& cookie) {
        Common::AuthenticationParameters parameters;
        parameters.userId = id;
        parameters.cookieName = "_kelvex";
        parameters.cookieValue = cookie;
        parameters.locale = "en-GB";
        User::Load(parameters, {}, {});
    }
};

// Two equal reads of one learner share a request, but the same read after another sign-in needs
// its own, with the other cookie. So three callbacks run on two requests.
TEST_F(ServerTest, JoinsRequestsOfOneLearnerOnly) {
    answers["/api/student/profile"] = {200, R"({"first_name": "Sam"})"};
    SignIn(1, "one");
    Frames(2);
    asked.clear();
    std::string names;
    WebAPI::On<Synchronisation::Requests::ProfileResponse> show = [&](auto& profile) { names += profile.first_name; };
    WebAPI::GetProfileData(show, {});
    WebAPI::GetProfileData(show, {});
    // Signs in while the first learner's reads are still open. Their callbacks are expected to run
    // all the same, which makes the third "Sam".
    SignIn(2, "two");
    WebAPI::GetProfileData(show, {});
    Frames(2);
    EXPECT_EQ(names, "SamSamSam");
    std::vector<std::string> cookies;
    for (auto& request : asked)
        if (request.path == "/api/student/profile") cookies.push_back(request.cookie);
    // The server may take the two requests in either order, so they are sorted before comparing.
    std::sort(cookies.begin(), cookies.end());
    EXPECT_EQ(cookies, (std::vector<std::string>{"_kelvex=one", "_kelvex=two"}));
}

// Follows three reads on the app's clock. The first two requests are held, so the third request
// has to bring the answer for all three callers, and later frames must not send or answer anything
// more.
TEST_F(ServerTest, AnAnswerThatGotLostHoldsNobodyUp) {
    answers["/api/student/profile"] = {200, R"({"first_name": "Sam"})"};
    answers["/api/friendships/4"] = {200, "{}"};
    SignIn(1, "one");
    Frames(2);
    asked.clear();
    // Set after the sign-in has settled, so that both held requests are ones made by `ask`.
    lost["/api/student/profile"] = 2;
    int answered = 0;
    auto ask = [&] { WebAPI::GetProfileData([&](auto&) { ++answered; }, {}); };
    auto sent = [&] {
        // Held requests stay open while the test goes on, so a handler may be adding to `asked` at
        // this very moment.
        std::lock_guard lock(mutex);
        return std::count_if(asked.begin(), asked.end(), [](auto& request) { return request.path == "/api/student/profile"; });
    };
    // Ten frames of 0.1 s make one second for the app but take about 50 ms in truth. `Frames`
    // won't do here, as it would wait for the held requests.
    auto pass = [&](int seconds) {
        for (int i = 0; i < seconds * 10; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            machine->Frame(0.1);
        }
    };
    // The line takes its own time, whatever the app's clock says.
    auto comesToBe = [&](auto holds) {
        // Gives the server up to two real seconds while the app's clock moves by at most 400 times
        // 0.0001, or 0.04 s. Waiting therefore hardly brings the next resend nearer.
        for (int i = 0; i < 400 && !holds(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            machine->Frame(0.0001);
        }
        return holds();
    };
    auto isSent = [&](int times) { return comesToBe([&] { return sent() == times; }); };
    auto isAnswered = [&](int times) { return comesToBe([&] { return answered == times; }); };
    ask();
    pass(3);
    EXPECT_TRUE(isSent(1));
    // Three seconds after the first request this caller may still join it, but one second later a
    // second request has to be out.
    ask();
    EXPECT_EQ(answered, 0);
    pass(1);
    EXPECT_TRUE(isSent(2)) << "it does not wait with one that may be lost";
    ask();
    EXPECT_EQ(answered, 0);
    pass(2);
    EXPECT_TRUE(isSent(3)) << "nor for long with one that was sent just now";
    EXPECT_TRUE(isAnswered(3)) << "one answer serves all, once";
    // Time enough for a needless resend to show: the count must stay at 3 after the answer has
    // come.
    pass(5);
    EXPECT_EQ(sent(), 3);

    // What is asked after a write does not join what was asked before.
    lost["/api/student/profile"] = 1;
    // This read is the held one. The read after the write must go out by itself and be answered,
    // taking `answered` from 3 to 4. Had it joined the held one, the count would stay at 3.
    ask();
    WebAPI::DeclineFriendRequest(4, {}, {});
    ask();
    pass(1);
    EXPECT_TRUE(isAnswered(4));
}

// Unlike equal reads, equal writes must not be joined: two calls in a row make two DELETE
// requests, and both callbacks run.
TEST_F(ServerTest, EveryDeleteIsSent) {
    answers["/api/friendships/4"] = {200, "{}"};
    SignIn(1, "one");
    Frames(2);
    asked.clear();
    int done = 0;
    for (int i = 0; i < 2; ++i) WebAPI::DeclineFriendRequest(4, [&](auto&) { ++done; }, {});
    Frames(2);
    EXPECT_EQ(done, 2);
    EXPECT_EQ(std::count_if(asked.begin(), asked.end(), [](auto& request) { return request.method == "DELETE"; }), 2);
}

// The sign-in first fetches a page that brings the token and then posts the credentials with it.
// The token has to survive although the shared cookies are emptied before each frame.
TEST_F(ServerTest, SigningInKeepsItsOwnCookies) {
    answers["/user/sign_in"] = {200, ""};
    answers["/api/user/sessions"] = {401, R"({"error": "no"})"};
    Kelvex::Login::Credentials sam;
    sam.username = "sam";
    // A quote and a backslash show that the password is escaped when it is put into the JSON body.
    sam.password = "a\"b\\c";
    std::string refusals;
    Kelvex::Login::LoginUtility::Login(sam, Kelvex::Login::LoginType::standard_login, Kelvex::Login::LoginUtility::OnSignedIn(),
                                       [&](int code, const std::string&) { refusals += std::to_string(code); });
    // Another part of the app empties the shared cookies in between.
    for (int i = 0; i < 4; ++i) {
        Engine::Http::ClearCookies();
        Frames(1);
    }
    // The codes are strung together, so a refusal that was reported twice would read "401401".
    EXPECT_EQ(refusals, "401");
    auto post = std::find_if(asked.begin(), asked.end(), [](auto& request) { return request.method == "POST"; });
    // Stops the test here if nothing was posted, since the lines below read through the iterator.
    ASSERT_NE(post, asked.end());
    EXPECT_EQ(post->cookie, "XSRF-TOKEN=a+b") << "as this server decodes it";
    EXPECT_EQ(post->xsrf, "a+b");
    EXPECT_EQ(post->body, R"({"user":{"login":"sam","password":"a\"b\\c","login_scope":""},"login_type":"standard_login"})");
}

TEST_F(ServerTest, SigningOutForgetsTheUser) {
    SignIn(1, "one");
    Engine::SceneObject::Create("Out").Add<Kelvex::GamesFramework::Manager::WebTransitioner>().LogoutInWeb();
    EXPECT_EQ(User::Current(), nullptr);
    // The old session must not travel on with later requests, so no header may be called Cookie
    // once the user is gone.
    for (auto& [name, value] : WebAPI::GetAuthenticationHeaders()) EXPECT_NE(name, "Cookie") << value;
}

// With a plain `Secrets` in use, an account can be had again while the app runs, but `CanRemember`
// says no and nothing of it may reach the disk.
TEST_F(ServerTest, WithoutAKeyringAccountsStayInMemory) {
    using namespace Kelvex::Login;
    Engine::Secrets::Use(std::make_unique<Engine::Secrets>());
    Credentials sam;
    sam.username = "sam-in-memory";
    sam.password = "pear-in-memory";
    CredentialsUtility::AppendCredentialsEntry(sam);
    EXPECT_TRUE(CredentialsUtility::HasSavedCredentials());
    EXPECT_FALSE(CredentialsUtility::CanRemember());
    // Forces the preferences out to their file, so that a leaked account would be there to find.
    Engine::Preferences::Now().Save();
    // The directory iterator throws if the folder does not exist.
    std::filesystem::create_directories(testing::TempDir() + "/server-test");
    for (auto& file : std::filesystem::recursive_directory_iterator(testing::TempDir() + "/server-test")) {
        if (!file.is_regular_file()) continue;
        std::ifstream stream(file.path());
        std::string text((std::istreambuf_iterator<char>(stream)), {});
        // User name and password both contain "in-memory", so one search finds either.
        EXPECT_EQ(text.find("in-memory"), std::string::npos) << file.path();
    }
}

// Each callback adds to one string, so it shows which of them ran and in what order: width 3 for
// the picture, 200 for a page that is no picture, 404 for the missing sound.
TEST_F(ServerTest, FetchesPicturesAndSoundsAndSendsForms) {
    Engine::Log::ExpectError("no picture : https://x.example/page");
    auto png = Engine::Picture({3, 2}, {1, 0, 0, 1}).EncodePng();
    answers["/red"] = {200, std::string(png.begin(), png.end())};
    answers["/page"] = {200, "<html>"};
    std::string heard;
    auto onTexture = [&](std::shared_ptr<Engine::Texture> texture) { heard += std::to_string(texture->Size().x); };
    auto onError = [&](const Engine::HttpReply& reply) { heard += " " + std::to_string(reply.status); };
    using Networking::NetworkingUtilDetailedMax;
    NetworkingUtilDetailedMax::DownloadTexture("https://x.example/red", onTexture, onError);
    // Letting each download finish before the next begins is what fixes the order of the parts in
    // `heard`.
    Frames(2);
    NetworkingUtilDetailedMax::DownloadTexture("https://x.example/page", onTexture, onError);
    Frames(2);
    NetworkingUtilDetailedMax::DownloadAudio("https://x.example/none", {}, onError);
    Frames(2);
    EXPECT_EQ(heard, "3 200 404");
    Networking::NetworkingUtil::PostForm("https://x.example/page", {{"a b", "c&d"}}, {}, {}, {});
    Frames(2);
    // Names and values are both encoded: the space becomes `%20` and the ampersand `%26`, so it
    // can't be taken for the start of another field.
    EXPECT_EQ(asked.back().body, "a%20b=c%26d");
}

// Avatar and settings have no answer here and get 404. Both failures are reported, yet the load
// completes, because it does not count on those two.
TEST_F(ServerTest, LoadsTheUserWhateverTheOrder) {
    answers["/api/v2/users/7"] = {200, R"({"name": "Sam", "user_type": "student", "rank": "Rat"})"};
    answers["/api/v2/users/7/rank"] = {200, R"({"rank": "okapi", "total_coins": 12})"};
    answers["/api/features"] = {200, "{}"};
    answers["/game_api/config"] = {200, R"({"feature_flags": {"coin_ledger": true}})"};
    int loaded = 0, failed = 0;
    Common::AuthenticationParameters parameters;
    parameters.userId = 7;
    // Odd letter case on purpose: `User::Load` turns it into the language code "en-GB", which is
    // the tail of "Samen-GB" below.
    parameters.locale = "EN-gb";
    User::Load(parameters, [&] { ++loaded; }, [&](auto&) { ++failed; });
    Frames(3);
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(failed, 2);    // avatar and settings
    auto user = User::Current();
    EXPECT_EQ(user->DisplayName + user->LanguageCode, "Samen-GB");
    EXPECT_EQ(user->TotalCoins, 12);
    Kelvex::Core::UserPrefs::SetInt("zoom", 3);
    // What user 7 stored must not show up for user 8, and after `Unload` there is nothing to read
    // at all.
    SignIn(8, "");
    EXPECT_FALSE(Kelvex::Core::UserPrefs::HasKey("zoom"));
    User::Unload();
    EXPECT_FALSE(Kelvex::Core::UserPrefs::GetString("zoom"));
}

// `{1}` has no argument, since 7 fills `{0}`. The failed text is sent to the server as a single
// report with the format and the arguments it did get.
TEST_F(ServerTest, CoreReportsTextsThatCannotBeFilledAndKnowsTheUsersLocale) {
    Frames(2);
    // Drops whatever was asked during the first frames, so that the report is the one entry left.
    asked.clear();
    Utils::SafeString::Format("{0} and {1}", 7);
    Frames(2);
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].path, "/api/error");
    auto report = Engine::Json::parse(asked[0].body);
    EXPECT_EQ(report["tag"], "FormatException");
    EXPECT_EQ(report["extra"]["format_string"], "{0} and {1}");
    EXPECT_EQ(report["extra"]["supplied_args"].dump(), "[7]");
    EXPECT_FALSE(report["extra"].contains("localization_key"));

    // With nobody signed in the month comes first. `SignIn` uses "en-GB", which puts the day
    // first.
    EXPECT_EQ(KelvexHelpers::DateTime::GetLocaleDateFormat(), "MM/dd/yyyy");
    SignIn(1, "");
    EXPECT_EQ(KelvexHelpers::DateTime::GetLocaleDateFormat(), "dd/MM/yyyy");
}

// An answer goes out with the token from the latest replies and with a digest, of which the length
// alone is checked.
TEST_F(ServerTest, SignsAnswersAndSendsTheNewestToken) {
    answers["/api/user/setting"] = {200, "{}"};
    SignIn(7, "x");
    // The token comes with the replies to the sign-in's requests, so these have to be through
    // before the answer is sent.
    Frames(2);
    asked.clear();
    WebAPI::SetAnswer({.QuestionId = 17, .AnswerText = "4", .Correct = true, .Value = 3, .Elapsed = 2500}, "t1", 0, {}, {});
    Frames(2);
    // Looked up by path, as other requests may have been sent in the same frames.
    auto sent = std::find_if(asked.begin(), asked.end(),
                             [](auto& request) { return request.path == "/api/game_sessions/t1/answer"; });
    ASSERT_NE(sent, asked.end());
    EXPECT_EQ(sent->xsrf, "a+b");
    auto body = Engine::ParseJson(sent->body);
    EXPECT_EQ(body["duration"], 2500);
    EXPECT_EQ(body["digest"].get<std::string>().size(), 64u);
}

// Three calls run side by side: a readable inventory, a profile that is a web page, and a
// progression status that gets no usable reply.
TEST_F(ServerTest, ReadsInventoriesAndReportsUnreadableAnswers) {
    SignIn(7, "x");
    answers["/api/world/inventory"] = {200, R"({"items":[{"id":3,"code":"sofa"}]})"};
    answers["/api/student/profile"] = {200, "<html>"};
    std::string codes;
    int errors = 0;
    WebAPI::GetInventoryItems("house", [&](auto& items) { codes += items.at(0).code; }, {});
    WebAPI::GetProfileData([&](auto&) { ADD_FAILURE(); }, [&](int, auto&) { ++errors; });
    // Adds to the count just when the code is 0, so together with the unreadable profile the sum
    // is 2.
    WebAPI::GetProgressionStatus("https://x.example/?a=", {}, [&](int code, auto&) { errors += code == 0; });
    Frames(2);
    EXPECT_EQ(codes, "sofa");
    EXPECT_EQ(errors, 2);
}

/// The page of a hotel's network comes with a good status, whatever was asked for.
TEST_F(ServerTest, WhatCannotBeReadIsAFailure) {
    SignIn(7, "x");
    Frames(6);
    int failures = 0;
    // Takes any number and kind of arguments, so it fits success callbacks of different shapes.
    // Running it at all fails the test.
    auto good = [](auto&...) { ADD_FAILURE() << "was taken for an answer"; };
    // The status is passed on as it came, 200, although the call failed. An error with another
    // code is not counted.
    auto onError = [&](int status, const std::string&) { failures += status == 200; };
    auto onErrorDetailed = [&](int status, const std::string&, const std::string& body) {
        failures += status == 200 && body == "<html>";
    };
    using Call = std::function<void()>;
    // Pairs each address with the call that asks it, so the loop can spoil exactly that answer.
    const std::map<std::string, Call> calls = {
        {"/api/v2/games", [&] { WebAPI::GetAvailableGames(good, onError); }},
        {"/api/v2/badges/", [&] { WebAPI::GetBadges(good, onError); }},
        {"/api/v2/world/spaces", [&] { WebAPI::GetSpaces(good, onError); }},
        {"/api/world/inventory", [&] { WebAPI::GetInventoryItems("house", good, onError); }},
        {"/api/world/shop/3/purchase", [&] { WebAPI::PurchaseShopItems(good, onError, 3); }},
        {"/api/activities/4", [&] { WebAPI::GetActivity("4", [&](auto) { good(); }, onError); }},
        {"/api/activities/available", [&] { WebAPI::GetAvailableActivities(7, good, onError); }},
        {"/skills/descriptions", [&] { WebAPI::GetSkillsDescriptions({"a"}, good, onError); }},
        {"/api/notifications", [&] { WebAPI::GetNotifications(good, onErrorDetailed); }},
        {"/api/notifications/hello", [&] { WebAPI::GetNotification("hello", [&](bool) { good(); }, onErrorDetailed); }},
    };
    for (auto& [path, call] : calls) {
        answers[path] = {200, "<html>"};
        // Starting from 0 in each round makes the expected 1 mean that this call failed once, not
        // twice.
        failures = 0;
        call();
        Frames(2);
        EXPECT_EQ(failures, 1) << path;
    }
    // For this call an empty body and a JSON null are no failure but an empty table. The size
    // starts at -1, so 0 also proves that the callback ran.
    for (auto nothing : {"", "null"}) {
        answers["/skills/descriptions"] = {200, nothing};
        int size = -1;
        WebAPI::GetSkillsDescriptions({"a"}, [&](auto& found) { size = int(found.size()); }, onError);
        Frames(2);
        EXPECT_EQ(size, 0) << nothing;
    }
    // A null entry in the list is left out, and the one beside it is still read: two entries give
    // one activity.
    answers["/api/activities/available"] = {200, R"({"activities": [null, {"type": "training"}]})"};
    std::size_t count = 0;
    WebAPI::GetAvailableActivities(7, [&](auto& all) { count = all.size(); }, onError);
    Frames(2);
    EXPECT_EQ(count, 1u);
}

// A 401 leads back to the login scene just when it belongs to the learner who is signed in now,
// and once per session.
TEST_F(ServerTest, AnExpiredSessionEndsNoOther) {
    for (auto scene : {"mobile-login", "hub"})
        Engine::Scenes::Provide(scene, [] { return std::vector<std::unique_ptr<Engine::SceneObject>>(); });
    answers["/api/student/profile"] = {401, ""};
    SignIn(1, "one");
    Frames(6);
    // Asked as learner 1 but answered after learner 2 has signed in, so this 401 must leave the
    // hub in place.
    WebAPI::GetProfileData({}, {});
    SignIn(2, "two");
    Engine::Scenes::Load("hub");
    Frames(3);
    EXPECT_EQ(Engine::Scenes::ActiveName(), "hub");
    // The present child's own leads back, once.
    WebAPI::GetProfileData({}, {});
    Frames(3);
    EXPECT_EQ(Engine::Scenes::ActiveName(), "mobile-login");
    // Another 401 for the same learner. The session has already led back once, so the hub stays
    // this time.
    WebAPI::GetProfileData({}, {});
    Engine::Scenes::Load("hub");
    Frames(3);
    EXPECT_EQ(Engine::Scenes::ActiveName(), "hub");
}

// Checks how empty members are written: some records need an explicit null, others leave the
// member out.
TEST_F(ServerTest, SendsRecordsAsTheServerKnowsThem) {
    Engine::Log::ExpectError("REGISTER_TYPE is missing for");
    Kelvex::Achievements::BadgeData badge;
    badge.code = "first-steps";
    WebAPI::UpdateBadge({}, {}, badge);
    // The last member is null and is missing from the JSON expected below, unlike the badge's
    // date.
    Common::Metrics::RecordEventAWS({{"hub", 1, "opened", nullptr}}, false);
    // Has no `REGISTER_TYPE`, which causes the expected error. The event is still sent, with the
    // fields common to all payloads.
    struct Unregistered : Common::MetricsPayload {};
    auto payload = std::make_shared<Unregistered>();
    Common::Metrics::RecordEventNR("clicked", payload);
    Frames(4);
    std::map<std::string, Engine::Json> sent;
    // Parsing without exceptions, because the list also has requests with an empty body. Of
    // several requests to one path the last one counts.
    for (auto& request : asked) sent[request.path] = Engine::Json::parse(request.body, nullptr, false);
    EXPECT_TRUE(sent["/api/v2/badges/first-steps"].at("achieved_date").is_null());
    EXPECT_EQ(sent["/api/event_logging"].dump(), R"({"event":{"category":"hub","version":1,"event":"opened"}})");
    EXPECT_EQ(sent["/api/event_metrics/permanent/clicked"].at("user_type"), "NOT LOGGED IN");
    Kelvex::Games::Garden::LayoutItem sofa{.code = "sofa", .pos = {1}};
    // The whole number 1 is written as `1.0`, and children that were not set as null.
    EXPECT_EQ(Engine::StrictJson::Write(sofa), R"({"code":"sofa","pos":[1.0],"children":null})");
    // The null has to survive being read and written again, so that "not known" does not turn into
    // true or false.
    const char* untested = R"({"diagnostic_test":null,"fluency_adaptivity":true})";
    EXPECT_EQ(Engine::StrictJson::Write(Engine::StrictJson::Read<Synchronisation::Requests::Features>(untested)), untested);
}

// The table of texts is fetched when the version in the user's data changes, and again after a
// fetch that brought no table.
TEST_F(ServerTest, ANewVersionOfTheTextsIsFetched) {
    Engine::Log::ExpectError("this is no table of texts");
    const std::string file = "/zentu/production/texts-1.csv";
    answers["/zentu/production/latest_csv_filename"] = {200, "texts-1.csv"};
    answers[file] = {200, "Key,English (United Kingdom)\nHello/There,Hello\n"};
    auto fetched = [&] { return std::count_if(asked.begin(), asked.end(), [&](auto& request) { return request.path == file; }); };
    Frames(6);
    // The start of the app may have fetched the file already, so later counts are taken as
    // differences from this one.
    auto before = fetched();
    // Version 1 fetches, its repetition does not, and version 2 fetches again: two in all.
    for (float version : {1.0f, 1.0f, 2.0f}) {
        Kelvex::Core::UserManagement::OnUserDataLoaded({.localisation_version = version});
        Frames(4);
    }
    EXPECT_EQ(fetched() - before, 2);
    // What did not come is asked for again at the next sign-in.
    answers[file] = {200, "<html>"};
    // Version 3 comes twice and both times the file is unreadable, so it is asked for both times.
    // That takes the difference from 2 to 4.
    for (int i = 0; i < 2; ++i) {
        Kelvex::Core::UserManagement::OnUserDataLoaded({.localisation_version = 3});
        Frames(4);
    }
    EXPECT_EQ(fetched() - before, 4);
}

TEST(GlobalConfigurationTest, FollowsTheSite) {
    // Begins with fresh process-wide values, so the first check sees the default site, and the
    // same call at the end leaves nothing behind for other tests.
    Engine::ProcessWideValues::EmptyAll();
    auto& configuration = GlobalConfiguration::Now();
    EXPECT_TRUE(configuration.IsProdUrl());
    // A map runs in the order of its keys, not as written. That does no harm, as each `SetBaseUrl`
    // is checked by itself.
    for (auto [site, domain] : std::map<std::string, std::string>{
             {"http://www.test-new-games.x.example:99/a", "test-new-games.kelvex.example"},
             {"https://mydevice.example", "dev.kelvex.example"},
             {"https://latest.example", "test.kelvex.example"}}) {
        configuration.SetBaseUrl(site);
        EXPECT_EQ(configuration.BaseDomain, domain);
    }
    // Port and path are cut from the base address. The skills server keeps the scheme, http, but
    // is built on the derived domain.
    configuration.SetBaseUrl("http://www.test-new-games.x.example:99/a");
    EXPECT_TRUE(configuration.IsTestUrl());
    EXPECT_EQ(configuration.BaseUrl, "http://www.test-new-games.x.example");
    EXPECT_EQ(configuration.SkillsServerBaseUrl, "http://skills.test-new-games.kelvex.example");
    Engine::ProcessWideValues::EmptyAll();
}

TEST(Cookies, AreFoundInJoinedHeaders) {
    // Two cookies in one line, joined by a comma as happens with repeated headers. The value ends
    // at the semicolon and is decoded, `a%3Db` to `a=b`.
    std::string header = "XSRF-TOKEN=a%3Db; Path=/, my_kelvex_old=1; Secure";
    EXPECT_EQ(Networking::ExtractCookie(header, "XSRF-TOKEN"), "a=b");
    // Part of a cookie's name is enough: "_kelvex" finds `my_kelvex_old`.
    EXPECT_EQ(Networking::ExtractCookie(header, "_kelvex"), "1");
    EXPECT_EQ(Networking::ExtractCookie(header, "none"), "");
}

// A type that is not supported stays in the list, but `FirstAccessibleActivity` passes over it and
// gives the challenge, complete with 3 of 3.
TEST(Activities, AreReadByTheirType) {
    using Activities::Activity;
    auto all = Activity::ParseList(R"([{"type": "Tables:times"}, {"type": "Challenge", "target": 3, "correct_count": 3}])");
    ASSERT_EQ(all.size(), 2u);
    EXPECT_FALSE(all[0]->IsSupported());
    EXPECT_FALSE(all[0]->IsEnded());
    // The cast to a reference throws if the activity is of another kind, which would fail the
    // test.
    EXPECT_TRUE(dynamic_cast<Activities::ChallengeActivity&>(*Activity::FirstAccessibleActivity(all)).Complete());
}

TEST(Activities, AreOpenInEveryPartOfTheWorld) {
    using namespace Activities;
    // Fixes the clock at noon UTC, in the middle of the span from 11 to 13 o'clock.
    Engine::DateTime::SetUniversalNow({2026, 6, 10, 12, 0});
    // The tail of a JSON list. The loop puts the opening brackets and the type in front of it.
    std::string times = R"("start": "2026-06-10T11:00:00Z", "end": "2026-06-10T13:00:00Z"}])";
    // Nine hours ahead of UTC, five behind, and none. Were start and end read as local time, the
    // first two would put noon outside the span.
    for (auto* zone : {"JST-9", "EST5", "UTC0"}) {
        setenv("TZ", zone, 1);
        // Makes the C library take up the changed `TZ`. The same pair of steps after the loop goes
        // back to the machine's own zone.
        tzset();
        for (std::string type : {"contest", "Challenge"}) {
            auto task = Activity::ParseList("[{\"type\": \"" + type + "\", " + times)[0];
            EXPECT_TRUE(task->IsStarted()) << type << " " << zone;
            EXPECT_FALSE(task->IsEnded()) << type << " " << zone;
        }
    }
    unsetenv("TZ");
    tzset();
}

}

#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/frame/Inbox.h"
#include "engine/http/Http.h"
#include "engine/http/Url.h"

using namespace Engine;

namespace {

struct HttpTest : testing::Test {
    httplib::Server server;
    std::thread thread;

    void SetUp() override {
        server.Get("/hello", [](auto& request, auto& response) {
            response.set_header("Set-Cookie", "a=1; Path=/");
            response.set_content(request.get_header_value("Host") + "|" + request.get_header_value("Cookie"), "text/plain");
        });
        server.Post("/echo", [](auto& request, auto& response) { response.set_content(request.body, "text/plain"); });
        int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        Http::MapHost("*", "127.0.0.1:" + std::to_string(port));
    }
    void TearDown() override {
        ProcessWideValues::EmptyAll();
        // A server that has not begun to listen would not hear the stop.
        while (!server.is_running()) std::this_thread::yield();
        server.stop();
        thread.join();
    }
    HttpReply Ask(HttpRequest request) {
        HttpReply got;
        bool done = false;
        Http::Send(request, [&](const HttpReply& reply) { got = reply, done = true; });
        for (int i = 0; i < 1000 && !done; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            Inbox::Deliver();
        }
        return got;
    }
};

TEST_F(HttpTest, SpeaksToTheStandInUnderTheRealNameAndKeepsCookies) {
    HttpRequest request{.url = "https://www.school.example:99/hello?a=b c"};
    EXPECT_EQ(Ask(request).body, "www.school.example|");
    auto again = Ask(request);
    EXPECT_EQ(again.body, "www.school.example|a=1");
    EXPECT_EQ(again.url, request.url);
    EXPECT_EQ(again.Header("set-cookie"), "a=1; Path=/");
    request.headers = {{"Cookie", "own=2"}};
    EXPECT_EQ(Ask(request).body, "www.school.example|own=2");
    EXPECT_EQ(Ask({.url = "https://x.example/echo", .method = "POST", .body = "ŵ"}).body, "ŵ");
}

TEST_F(HttpTest, TellsWhatWentWrong) {
    auto missing = Ask({.url = "https://x.example/nowhere"});
    EXPECT_EQ(missing.outcome, HttpReply::Outcome::ProtocolError);
    EXPECT_EQ(missing.status, 404);
    Http::MapHost("*", "127.0.0.1:1");
    auto silent = Ask({.url = "https://x.example/hello"});
    EXPECT_EQ(silent.outcome, HttpReply::Outcome::ConnectionError);
    EXPECT_EQ(silent.status, 0);
    EXPECT_FALSE(silent.error.empty());
}

TEST(Url, SplitsAndRefuses) {
    auto url = Url::Parse("HTTPS://me@Www.School.example:8080/a/b?x=1%202&y=#end");
    ASSERT_TRUE(url);
    EXPECT_EQ(url->scheme + " " + url->host + " " + url->path + " " + url->fragment, "https www.school.example /a/b end");
    EXPECT_EQ(url->port, 8080);
    EXPECT_EQ(url->query, (std::vector<std::pair<std::string, std::string>>{{"x", "1 2"}, {"y", ""}}));
    for (auto wrong : {"", "/path", "http://", "a b://c", "http://x:99999", "http://x?q=%zz"})
        EXPECT_FALSE(Url::Parse(wrong)) << wrong;
    EXPECT_EQ(CleanUrl("http://a/b c%20ŵ"), "http://a/b%20c%20%C5%B5");
}

}

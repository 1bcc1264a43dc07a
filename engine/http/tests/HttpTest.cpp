/*
 * Runs the HTTP client against an httplib server that listens on a free local port, with every
 * host name mapped to it. Requests to /gate/ stay unanswered until a test opens the gate, so tests
 * can see which requests the client lets out together and which it keeps back. Callbacks run only
 * when the test's own thread calls `Inbox::Deliver`, so the helpers alternate short sleeps with
 * deliveries. The last test checks addresses alone and needs no server.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/frame/Inbox.h"
#include "engine/http/Http.h"
#include "engine/http/Url.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

struct HttpTest : testing::Test {
    httplib::Server server;
    std::thread thread;
    std::mutex mutex;
    std::condition_variable gate;
    std::vector<std::string> came;
    int now = 0, mostAtOnce = 0;
    bool isOpen = false;

    void SetUp() override {
        server.Get("/hello", [](auto& request, auto& response) {
            response.set_header("Set-Cookie", "a=1; Path=/");
            response.set_content(request.get_header_value("Host") + "|" + request.get_header_value("Cookie"), "text/plain");
        });
        server.Post("/echo", [](auto& request, auto& response) { response.set_content(request.body, "text/plain"); });
        // These are answered once the test opens the gate.
        auto wait = [this](auto& request, auto&) {
            std::unique_lock lock(mutex);
            // The match is what follows /gate/ in the path, so a test knows its requests by name.
            came.push_back(request.matches[1]);
            // `now` counts the requests held here, so the peak shows how many the client had open
            // together.
            mostAtOnce = std::max(mostAtOnce, ++now);
            // Waiting gives the mutex back, so further requests can enter while this one is held.
            gate.wait(lock, [this] { return isOpen; });
            --now;
        };
        server.Get("/gate/(.*)", wait);
        server.Post("/gate/(.*)", wait);
        // A held request keeps a thread busy. With fewer threads than the client opens requests,
        // the peak would show the server's limit and not the client's.
        server.new_task_queue = [] { return new httplib::ThreadPool(32); };
        int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        Http::MapHost("*", "127.0.0.1:" + std::to_string(port));
    }
    void TearDown() override {
        ProcessWideValues::EmptyAll();
        // Handlers still held at the gate would keep the server's threads busy, and the join below
        // would not return.
        Open();
        // A server that has not begun to listen would not hear the stop.
        while (!server.is_running()) std::this_thread::yield();
        server.stop();
        thread.join();
    }
    void Open() {
        std::lock_guard lock(mutex);
        isOpen = true;
        gate.notify_all();
    }
    /// What has come to the gate once so many have, or all that do.
    std::vector<std::string> Came(std::size_t count) {
        // Even when the count is reached at once, six rounds pass, so a request too many would
        // show up as well. A count that is never reached ends after about two seconds.
        for (int i = 0; i < 100; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(count ? 20 : 2));
            Inbox::Deliver();
            std::lock_guard lock(mutex);
            if (came.size() >= count && i > 4) break;
        }
        std::lock_guard lock(mutex);
        return came;
    }
    /// Lets the app's clock run, a frame a second.
    void Pass(int seconds) {
        for (int i = 0; i < seconds; ++i) {
            Time::BeginFrame(1);
            Http::CheckTimeouts();
        }
    }
    // Waits up to about five seconds for the reply. Without one the result is a default
    // `HttpReply`, so tests of failures also check that the error has a text.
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
    // The host comes without the port 99 of the address, and no cookie is known yet.
    EXPECT_EQ(Ask(request).body, "www.school.example|");
    auto again = Ask(request);
    EXPECT_EQ(again.body, "www.school.example|a=1");
    // The reply names the address as it was asked for, with the blank and without the local port.
    EXPECT_EQ(again.url, request.url);
    EXPECT_EQ(again.Header("set-cookie"), "a=1; Path=/");
    // A cookie header of the request's own takes the place of the kept one.
    request.headers = {{"Cookie", "own=2"}};
    EXPECT_EQ(Ask(request).body, "www.school.example|own=2");
    EXPECT_EQ(Ask({.url = "https://x.example/echo", .method = "POST", .body = "ŵ"}).body, "ŵ");
}

TEST_F(HttpTest, TellsWhatWentWrong) {
    auto missing = Ask({.url = "https://x.example/nowhere"});
    EXPECT_EQ(missing.outcome, HttpReply::Outcome::ProtocolError);
    EXPECT_EQ(missing.status, 404);
    Http::MapHost("*", "127.0.0.1:1");
    // A failed request that can wait doesn't count as a lost connection; the same one without the
    // mark does.
    Ask({.url = "https://x.example/hello", .canWait = true});
    EXPECT_TRUE(Http::IsConnected()) << "the child waits for no such answer";
    auto silent = Ask({.url = "https://x.example/hello"});
    EXPECT_FALSE(Http::IsConnected());
    EXPECT_EQ(silent.outcome, HttpReply::Outcome::ConnectionError);
    EXPECT_EQ(silent.status, 0);
    EXPECT_FALSE(silent.error.empty());
}

TEST_F(HttpTest, AnAnswerWithoutEndIsGivenUp) {
    server.Get("/endless", [](auto&, auto& response) {
        response.set_chunked_content_provider("application/octet-stream", [](std::size_t, httplib::DataSink& sink) {
            // Each call sends another mebibyte and never reports an end, so only the client can
            // finish this.
            static const std::string more(1 << 20, 'x');
            return sink.write(more.data(), more.size());
        });
    });
    auto reply = Ask({.url = "https://x.example/endless"});
    EXPECT_EQ(reply.outcome, HttpReply::Outcome::ConnectionError);
    EXPECT_FALSE(reply.error.empty());
}

TEST_F(HttpTest, WhatTheChildAskedForGoesFirstAndWritesKeepTheirOrder) {
    int done = 0;
    auto send = [&](const std::string& name, const char* method = "GET") {
        Http::Send({.url = "https://x.example/gate/" + name, .method = method}, [&](auto& reply) { done += reply.Succeeded(); });
    };
    // Of twenty unasked requests six go out. The tapped one becomes the seventh and the first
    // write the eighth, which is the most at once.
    for (int i = 0; i < 20; ++i) send("picture");
    EXPECT_EQ(Came(6).size(), 6u);
    {
        Http::Asked byATap;
        send("tapped");
    }
    EXPECT_EQ(Came(7).back(), "tapped");
    for (auto name : {"first", "second", "third"}) send(name, "POST");
    EXPECT_EQ(Came(8).back(), "first");
    Open();
    auto all = Came(24);
    EXPECT_EQ(all.size(), 24u);
    EXPECT_LT(std::find(all.begin(), all.end(), "second"), std::find(all.begin(), all.end(), "third"));
    EXPECT_EQ(mostAtOnce, 8);
    // Arriving at the gate is not yet being answered, so this goes on delivering until the
    // callbacks have run.
    for (int i = 0; i < 100 && done < 24; ++i) Came(0);
    EXPECT_EQ(done, 24);
}

TEST_F(HttpTest, NobodyWaitsForEver) {
    Time::Drive(true);
    std::string ended;
    auto send = [&](const std::string& name, int timeout = 0) {
        return Http::Send({.url = "https://x.example/gate/" + name, .timeout = timeout}, [&, name](const HttpReply& reply) {
            ended += name + ": " + reply.error + "\n";
        });
    };
    // Six requests fill the places and "queued" waits. Stopping "left" at second 2 lets it start,
    // so its limit of 3 ends at second 5. Those without a limit of their own end at second 30:
    // "silent" and three times "more", which with the two before makes six lines.
    auto stop = send("left");
    send("silent");
    send("short", 3);
    for (int i = 0; i < 3; ++i) send("more");
    send("queued", 3);
    Came(6);
    Pass(2);
    stop();
    // The limit of the last one begins only now.
    Came(7);
    Pass(1);
    EXPECT_EQ(ended, "short: Request timeout\n");
    Pass(1);
    EXPECT_EQ(ended, "short: Request timeout\n");
    Pass(1);
    EXPECT_EQ(ended, "short: Request timeout\nqueued: Request timeout\n");
    Pass(24);
    EXPECT_EQ(std::count(ended.begin(), ended.end(), '\n'), 2);
    Pass(1);
    EXPECT_EQ(std::count(ended.begin(), ended.end(), '\n'), 6);
    EXPECT_EQ(ended.find("left"), ended.npos);
    // The gate is still closed, so requests given up must be let go without the server's answer.
    for (int i = 0; i < 500 && Http::Outstanding(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    EXPECT_EQ(Http::Outstanding(), 0);
}

TEST(Url, SplitsAndRefuses) {
    auto url = Url::Parse("HTTPS://me@Www.School.example:8080/a/b?x=1%202&y=#end");
    ASSERT_TRUE(url);
    EXPECT_EQ(url->scheme + " " + url->host + " " + url->path + " " + url->fragment, "https www.school.example /a/b end");
    EXPECT_EQ(url->port, 8080);
    EXPECT_EQ(url->query, (std::vector<std::pair<std::string, std::string>>{{"x", "1 2"}, {"y", ""}}));
    // In turn: empty, relative, without a host, a blank in the scheme, a port above 65535, a
    // broken escape in the query.
    for (auto wrong : {"", "/path", "http://", "a b://c", "http://x:99999", "http://x?q=%zz"})
        EXPECT_FALSE(Url::Parse(wrong)) << wrong;
    // The present %20 doesn't become %2520, and the letter turns into its two UTF-8 bytes.
    EXPECT_EQ(CleanUrl("http://a/b c%20ŵ"), "http://a/b%20c%20%C5%B5");
}

}

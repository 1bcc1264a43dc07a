/*
 * Runs a web view against a small HTTP server of its own and checks what it paints, reports and
 * sends. SetUp maps all hosts to that server, so the tests can load addresses of a made-up school.
 * The tests then drive frames until a pixel, a texture or a message shows that the page has come.
 * The server answers on another thread, so what it notes of cookies is written and read under the
 * mutex.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/http/Http.h"
#include "engine/time/Time.h"
#include "engine/ui/tests/UiFixture.h"
#include "engine/web/WebView.h"

namespace Engine {

/// A page with one big link to the app.
struct WebViewTest : UiTest {
    httplib::Server server;
    std::thread thread;
    std::mutex mutex;
    // The first holds the Cookie header of the latest request for /pets, the second gathers them
    // all in brackets, an empty pair for a request without cookies.
    std::string cookie, cookies;

    void SetUp() override {
        UiTest::SetUp();
        server.Get("/pets", [this](const httplib::Request& request, httplib::Response& response) {
            std::lock_guard lock(mutex);
            cookie = request.get_header_value("Cookie");
            cookies += "[" + cookie + "]";
            response.set_header("Set-Cookie", "seen=1");
            response.set_content(R"(<body style="margin:0;background:#0a0">
                <a href="game://retry_load?level=2&name=Mia%20O" style="display:block;height:600px">Again</a>)",
                                 "text/html");
        });
        server.Get("/wide", [](const httplib::Request&, httplib::Response& response) {
            response.set_content("<body style='margin:0'><div style='width:900px;height:300px;"
                                 "background:linear-gradient(90deg, #fff 80%, #0a0 80%)'>", "text/html");
        });
        // The animation never ends, so new pictures are still on their way when the last test
        // drops the view.
        server.Get("/restless", [](const httplib::Request&, httplib::Response& response) {
            response.set_content("<style>@keyframes go {to {background: #00f}} body {animation: go 1s infinite; height: 900px}</style>",
                                 "text/html");
        });
        // An idle connection can keep a server thread busy for this many seconds, and the join in
        // TearDown waits for it.
        server.set_keep_alive_timeout(1);
        // Bound before the thread starts, so the port is known for the mapping below.
        int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        Http::MapHost("*", "127.0.0.1:" + std::to_string(port));
    }
    void TearDown() override {
        UiTest::TearDown();
        while (!server.is_running()) std::this_thread::yield();
        // Stopping a server that doesn't run yet does nothing, and the join would then wait for
        // ever; hence the wait above.
        server.stop();
        thread.join();
    }
    // Gives up after 6000 frames, which is at least 30 seconds. The condition is asked once more
    // at the end, so it must stay true once it has been met.
    bool FramesUntil(const std::function<bool()>& holds) {
        for (int i = 0; i < 6000 && !holds(); ++i) {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        return holds();
    }
};

TEST_F(WebViewTest, ShowsPagesThatTalkToTheApp) {
    auto& view = With<WebView>("page", *canvas, {400, 300});
    view.schemes = {"game"};
    std::string started, heard;
    view.onPageStarted.Add([&](std::string address) { started = address; });
    // An error lands in the same string as a message, so it ends the wait below and shows up in
    // the comparison.
    view.onPageError.Add([&](int, std::string error) { heard = error; });
    view.onMessage.Add([&](const WebMessage& message) {
        heard = message.scheme + " " + message.path + " " + message.arguments.at("level") + " " + message.arguments.at("name");
    });
    WebView::SetCookie("https://www.school.example", "_kelvex", "abc");
    view.Load("https://www.school.example/pets");
    // The green of #0a0 is 170/255, about 0.67, just above the bound.
    auto isGreen = [&] { return view.texture && view.texture->Read().At(200, 5).g > 0.6f; };
    ASSERT_TRUE(FramesUntil(isGreen)) << heard;
    // The lock is a temporary that lasts until the comparison is done.
    EXPECT_EQ((std::lock_guard(mutex), cookie), "_kelvex=abc");
    EXPECT_EQ(started, "https://www.school.example/pets");
    EXPECT_TRUE(FramesUntil([&] {
        if (heard.empty()) Tap({640, 360});
        return !heard.empty();
    }));
    EXPECT_EQ(heard, "game retry_load 2 Mia O");
}

TEST_F(WebViewTest, WidePagesAreSeenWhole) {
    auto& view = With<WebView>("page", *canvas, {400, 300});
    view.overview = true;
    view.Load("https://www.school.example/wide");
    EXPECT_TRUE(FramesUntil([&] {
        // Without a viewport tag the page is measured as 980 wide, not 900. Fitted to 400, its
        // green part runs from about 294 to 367, so 350 hits it; at full size that point would be
        // white. White has much green too, hence the bound on red.
        auto colour = view.texture ? view.texture->Read().At(350, 290) : Colour();
        return colour.g > 0.6f && colour.r < 0.1f;
    }));
}

/// On a phone pages are as sharp as the screen, their letters as large as in its browser, and taps hit.
TEST_F(WebViewTest, PagesSuitSmallSharpScreens) {
    Screen::Now().Open({.size = {1920, 1080}, .dpi = 480});
    server.Get("/phone", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("<meta name=viewport content='width=device-width'><body style='margin:0'><script>"
                             "document.write(`<a style='position:fixed;right:0;bottom:0;width:50px;height:50px;background:#0a0' "
                             "href='game://wide?${innerWidth}'>x</a>`)</script>", "text/html");
    });
    auto& view = With<WebView>("page", *canvas, {400, 300});
    view.overview = true;
    view.schemes = {"game"};
    std::string heard;
    view.onMessage.Add([&](const WebMessage& message) { heard = message.arguments.begin()->first; });
    view.Load("https://www.school.example/phone");
    EXPECT_TRUE(FramesUntil([&] {
        // The view reaches 200 by 150 units from its centre, so this is 5 units inside the lower
        // right corner, where the link sits. A unit is 1.5 screen pixels here.
        if (heard.empty()) Tap(Vec2(960, 540) + Vec2(195, -145) * 1.5f);
        return !heard.empty();
    }));
    // The view is 600 screen pixels wide, and at 480 dpi three of them make one pixel of the page.
    EXPECT_EQ(heard, "200");
    ASSERT_TRUE(view.texture);
    EXPECT_EQ(view.texture->Size(), Int2(600, 450));
    Screen::Now().Open({.size = {1280, 720}, .dpi = 160});
}

/// Pages of one sign-in belong together, and the next child gets nothing of them.
TEST_F(WebViewTest, CookiesLastForOneVisit) {
    auto visit = [&] {
        auto& view = With<WebView>("page", *canvas, {400, 300});
        view.Load("https://www.school.example/pets");
        EXPECT_TRUE(FramesUntil([&] { return view.texture && view.texture->Read().At(200, 5).g > 0.6f; }));
        Destroy(view.Object());
        Frame();
    };
    WebView::ForgetCookies();
    WebView::SetCookie("https://www.school.example", "_kelvex", "sam");
    visit();
    visit();
    WebView::ForgetCookies();
    visit();
    std::lock_guard lock(mutex);
    // The server's own cookie comes back on the second visit, and the order of the two is left
    // open. The third visit sends nothing.
    EXPECT_TRUE(cookies == "[_kelvex=sam][_kelvex=sam; seen=1][]" || cookies == "[_kelvex=sam][seen=1; _kelvex=sam][]") << cookies;
}

/// Whoever turns the device and leaves at once: the page still has a question to answer.
TEST_F(WebViewTest, PagesThatAreLeftPaintNoMore) {
    Time::Drive(false);
    auto show = [&](const char* address) -> WebView& {
        auto& view = With<WebView>("page", *canvas, {400, 300});
        view.overview = true;
        view.Load(address);
        EXPECT_TRUE(FramesUntil([&] { return view.texture != nullptr; }));
        return view;
    };
    for (int i = 0; i < 6; ++i) {
        auto& view = show("http://school.example/restless");
        // A new size followed by a single frame leaves the page little time to settle before it is
        // destroyed.
        view.Box().SetSize({300, 400});
        Frame();
        Destroy(view.Object());
        Frame();
    }
    // After six pages left midway, another one must still come up.
    show("http://school.example/pets");
    Time::Drive(true);
}

}

// What once ended the app, held it up for good or gave away a child's data. Each test names its fault.
#include <gtest/gtest.h>
#include <httplib.h>

#include <filesystem>
#include <thread>

#include "engine/content/Assets.h"
#include "engine/content/BundleFile.h"
#include "engine/drawing/Screen.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextInput.h"
#include "engine/web/WebView.h"
#include "tools/look/Child.h"

using namespace Engine;

namespace {

void SignIn(Child& child) {
    child.WaitToSee("Sign in");
    child.Press("Sign in");
    child.Type("sa12", "User name");
    child.Type("apple", "Password");
    child.Press("Let's go!");
}

/// A word from right to left had more places for the caret than letters, and the next letter was written beside the text.
TEST(Robust, TakesTextFromRightToLeft) {
    Child child;
    child.Open();
    child.WaitToSee("Sign in");
    child.Press("Sign in");
    child.Press("User name");
    Input::FeedText("שלום");
    child.Wait(0.1);
    auto field = World::Now().Find("UserName");
    auto corners = Rectangle::Of(*field)->WorldCorners();
    child.Tap({corners[2].x - 20, (corners[0].y + corners[2].y) / 2});
    Input::FeedText("a");
    child.Wait(0.1);
    EXPECT_EQ(field->Find<TextInput>()->GetText().size(), 9u);
}

/// A canvas never reached some sizes, and the page of accounts laid itself out again for ever.
TEST(Robust, TakesAnyWindowSizeBeforeTheAccounts) {
    Child::Start start;
    start.screen = {1366, 768};
    Child child(start);
    child.Open();
    SignIn(child);
    child.WaitToSee("Yes please!");
    child.Press("Yes please!");
    child.Wait(1);
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    for (int i = 1; i <= 30; ++i) {
        Screen::Now().Resize({1366 + i * 7, 768 + i * 2});
        child.Wait(0.04);
    }
    EXPECT_TRUE(child.Sees("Who's playing?"));
}

/// A sound that was cut off on its way claims to last for ever; unpacking it threw out of the frame loop.
TEST(Robust, UnpacksACutSound) {
    auto file = BundleFile::Open(Assets::BesideProgram() + "/app/ui.bundle");
    int sounds = 0;
    for (auto& entry : file->Entries()) {
        if (entry.kind != "sound") continue;
        ++sounds;
        try {
            auto clip = AudioClip::Read("cut", std::string(entry.bytes.begin(), entry.bytes.end() - std::ptrdiff_t(entry.bytes.size() / 20)));
            EXPECT_LT(clip->Length(), 1000) << entry.name;
            clip->Unpack();
        } catch (const ReadError&) {
            // To refuse it is as good.
        }
    }
    EXPECT_GT(sounds, 0);
}

/// An answer that could not be read reached nobody, and the hedgehog ran for ever.
TEST(Robust, TellsWhenTheUsersDataCannotBeRead) {
    Child child;
    child.TheSchool().Obey({.which = "GET /game_api/config", .body = "<html>Please sign in to this network</html>"});
    child.Open();
    SignIn(child);
    EXPECT_NO_THROW(child.WaitToSee("Try again", 60));
}

/// Pages of the next child still came with the cookies of the one before.
TEST(Robust, ForgetsTheCookiesOfTheLastChild) {
    httplib::Server site;
    std::mutex mutex;
    std::vector<std::string> cookies;
    site.Get("/page", [&](const httplib::Request& request, httplib::Response& response) {
        std::lock_guard lock(mutex);
        cookies.push_back(request.get_header_value("Cookie"));
        response.set_content("Hello", "text/html");
    });
    int port = site.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { site.listen_after_bind(); });
    {
        Child child;
        child.Open("showroom");
        Http::MapHost("school.example", "127.0.0.1:" + std::to_string(port));
        auto visit = [&] {
            auto& object = SceneObject::Create("Page", &World::Now().Find<Canvas>()->Object());
            auto& view = object.Add<WebView>();
            Rectangle::Of(object)->SetSizeDelta({300, 300});
            view.Load("https://school.example/page");
            child.Wait(3);
            Destroy(object);
            child.Wait(0.1);
        };
        WebView::SetCookie("https://school.example", "_kelvex", "sam");
        visit();
        WebView::ForgetCookies();
        visit();
    }
    while (!site.is_running()) std::this_thread::yield();
    site.stop();
    thread.join();
    EXPECT_EQ(cookies, (std::vector<std::string>{"_kelvex=sam", ""}));
}

}

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/frame/Machine.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "online/config/GlobalConfiguration.h"
#include "online/start/AppConfiguration.h"

namespace Kelvex::GamesFramework::App {

namespace {

// Replaces just the build kind, the one device answer on which the handling of a host option
// depends.
struct TestDevice : Engine::Device {
    bool isDevelopment = true;
    bool IsDevelopmentBuild() const override { return isDevelopment; }
};

struct AppConfigurationTest : testing::Test {
    std::string logged;
    std::unique_ptr<Engine::Machine> app;
    TestDevice* device = nullptr;

    void SetUp() override {
        // The machine opens this scene by name, so it has to be provided first.
        Engine::Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<Engine::SceneObject>>(); });
        app = std::make_unique<Engine::Machine>(
            Engine::Setup{.firstScene = "empty", .dataFolder = testing::TempDir() + "/links", .driven = true});
        auto own = std::make_unique<TestDevice>();
        // The pointer is taken before ownership moves to the engine, so tests can still flip the
        // flag; it holds only while this device is in use.
        device = own.get();
        Engine::Device::Use(std::move(own));
        Engine::Log::Listen([this](const Engine::Log::Entry& entry) { logged += entry.message + "\n"; });
    }
    void TearDown() override { app.reset(); }

    /// The site that the app talks to after a link.
    std::string SiteAfter(const std::string& link) {
        // Reset before each link, so an ignored link shows as the unchanged home address and no
        // case depends on the one before.
        GlobalConfiguration::Now().SetBaseUrl("https://www.kelvex.example");
        Engine::World::Now().Find<AppBridge>()->ReceiveIncomingUrl(link);
        return GlobalConfiguration::Now().BaseUrl;
    }
};

}

TEST_F(AppConfigurationTest, OnlyTheProductsOwnSitesMoveTheApp) {
    const std::string home = "https://www.kelvex.example";
    struct Case { const char* link; std::string development, released; };
    // The two columns differ only for "host=evil.example", which a development build accepts.
    // "notkelvex.example" merely ends in the product's name and "kelvex.example.evil.example"
    // merely begins with it, so neither counts as its own. The second case shows that the link's
    // scheme is kept.
    for (auto& [link, development, released] : {
             Case{"https://test.kelvex.example/qr", "https://test.kelvex.example", "https://test.kelvex.example"},
             {"http://www.kelvex.example/", "http://www.kelvex.example", "http://www.kelvex.example"},
             {"https://notkelvex.example/qr", home, home},
             {"https://kelvex.example.evil.example/qr", home, home},
             {"kelvex3d://x?host=test.kelvex.example", "https://test.kelvex.example", "https://test.kelvex.example"},
             {"kelvex3d://x?host=evil.example", "https://evil.example", home},
             {"kelvex3d://x?host=%zz", home, home},
             {"no link at all", home, home}}) {
        device->isDevelopment = true;
        EXPECT_EQ(SiteAfter(link), development) << link;
        device->isDevelopment = false;
        EXPECT_EQ(SiteAfter(link), released) << link;
    }
}

TEST_F(AppConfigurationTest, LogsKeepWhatLinksCarryToThemselves) {
    SiteAfter("https://www.kelvex.example/qr?c2VjcmV0#bW9vbg==");
    SiteAfter("https://www.kelvex.example/user/auth/clever?code=secretgrant");
    // The QR link is kept whole, with query and fragment, and the sign-in link that came after it
    // doesn't replace it.
    EXPECT_EQ(AppConfiguration::QRDeepLinkUrl(), "https://www.kelvex.example/qr?c2VjcmV0#bW9vbg==");
    EXPECT_TRUE(AppConfiguration::CleverOrWondeLogin());
    // Shows that the link was logged at all; on an empty log the checks below would pass without
    // proving anything.
    EXPECT_NE(logged.find("https://www.kelvex.example/user/auth/clever"), std::string::npos);
    for (const char* secret : {"c2VjcmV0", "bW9vbg", "secretgrant"})
        EXPECT_EQ(logged.find(secret), std::string::npos) << secret;
}

}

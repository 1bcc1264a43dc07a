#pragma once
#include <string>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/http/Url.h"

namespace Kelvex::GamesFramework::App {

/// Hears of links: the one that opened the app and those that reach it later.
class AppBridge : public Engine::Component {
public:
    using OnUri = Engine::Callback<const std::string&>;

    /// The launch link, or the empty text.
    static std::string GetLaunchUri();
    void SubscribeForNewUris(OnUri callback) { _uriCallbacks.push_back(std::move(callback)); }
    void ReceiveIncomingUrl(const std::string& url);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    std::vector<OnUri> _uriCallbacks;
    DESCRIBE(AppBridge, (Component), ReceiveIncomingUrl)
};

/// Applies links. One of the product's site moves the app to that site and may carry a sign-in; a developer's
/// ("kelvex3d://x?scene=showroom") sets options. Links may hold passwords: logs show them without their query.
class AppConfiguration : public Engine::Component {
public:
    using Needs = Engine::Companions<AppBridge>;
    static constexpr const char* QUERYSTRING_KEY_HOST = "host";
    static constexpr const char* QUERYSTRING_KEY_WEBVIEWDEBUG = "debugwebview";
    static constexpr const char* QUERYSTRING_KEY_ARBITRARY_SCENE = "scene";
    static constexpr const char* QUERYSTRING_KEY_ARBITRARY_GAME = "game";

    /// A single-sign-on link has arrived since the app started.
    static bool CleverOrWondeLogin();
    /// The last QR sign-in link; whoever uses it empties it.
    static std::string& QRDeepLinkUrl();

    static void LoadAppConfiguration();
    void SetOptions(const std::string& link);
    DESCRIBE(AppConfiguration, (Component))
};

}

#pragma once
#include "engine/describe/Type.h"
#include "online/user/User.h"

namespace Kelvex::GamesFramework::App {

/// Signs in with a session that a web page handed over, and opens the hub.
class HubEntry {
public:
    /// Until it goes well, an error screen offers to try again, for as long as the owner lives; a session that is over
    /// leads to signing in. `onSignedIn` runs first.
    static void Load(Engine::Component& owner, const ::Common::AuthenticationParameters& parameters,
                     const std::string& retryLabel, Engine::Callback<> onSignedIn = {});
};

/// Takes the session from the page that the app itself runs in.
class WebGLTransitionBridge : public Engine::Component {
public:
    void ShowGamesChooser(std::string session);
    DESCRIBE(WebGLTransitionBridge, (Component), ShowGamesChooser)
};

}

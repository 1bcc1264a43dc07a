/*
 * Turns session parameters into a loaded user and then moves on to the hub. A failure either signs
 * out or opens an error screen whose button calls Load again with the same arguments. The bridge
 * feeds a session that arrives as JSON into the same path.
 */
#include "online/web/HubEntry.h"

#include "core/errors/ErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/scenes/KelvexCore.h"
#include "engine/json/JsonText.h"
#include "engine/time/Time.h"
#include "online/web/WebTransitioner.h"

namespace Kelvex::GamesFramework::App {

using ::Common::AuthenticationParameters;
using ::Common::User;

namespace {
constexpr int sessionIsOver = 401;
}

void HubEntry::Load(Engine::Component& owner, const AuthenticationParameters& parameters, const std::string& retryLabel,
                    Engine::Callback<> onSignedIn) {
    // The caller's callback comes before the change of scene, while the current scene is still
    // there.
    auto loaded = [onSignedIn] {
        onSignedIn();
        KelvexCore::Scenes::TransitionToVovez();
    };
    // Everything but the owner is captured by value, because the reply can come after Load has
    // returned and its reference parameters are gone.
    auto failed = [=, &owner](int code, const std::string& error) {
        // Trying again with the same expired session could not help, so 401 skips the error
        // screen.
        if (code == sessionIsOver) return Manager::WebTransitioner::SignOut();
        auto again = [=, &owner] { Load(owner, parameters, retryLabel, onSignedIn); };
        ::Common::Components::ErrorScreen::DisplayErrorScreen(error, retryLabel, {&owner, again});
    };
    User::Load(parameters, {&owner, loaded}, {}, {&owner, failed});
}

void WebGLTransitionBridge::ShowGamesChooser(std::string session) {
    // The page may have left the app paused.
    Engine::Time::SetScale(1);
    HubEntry::Load(*this, Engine::StrictJson::Read<AuthenticationParameters>(session), ScriptLocalization::Buttons::Retry());
}

REGISTER_TYPE(WebGLTransitionBridge)

}

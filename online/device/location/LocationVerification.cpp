/*
 * Asks the web service whether the app may be used at the device's location, at launch, sign-in
 * and sign-up. Each of the three entry points goes through VerifyLocation, which turns the
 * service's reply into a success or failure callback. A failure opens a popup; for sign-in and
 * sign-up its button also signs the person out. The manager is made before the first scene, and
 * Instance relies on that.
 */
#include "online/device/location/LocationVerification.h"

#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"
#include "online/start/EngineStarter.h"
#include "online/web/WebTransitioner.h"

namespace LocationVerification {

using Kelvex::GamesFramework::Manager::WebTransitioner;

namespace {

// HTTP's "Forbidden", the one error code that counts as a no.
constexpr int refused = 403;

void MakeManager() {
    auto& object = SceneObject::Create("LocationVerifierManager");
    KeepAcrossScenes(object);
    auto& manager = object.Add<LocationVerifierManager>();
    Kelvex::GamesFramework::App::OnAppStarting().Add({&manager, [&manager] { manager.OnAppLaunched({}, {}); }});
}

/// Signs out and goes on, once the learner has read why.
Callback<> AfterReading(const char* eventName, Callback<> onBlocked) {
    // The name is held as a bare pointer until the service has replied, so it has to be a string
    // literal or something else that lives as long.
    return [eventName, onBlocked] {
        LocationVerifierManager::SpawnPopup(eventName, [onBlocked] {
            WebTransitioner::SignOut();
            onBlocked();
        });
    };
}

}

// Unlike the age manager, this one is not made on demand: the result of Find is dereferenced
// unchecked, so MakeManager must have run.
LocationVerifierManager& LocationVerifierManager::Instance() { return *World::Now().Find<LocationVerifierManager>(); }

void LocationVerifierManager::OnAppLaunched(Callback<> onVerified, Callback<> onBlocked) {
    VerifyLocation("launch", onVerified, [onBlocked] {
        // The popup's button has no action here, and onBlocked runs right after the popup is
        // opened, without waiting for it to be read.
        SpawnPopup("launch", {});
        onBlocked();
    });
}
void LocationVerifierManager::OnAppSignIn(Callback<> onVerified, Callback<> onBlocked) {
    VerifyLocation("sign_in", onVerified, AfterReading("sign_in", onBlocked));
}
void LocationVerifierManager::OnSignUp(Callback<> onVerified, Callback<> onBlocked) {
    VerifyLocation("sign_up", onVerified, AfterReading("sign_up", onBlocked));
}

void LocationVerifierManager::VerifyLocation(const std::string& eventName, Callback<> onSuccess, Callback<> onFailure) {
    ::Synchronisation::WebAPI::VerifyLocation(
        eventName, [onSuccess](const std::string&) { onSuccess(); },
        [onSuccess, onFailure](int code, const std::string&) { (code == refused ? onFailure : onSuccess)(); });
}

void LocationVerifierManager::SpawnPopup(const std::string& eventName, Callback<> buttonAction) {
    // With no template there is no button to wait for, so the sign-out that follows a refusal
    // happens immediately.
    if (!HasPopupTemplate()) return buttonAction();
    LocationVerifierPopup::Make(*PopupTemplate()).Initialise(eventName, buttonAction);
}

void LocationVerifierComponent::Verify() {
    auto& manager = LocationVerifierManager::Instance();
    Callback<> approved(this, [this] { onApproved(); }), blocked(this, [this] { onBlocked(); });
    switch (verifierEvent) {
        case LocationVerifierEvent::launch: return manager.OnAppLaunched(approved, blocked);
        case LocationVerifierEvent::sign_in: return manager.OnAppSignIn(approved, blocked);
        case LocationVerifierEvent::sign_up: return manager.OnSignUp(approved, blocked);
    }
}

REGISTER_TYPE(LocationVerifierManager)
REGISTER_TYPE(LocationVerifierComponent)
BEFORE_FIRST_SCENE(MakeManager)

}

void LocationVerifierPopup::Initialise(const std::string& eventName, const Engine::Callback<>& buttonAction) {
    // "sign_in" gives "LocationVerification/Popup_sign_in_Message" and
    // "LocationVerification/Popup_sign_in_Button"; the words do not depend on the store.
    auto term = "LocationVerification/Popup_" + eventName;
    Show(term + "_Message", term + "_Button", buttonAction);
}

REGISTER_TYPE(LocationVerifierPopup)

#pragma once
#include "engine/content/Assets.h"
#include "online/device/VerificationPopup.h"

/// Whether the app may be used where the device is. Only a plain "no" of the access-check service counts; whatever else goes
/// wrong, the learner goes on.
namespace LocationVerification {
using namespace Engine;

enum class LocationVerifierEvent { launch, sign_in, sign_up };
DESCRIBE_ENUM(LocationVerifierEvent, launch, sign_in, sign_up)

/// Asks the service at three moments. After a "no" the learner is told, signed out, and `onBlocked` runs; at launch nothing
/// more can be done.
class LocationVerifierManager : public Component {
public:
    static constexpr const char* POPUP_TEMPLATE_NAME = "LocationVerificationPopup";
    static LocationVerifierManager& Instance();

    void OnAppLaunched(Callback<> onVerified, Callback<> onBlocked);
    void OnAppSignIn(Callback<> onVerified, Callback<> onBlocked);
    void OnSignUp(Callback<> onVerified, Callback<> onBlocked);

    static void VerifyLocation(const std::string& eventName, Callback<> onSuccess, Callback<> onFailure);
    static void SpawnPopup(const std::string& eventName, Callback<> buttonAction);
    static Ref<SceneObject> PopupTemplate() { return Assets::FindTemplate(POPUP_TEMPLATE_NAME); }
    static bool HasPopupTemplate() { return bool(PopupTemplate()); }

private:
    DESCRIBE(LocationVerifierManager, (Component))
};

/// Checks one of the moments; scenes wire it.
class LocationVerifierComponent : public Component {
public:
    Event<> onApproved, onBlocked;
    void Verify();

private:
    LocationVerifierEvent verifierEvent = LocationVerifierEvent::launch;
    DESCRIBE(LocationVerifierComponent, (Component), verifierEvent, onApproved, onBlocked, Verify)
};

}

class LocationVerifierPopup : public Kelvex::VerificationPopup {
public:
    static LocationVerifierPopup& Make(const Engine::SceneObject& original) {
        return *Open(original).Find<LocationVerifierPopup>();
    }
    void Initialise(const std::string& eventName, const Engine::Callback<>& buttonAction);
    DESCRIBE(LocationVerifierPopup, (VerificationPopup))
};

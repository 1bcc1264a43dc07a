#pragma once
#include "core/collections/CollectionLoader.h"
#include "core/ui/Orientation.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/signin/Credentials.h"

/// The accounts that this device remembers, as buttons, and the question whether to remember another.
namespace Kelvex::Login {
using namespace Engine;

/// One remembered account.
class LoginPresetButton : public Component {
public:
    void SetUp(const Credentials& credentials, Colour colour);
    void ButtonHandler();
    void RemoveUserButtonHandler();
    void SetRemoveUserButtonActive(bool active);

    /// The bundle with the ranks' pictures; the scene has a loader for it.
    static constexpr const char* ANIMAL_RANKS_BUNDLE_NAME = "animal-ranks";

private:
    void ShowRank();

    Ref<Text> usernameText;
    Ref<Image> avatar;
    Ref<SceneObject> removeUserButton;
    Ref<Button> loginButton;
    /// Shown until the rank's picture is there.
    Ref<SceneObject> loadingSpinner;
    Ref<SpriteCollectionLoader> _ranks;
    Credentials _credentials;
    DESCRIBE(LoginPresetButton, (Component), usernameText, avatar, removeUserButton, loginButton, loadingSpinner,
             ButtonHandler, RemoveUserButtonHandler)
};

/// "Who is playing?"
class LoginPresetsScreen : public Component {
public:
    static constexpr int MAX_SAVED_USERS = 10;

    void ShowScreen(std::vector<Credentials> accounts);
    void EnterManageAccountsMode() { SetMode(true); }
    void ExitManageAccountsMode();
    void AddNewUserButtonHandler();
    /// Puts the button for another account last, green while there is room for one.
    void CheckMaxSavedUsers();

private:
    void SetMode(bool manage);

    Ref<Kelvex::Common::OrientationSwitchDetector> orientationDetector;
    Ref<SceneObject> buttonsParent;
    Ref<LoginPresetButton> buttonTemplate;
    Ref<SceneObject> manageAccountsButton, doneManagingButton;
    Ref<Text> whosPlayingText, manageWhoUsesAppText;
    Ref<SceneObject> addUserButton;
    Ref<Graphic> addUserButtonImage;
    Colour addUserGreenColor{0, 1, 0, 1}, addUserGreyColor{0.5f, 0.5f, 0.5f, 1};
    Ref<SceneObject> loginScreen, firstScreen, signUpButton, playAsGuestButton;
    std::vector<Colour> colors;
    std::vector<Ref<LoginPresetButton>> loginPresetButtons;
    DESCRIBE(LoginPresetsScreen, (Component), orientationDetector, buttonsParent, buttonTemplate, manageAccountsButton,
             doneManagingButton, whosPlayingText, manageWhoUsesAppText, addUserButton, addUserButtonImage,
             addUserGreenColor, addUserGreyColor, loginScreen, firstScreen, signUpButton, playAsGuestButton, colors,
             EnterManageAccountsMode, ExitManageAccountsMode, AddNewUserButtonHandler, CheckMaxSavedUsers)
};

/// Moves the account buttons between the containers for an upright and a lying device.
class LoginPresetsOrientationListener : public Kelvex::Common::OrientationListener {
public:
    void SetOrientation(bool isPortrait) override;

private:
    Ref<SceneObject> portrait, landscape;
    DESCRIBE(LoginPresetsOrientationListener, (Component), portrait, landscape)
};

/// Asks whether the device shall remember the account that has just signed in, then opens the hub.
class SaveCredentialsQuestionScreen : public Component {
public:
    /// For an account that has just signed in. One that the device knows is refreshed, another one is asked about where
    /// that makes sense: then this page leads on to the hub, and it returns true.
    bool ShowIfNew(Credentials credentials);
    void ShowScreen(const Credentials& credentials);
    void YesButtonHandler();
    void NoButtonHandler();

private:
    std::vector<Ref<SceneObject>> loginScreens;
    Credentials _cachedCredentials;
    DESCRIBE(SaveCredentialsQuestionScreen, (Component), loginScreens, YesButtonHandler, NoButtonHandler)
};

}

#pragma once
#include "core/ui/KelvexButton.h"
#include "engine/ui/Text.h"
#include "online/web/WebTransitioner.h"

namespace Synchronisation::Requests { struct FamilyCredentials; struct WebUser; }

/// What a signed-in parent finds: the children's logins, and a reminder to confirm the e-mail address.
namespace Kelvex::Login {
using namespace Engine;

/// A child's card: shows the login, and signs the child in.
class ChildLoginDisplay : public Component {
public:
    std::string FirstName, LastName, AnimalRank, Username, Password;

    void SetUp(const std::string& firstName, const std::string& lastName, const std::string& animalRank,
               const std::string& username, const std::string& password);
    void LoginButtonHandler();

private:
    Ref<Text> nameText, usernameText, passwordText;
    DESCRIBE(ChildLoginDisplay, (Component), nameText, usernameText, passwordText, LoginButtonHandler)
};

/// An empty place among the cards, from which another child is added.
class AddChildDisplay : public Component {
public:
    Ref<::Common::Components::KelvexButton> addKidsButton;
    void AddKidsButtonHandler() { webTransitioner->TransitionToFamilyPage(); }

private:
    Ref<GamesFramework::Manager::WebTransitioner> webTransitioner;
    DESCRIBE(AddChildDisplay, (Component), addKidsButton, webTransitioner, AddKidsButtonHandler)
};

/// Up to three children with their logins.
class ChildrenCredentialsPanel : public Component {
public:
    /// Fetches and shows them; called each time the family screen is shown.
    void DisplayChildCredentials();
    /// Remembers all of them on this device.
    void SaveAllButtonHandler();

private:
    void Show(const ::Synchronisation::Requests::FamilyCredentials& family);

    Ref<SceneObject> loginDisplaysParent;
    Ref<ChildLoginDisplay> loginDisplayTemplate;
    Ref<AddChildDisplay> addChildDisplayTemplate;
    Ref<SceneObject> lessThanThreeKidsText, threeKidsText;
    Ref<Button> saveAllButton, playYourKidsButton;
    std::vector<Ref<ChildLoginDisplay>> loginDisplays;
    DESCRIBE(ChildrenCredentialsPanel, (Component), loginDisplaysParent, loginDisplayTemplate, addChildDisplayTemplate,
             lessThanThreeKidsText, threeKidsText, saveAllButton, playYourKidsButton, DisplayChildCredentials,
             SaveAllButtonHandler)
};

/// "Please confirm your e-mail address": for adults who signed up in the app and have not yet.
class EmailConfirmationPanel : public Component {
public:
    void ConfirmButtonHandler();
    void OnEnabled() override;

private:
    void OnUser(const ::Synchronisation::Requests::WebUser& user);
    Ref<Text> messageText;
    DESCRIBE(EmailConfirmationPanel, (Component), messageText, ConfirmButtonHandler)
};

}

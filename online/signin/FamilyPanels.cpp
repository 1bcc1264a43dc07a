/*
 * Fills the family screen from server replies and signs children in with the logins shown there.
 * DisplayChildCredentials resets the panel and sends the request; Show then builds the cards,
 * which keep the login values that their own button and the save-all button read later. Both
 * buttons work on the device's remembered accounts: a child's sign-in updates only an entry that
 * exists, while save-all also adds new ones. The e-mail reminder works apart from this: it decides
 * from the current user whether to stay visible, and asks the server when its button is pressed.
 */
#include "online/signin/FamilyPanels.h"

#include "core/errors/ErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/scenes/KelvexCore.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"
#include "online/records/AccountRecords.h"
#include "online/signin/LoginScreen.h"
#include "online/signin/ParentSignUpScreen.h"
#include "online/user/User.h"

namespace Kelvex::Login {

using ::Common::User;
using ::Synchronisation::WebAPI;

namespace {

constexpr int places = 3;

/// The remembered entry of the same account, if there is one.
std::optional<Credentials> Remembered(const Credentials& credentials) {
    auto saved = CredentialsUtility::GetSavedCredentials();
    // Equality ignores rank and colour, so the entry found can differ from the argument in both.
    // SaveAllButtonHandler relies on this to learn the stored colour.
    auto same = std::find(saved.begin(), saved.end(), credentials);
    return same == saved.end() ? std::nullopt : std::optional(*same);
}

}

void ChildLoginDisplay::SetUp(const std::string& firstName, const std::string& lastName,
                              const std::string& animalRank, const std::string& username,
                              const std::string& password) {
    // The plain values are kept beside the labels because the labels add captions, while signing
    // in and saving need the bare strings.
    FirstName = firstName;
    LastName = lastName;
    AnimalRank = animalRank;
    Username = username;
    Password = password;
    auto& culture = Culture::Current();
    nameText->SetText(firstName + " " + lastName);
    usernameText->SetText(culture.Upper(ScriptLocalization::Parents::FamilyManagementScreen_Username()) + ": " + username);
    passwordText->SetText(culture.Upper(ScriptLocalization::Parents::FamilyManagementScreen_Password()) + ": " + password);
}

void ChildLoginDisplay::LoginButtonHandler() {
    Credentials credentials;
    credentials.username = Username;
    credentials.password = Password;
    LoginUtility::Login(
        credentials, LoginType::parent_login_as_child,
        [](const Credentials& used) {
            // Name and rank come from the user who is current once the sign-in has succeeded. The
            // name counts in the comparison, so it must be set before Remembered is asked.
            auto child = used;
            child.displayName = User::Current()->DisplayName;
            child.animalRank = User::Current()->RankCode;
            if (Remembered(child)) CredentialsUtility::AppendCredentialsEntry(child);
            KelvexCore::Scenes::TransitionToVovez();
        },
        [](int, const std::string&) { Scenes::Load("mobile-login"); });
}

void ChildrenCredentialsPanel::DisplayChildCredentials() {
    // The panel looks like that of a family without children while the request runs. No failure
    // handler is passed, so after a failed request it stays this way. Cards from an earlier call
    // remain until Show replaces them.
    lessThanThreeKidsText->SetActive(true);
    threeKidsText->SetActive(false);
    saveAllButton->Object().SetActive(false);
    playYourKidsButton->Object().SetActive(false);
    WebAPI::GetFamilyCredentials({this, &ChildrenCredentialsPanel::Show}, {});
}

void ChildrenCredentialsPanel::Show(const ::Synchronisation::Requests::FamilyCredentials& family) {
    for (int i = 0; i < loginDisplaysParent->ChildCount(); ++i) Destroy(loginDisplaysParent->Child(i));
    loginDisplays.clear();
    int count = int(family.children.size());
    lessThanThreeKidsText->SetActive(count < places);
    threeKidsText->SetActive(count >= places);
    // There are three places to fill. With one child, place 0 gets the login card, place 1 an
    // empty card with its button enabled and place 2 one with it disabled, so only the next free
    // place can be used. A fourth child gets no card.
    for (int place = 0; place < places; ++place) {
        if (place < count) {
            auto& child = family.children[place];
            auto& card = Copy(loginDisplayTemplate, loginDisplaysParent.Get());
            card.Object().SetActive(true);
            card.SetUp(child.first_name, child.last_name, child.animal_rank, child.username, child.plain_text_password);
            // Only cards with a login go on this list, so saving never meets an empty place.
            loginDisplays.push_back(card);
        } else {
            auto& empty = Copy(addChildDisplayTemplate, loginDisplaysParent.Get());
            empty.Object().SetActive(true);
            empty.addKidsButton->EnableButton(place == count);
        }
    }
    saveAllButton->Object().SetActive(count > 0);
    playYourKidsButton->Object().SetActive(count > 0);
}

void ChildrenCredentialsPanel::SaveAllButtonHandler() {
    AppSignUpPayload::Record("Parent clicked the Save All Logins button");
    // Works from the cards and not from the server's reply, so at most three children are saved.
    for (auto& card : loginDisplays) {
        Credentials credentials;
        credentials.displayName = card->FirstName;
        credentials.username = card->Username;
        credentials.password = card->Password;
        credentials.schoolCode = "";
        credentials.animalRank = "brown_rat";
        // The fields that count in the comparison must be filled in by now. A known child keeps
        // its colour. A new one draws a colour after the children before it have been stored, so
        // their colours already count as taken.
        auto before = Remembered(credentials);
        credentials.colorIndex = before ? before->colorIndex : CredentialsUtility::GetNewColorIndex();
        CredentialsUtility::AppendCredentialsEntry(credentials);
    }
}

void EmailConfirmationPanel::OnEnabled() {
    // The missing user is ruled out first because the other conditions read through the pointer.
    // If one condition fails, the panel switches itself off as soon as it is enabled.
    auto user = User::Current();
    if (!user || !::Common::IsAdult(user->UserType) || user->SignUpSource != "app" || !user->ConfirmationRequired)
        return Object().SetActive(false);
    auto name = LoginUtility::GetLastUsername().value_or("");
    // The last user name need not be an e-mail address, so it is quoted in the message only if it
    // passes the address test.
    messageText->SetText(ParentSignUpScreen::IsEmailAddress(name)
                             ? Utils::SafeString::Format(ScriptLocalization::Vovez::EmailConfirmation_WithEmail(), name)
                             : ScriptLocalization::Vovez::EmailConfirmation_NoEmail());
}

void EmailConfirmationPanel::ConfirmButtonHandler() {
    // Asks the server instead of reading the current user as OnEnabled does, so the decision rests
    // on a fresh reply.
    WebAPI::GetUser({this, &EmailConfirmationPanel::OnUser}, [](int, const std::string& error) {
        ::Common::Components::ErrorScreen::DisplayErrorScreen(error, ScriptLocalization::Buttons::Retry(), [] {});
    });
}

void EmailConfirmationPanel::OnUser(const ::Synchronisation::Requests::WebUser& user) {
    // The early return leaves the panel open, so the button can be pressed again after the address
    // has been confirmed.
    if (user.confirmation_required)
        return ShowMessage(ScriptLocalization::Errors::EmailConfirmationPanel_PleaseConfirmEmail_Message(),
                           ScriptLocalization::Buttons::Retry());
    AppSignUpPayload::Record("Parent confirmed email");
    Object().SetActive(false);
}

REGISTER_TYPE(ChildLoginDisplay)
REGISTER_TYPE(AddChildDisplay)
REGISTER_TYPE(ChildrenCredentialsPanel)
REGISTER_TYPE(EmailConfirmationPanel)

}

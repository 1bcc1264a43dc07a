/*
 * Shows the remembered accounts as buttons, switches between choosing and managing them, and
 * offers to remember an account that has just signed in. ShowScreen builds the buttons from the
 * list it is given, but later decisions about room and emptiness read the store again. Buttons and
 * page find each other through the world, so this works whichever container the orientation
 * listener has put the buttons in. The question page holds its candidate in _cachedCredentials
 * until one of the two answers, which both lead on to the hub.
 */
#include "online/signin/LoginPresetsScreen.h"

#include "core/language/ScriptLocalization.h"
#include "core/scenes/KelvexCore.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "online/metrics/Metrics.h"
#include "online/signin/GuestLogin.h"
#include "online/signin/LoginScreen.h"
#include "online/user/User.h"

namespace Kelvex::Login {

using ::Common::Metrics;

namespace {

// Linear in each channel, alpha included: part 0 gives the first colour, part 1 the second.
Colour Mix(Colour from, Colour to, float part) {
    return {glm::mix(from.r, to.r, part), glm::mix(from.g, to.g, part), glm::mix(from.b, to.b, part),
            glm::mix(from.a, to.a, part)};
}

}

// One account

void LoginPresetButton::SetUp(const Credentials& credentials, Colour colour) {
    _credentials = credentials;
    auto colours = loginButton->GetColours();
    colours.normal = colours.selected = colour;
    // One tenth of the way to white here and to black below: a channel of 0.5 becomes 0.55 when
    // highlighted and 0.45 when pressed.
    colours.highlighted = Mix(colour, {1, 1, 1, 1}, 0.1f);
    colours.pressed = Mix(colour, {0, 0, 0, 1}, 0.1f);
    loginButton->SetColours(colours);
    auto name = credentials.displayName.value_or("");
    // Shows the first word only, so "Ann Lee" becomes "Ann". Without a space, find returns npos
    // and substr takes the whole name.
    usernameText->SetText(name.substr(0, name.find(' ')));
    // The spinner stands in for the picture until ShowRank runs. The early returns below leave it
    // showing, but the button can still sign the account in.
    avatar->Object().SetActive(false);
    loadingSpinner->SetActive(true);

    auto loaders = World::Now().FindAll<SpriteCollectionLoader>();
    if (loaders.empty()) return Log::Warning("SpriteCollectionLoader could not be found for LoginPresetButton");
    auto ranks = std::find_if(loaders.begin(), loaders.end(),
                              [](auto& loader) { return loader->TextureBundleName() == ANIMAL_RANKS_BUNDLE_NAME; });
    if (ranks == loaders.end()) return Log::Warning("animalRankLoader could not be found for LoginPresetButton");
    _ranks = *ranks;
    // _ranks must be set before this registration, because ShowRank reads the collection through
    // it.
    _ranks->OnCollectionLoaded({this, &LoginPresetButton::ShowRank});
}

void LoginPresetButton::ShowRank() {
    loadingSpinner->SetActive(false);
    auto picture = _ranks->Collection->GetSprite(_credentials.animalRank.value_or(""));
    // A rank without a picture leaves the avatar hidden, so the template's own sprite is not shown
    // for it.
    if (picture) avatar->SetSprite(picture);
    avatar->Object().SetActive(picture != nullptr);
}

void LoginPresetButton::ButtonHandler() {
    auto screen = World::Now().Find<LoginScreen>(Also::Inactive);
    if (!screen) return Log::Warning("LoginScreen not found when trying to login from a preset");
    screen->AttemptSignInWithCredentials(_credentials);
}

void LoginPresetButton::RemoveUserButtonHandler() {
    // The entry has to go first, since CheckMaxSavedUsers counts what is in the store and would
    // otherwise still include it.
    CredentialsUtility::DeleteCredentialsEntry(_credentials);
    if (auto screen = World::Now().Find<LoginPresetsScreen>()) screen->CheckMaxSavedUsers();
    Destroy(Object());
}

void LoginPresetButton::SetRemoveUserButtonActive(bool active) {
    removeUserButton->SetActive(active);
    // While the remove button is shown, a tap on the account cannot sign it in.
    loginButton->SetInteractable(!active);
}

// The page

void LoginPresetsScreen::ShowScreen(std::vector<Credentials> accounts) {
    // RemoveUserButtonHandler destroys a button without taking it off this list, hence the test of
    // each reference.
    for (auto& button : std::exchange(loginPresetButtons, {}))
        if (button) Destroy(button->Object());
    // The sort is stable, so accounts with equal display names keep the order in which they were
    // passed in.
    std::stable_sort(accounts.begin(), accounts.end(), [](auto& a, auto& b) {
        return Culture::Current().Compare(a.displayName.value_or(""), b.displayName.value_or("")) < 0;
    });
    for (auto& account : accounts) {
        auto& button = Copy(buttonTemplate, buttonsParent.Get());
        button.Object().SetActive(true);
        // An index outside the palette falls back to the first colour: with five colours, 7
        // becomes 0. An empty palette gives the default colour.
        bool known = account.colorIndex >= 0 && account.colorIndex < int(colors.size());
        button.SetUp(account, colors.empty() ? Colour() : colors[known ? account.colorIndex : 0]);
        loginPresetButtons.push_back(button);
    }
    Object().SetActive(true);
    orientationDetector->UpdateOrientation();
    // Comes last because it sets the mode on the buttons just made. If the store is empty, it
    // closes this page again and opens the first screen.
    ExitManageAccountsMode();
}

void LoginPresetsScreen::SetMode(bool manage) {
    manageAccountsButton->SetActive(!manage);
    for (auto& shown : {doneManagingButton, signUpButton}) shown->SetActive(manage);
    // Guest play is offered only in manage mode, and only if the last flag answer allowed it.
    playAsGuestButton->SetActive(manage && GuestLogin::GuestLoginFeatureFlagChecker::Unlocked());
    for (auto& button : World::Now().FindAll<LoginPresetButton>()) button->SetRemoveUserButtonActive(manage);
    CheckMaxSavedUsers();
    whosPlayingText->Object().SetActive(!manage);
    manageWhoUsesAppText->Object().SetActive(manage);
}

void LoginPresetsScreen::ExitManageAccountsMode() {
    // After the last account has been removed there is nobody left to choose, so leaving manage
    // mode goes back to the first screen.
    if (CredentialsUtility::HasSavedCredentials()) return SetMode(false);
    firstScreen->SetActive(true);
    Object().SetActive(false);
}

void LoginPresetsScreen::CheckMaxSavedUsers() {
    addUserButton->MoveToLast();
    addUserButton->SetLocalScale(1);
    // With nine accounts stored the button is green, with ten it is grey. The colour does not
    // block it; AddNewUserButtonHandler does the refusing.
    bool room = int(CredentialsUtility::GetSavedCredentials().size()) < MAX_SAVED_USERS;
    addUserButtonImage->SetColour(room ? addUserGreenColor : addUserGreyColor);
    Ui::LayoutAll();
    Layout::Rebuild(*Rectangle::Of(Object()));
}

void LoginPresetsScreen::AddNewUserButtonHandler() {
    // The limit is checked here, before the sign-in page opens, because AppendCredentialsEntry
    // does not count entries.
    if (int(CredentialsUtility::GetSavedCredentials().size()) >= MAX_SAVED_USERS)
        return ShowMessage(ScriptLocalization::Errors::LoginPresetsScreen_MaximumAmountOfUsersForDevice_Message(),
                           ScriptLocalization::Buttons::Okay());
    loginScreen->SetActive(true);
    Object().SetActive(false);
}

void LoginPresetsOrientationListener::SetOrientation(bool isPortrait) {
    for (auto& button : World::Now().FindAll<LoginPresetButton>()) {
        button->Object().SetParent((isPortrait ? portrait : landscape).Get());
        // Set after the move, so the scale of 1 is relative to the new parent.
        button->Object().SetLocalScale(1);
    }
    Ui::LayoutAll();
}

// The question

bool SaveCredentialsQuestionScreen::ShowIfNew(Credentials credentials) {
    auto user = ::Common::User::Current();
    // The name is part of the comparison below, so it must be taken from the signed-in user before
    // the search. A current user is required here.
    credentials.displayName = user->DisplayName;
    credentials.animalRank = user->RankCode;
    auto saved = CredentialsUtility::GetSavedCredentials();
    if (std::find(saved.begin(), saved.end(), credentials) != saved.end()) {
        // Appending moves the known account to the end of the stored list and brings its rank up
        // to date.
        CredentialsUtility::AppendCredentialsEntry(credentials);
        return false;
    }
    if (!LoginUtility::ShouldShowSaveCredentialsQuestionScreen()) return false;
    // The colour is only picked here, not reserved; it is stored with the account if the answer is
    // yes.
    credentials.colorIndex = CredentialsUtility::GetNewColorIndex();
    ShowScreen(credentials);
    return true;
}

void SaveCredentialsQuestionScreen::ShowScreen(const Credentials& credentials) {
    // The sign-in pages are hidden so that the question stands alone.
    for (auto& screen : loginScreens) screen->SetActive(false);
    _cachedCredentials = credentials;
    Object().SetActive(true);
}

void SaveCredentialsQuestionScreen::YesButtonHandler() {
    Metrics::RecordEventNR("Credentials saved to device");
    CredentialsUtility::AppendCredentialsEntry(_cachedCredentials);
    KelvexCore::Scenes::TransitionToVovez();
}

void SaveCredentialsQuestionScreen::NoButtonHandler() {
    Metrics::RecordEventNR("Credentials not saved to device");
    KelvexCore::Scenes::TransitionToVovez();
}

REGISTER_TYPE(LoginPresetButton)
REGISTER_TYPE(LoginPresetsScreen)
REGISTER_TYPE(LoginPresetsOrientationListener)
REGISTER_TYPE(SaveCredentialsQuestionScreen)

}

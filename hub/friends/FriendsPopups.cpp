/*
 * Asks for confirmation above the hub and carries out what was confirmed. The derived Initialise
 * methods hook their request to the confirm button and leave text, cancel button and canvas to the
 * base. Confirm locks both buttons and calls the server; success leads to OnSuccess, while a
 * failure usually shows an error screen first and then goes through OnCloseErrorWindow. These ways
 * meet in Answer, which tells the callback and destroys the popup.
 */
#include "hub/friends/FriendsPopups.h"

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "hub/friends/FriendsController.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Vovez::Friends {

using ::Synchronisation::WebAPI;
namespace SafeString = ::Utils::SafeString;

// Only the cancel button gets a handler here, so a popup set up by this method alone can answer
// nothing but false. Derived classes add their own confirm handler.
void FriendsConfirmationPopup::Initialise(const std::string& message, OnAnswer callback) {
    cancelButton->onClick.Add({this, [this, callback] { CancelButtonPressed(callback); }});
    if (confirmationTextObj) confirmationTextObj->SetText(message);
    // A canvas already on the object is used again; one is added only if there is none.
    auto own = Object().Find<Canvas>();
    auto& canvas = own ? *own : Object().Add<Canvas>();
    canvas.overridesSorting = true;
    canvas.SetSortingOrder(sortingOrder);
}

void FriendsConfirmationPopup::Answer(const OnAnswer& callback, bool confirmed) {
    // The exchange sets the flag and returns its old value: the first call reads false and goes
    // on, a second reads true and leaves, so the callback can't hear two answers.
    if (std::exchange(_answered, true)) return;
    callback(confirmed);
    Destroy(Object());
}

void FriendsConfirmationPopup::OnCloseErrorWindow(const std::string& logText, const OnAnswer& callback) {
    Log::Error(logText);
    Answer(callback, false);
}

void FriendsConfirmationPopup::SetWaiting(bool waiting) {
    confirmButton->SetInteractable(!waiting);
    cancelButton->SetInteractable(!waiting);
}

void FriendsConfirmationPopup::ShowError(const std::string& error, const std::string& message, Callback<> then) {
    // The popup is hidden but not destroyed, because the callbacks handed in as then still need it
    // to give the answer.
    Object().SetActive(false);
    ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(error, message, ScriptLocalization::Buttons::Okay(), then, false);
}

// Ending a friendship

void DeleteFriendshipConfirmationPopup::Initialise(const std::string& screenName, const LocalisedText& messageFormat,
                                                   int friendshipId, OnAnswer callback) {
    // The id and the callback are copied into the handler, since the parameters are gone by the
    // time the button is pressed.
    confirmButton->onClick.Add({this, [=, this] { Confirm(friendshipId, callback); }});
    FriendsConfirmationPopup::Initialise(SafeString::Format(messageFormat, screenName), callback);
}

void DeleteFriendshipConfirmationPopup::Confirm(int friendshipId, const OnAnswer& callback) {
    SetWaiting(true);
    WebAPI::DeclineFriendRequest(friendshipId, {this, [this, callback](const std::string&) { OnSuccess(callback); }},
                                 {this, [this, callback](int code, const std::string& message) {
                                      // Code 500 with the message "Oops" gives "Full error
                                      // details: (500 , Oops)".
                                      auto log = "Full error details: (" + std::to_string(code) + " , " + message + ")";
                                      // Runs at once on a 404, and otherwise when the error screen
                                      // calls it. Both ways reach the override below, which
                                      // answers true.
                                      Callback<> close{this, [this, log, callback] { OnCloseErrorWindow(log, callback); }};
                                      // It has gone already.
                                      if (code == 404) return close();
                                      ShowError(message, ScriptLocalization::Errors::FriendsController_DisplayErrorPopup_Generic_Message(), close);
                                  }});
}

void DeleteFriendshipConfirmationPopup::OnCloseErrorWindow(const std::string& logText, const OnAnswer& callback) {
    Log::Error(logText);
    Answer(callback, true);
}

// Asking somebody

void SendFriendRequestConfirmationPopup::Initialise(const std::string& screenName, const std::string& friendCode,
                                                    const Ref<TextInput>& field, OnAnswer callback) {
    inputField = field;
    confirmButton->onClick.Add({this, [=, this] { Confirm(friendCode, callback); }});
    FriendsConfirmationPopup::Initialise(
        SafeString::Format(ScriptLocalization::Friends::SendFriendRequestConfirmation_MessageFormat(), screenName), callback);
}

void SendFriendRequestConfirmationPopup::Confirm(const std::string& friendCode, const OnAnswer& callback) {
    SetWaiting(true);
    WebAPI::SubmitFriendRequest(
        friendCode, {this, [this, callback](const std::string&) {
                         // Emptied on success only, so an error screen leaves the typed text in
                         // the field. The reference may be null.
                         if (inputField) inputField->SetText("");
                         OnSuccess(callback);
                     }},
        {this, [this, callback](int code, const std::string& message, const std::string& body) {
             auto controller = World::Now().Find<FriendsController>();
             // A 422 is handed to the controller together with the body, and its popup replaces
             // this one. If no controller is in the world, a 422 is handled like other errors.
             if (code == 422 && controller) {
                 controller->DisplayErrorPopup(code, message, body);
                 return Destroy(Object());
             }
             auto log = "Full error details: (" + std::to_string(code) + " , " + message + ", " + body + ")";
             ShowError(message, ScriptLocalization::Errors::SendFriendRequestConfirmationPopup_GenericError_Message(),
                       {this, [this, log, callback] { OnCloseErrorWindow(log, callback); }});
         }});
}

REGISTER_TYPE(FriendsConfirmationPopup)
REGISTER_TYPE(DeleteFriendshipConfirmationPopup)
REGISTER_TYPE(SendFriendRequestConfirmationPopup)

}

#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"

/// Questions and notices of the friends' page.
namespace Kelvex::Vovez::Friends {
using namespace Engine;

/// Tells or asks something above the rest of the hub, and goes away after exactly one answer.
///
///     Copy(errorPopup).Initialise("You are friends already", {});
class FriendsConfirmationPopup : public Component {
public:
    /// Told whether it was confirmed.
    using OnAnswer = Callback<bool>;
    void Initialise(const std::string& message, OnAnswer callback);

protected:
    void OnSuccess(const OnAnswer& callback) { Answer(callback, true); }
    void CancelButtonPressed(const OnAnswer& callback) { Answer(callback, false); }
    virtual void OnCloseErrorWindow(const std::string& logText, const OnAnswer& callback);
    void Answer(const OnAnswer& callback, bool confirmed);
    /// From the confirmation until the server has answered nothing can be pressed.
    void SetWaiting(bool waiting);
    /// Shows what went wrong in the place of the question.
    void ShowError(const std::string& error, const std::string& message, Callback<> then);

    Ref<Button> confirmButton, cancelButton;

private:
    /// Above the hub, and below what tells of loading and errors.
    static constexpr int sortingOrder = 400;
    Ref<Text> confirmationTextObj;
    bool _answered = false;
    DESCRIBE(FriendsConfirmationPopup, (Component), confirmationTextObj, confirmButton, cancelButton)
};

/// Before a friendship is ended or a request is taken back.
class DeleteFriendshipConfirmationPopup : public FriendsConfirmationPopup {
public:
    void Initialise(const std::string& screenName, const LocalisedText& messageFormat, int friendshipId, OnAnswer callback);

protected:
    /// The friendship counts as gone: the list is fetched anew, and shows what is true.
    void OnCloseErrorWindow(const std::string& logText, const OnAnswer& callback) override;

private:
    void Confirm(int friendshipId, const OnAnswer& callback);
    DESCRIBE(DeleteFriendshipConfirmationPopup, (FriendsConfirmationPopup))
};

/// Before a request is sent.
class SendFriendRequestConfirmationPopup : public FriendsConfirmationPopup {
public:
    void Initialise(const std::string& screenName, const std::string& friendCode, const Ref<TextInput>& field, OnAnswer callback);

private:
    void Confirm(const std::string& friendCode, const OnAnswer& callback);
    /// Emptied once the request is sent.
    Ref<TextInput> inputField;
    DESCRIBE(SendFriendRequestConfirmationPopup, (FriendsConfirmationPopup))
};

}

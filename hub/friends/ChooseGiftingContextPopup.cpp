/*
 * Wires a popup whose buttons each stand for an area to give in; the first press starts gifting
 * for that area and friend and opens the matching screen. Initialise adds the handlers before it
 * passes the message and the callback to the base popup, and ShowAvatar wraps that callback so
 * that the avatar's pose is restored after an answer.
 */
#include "hub/friends/ChooseGiftingContextPopup.h"

#include "core/text/SafeString.h"
#include "hub/shell/LearningSummaryController.h"

namespace Kelvex::Gifting {

using Core::RewardArea;

void ChooseGiftingContextPopup::Initialise(const ::Synchronisation::Friendship& friendship, OnAnswer callback) {
    for (auto& choice : giftingContextButtons)
        if (choice)
            choice->GiftingButton()->onClick.Add(
                {this, [this, area = choice->GiftingArea(), friendship] { OnContextButtonPressed(area, friendship); }});
    // This has to come before the callback is handed to the back button and the base popup; with
    // the plain one, an answer would leave the avatar turned.
    if (avatarRotator) callback = ShowAvatar(callback);
    if (backButton && backButton != cancelButton)
        backButton->onClick.Add({this, [this, callback] { CancelButtonPressed(callback); }});
    FriendsConfirmationPopup::Initialise(::Utils::SafeString::Format(baseMessageFormat, friendship.screen_name), callback);
}

ChooseGiftingContextPopup::OnAnswer ChooseGiftingContextPopup::ShowAvatar(OnAnswer callback) {
    constexpr float seatHeight = 0.18f;
    auto& rotator = *avatarRotator;
    rotator.SetAvatarRig();
    rotator.SaveLocalRotation();
    rotator.SaveLocalPosition();
    rotator.SetLocalRotation(desiredAvatarLocalEulerAngles);
    if (rotator.HasWheelchair()) rotator.AdjustLocalYPos(seatHeight);
    rotator.SetOn(false);
    return {this, [this, callback](bool confirmed) {
                callback(confirmed);
                avatarRotator->LoadPreviousLocalRotation();
                avatarRotator->LoadPreviousLocalPosition();
            }};
}

void ChooseGiftingContextPopup::OnContextButtonPressed(RewardArea area, const ::Synchronisation::Friendship& friendship) {
    // Two quick presses start gifting once, for the first area.
    if (std::exchange(giftingContextSelected, true)) return;
    GiftingManager::StartGifting(area, friendship);
    Vovez::LearningSummaryController::Open(area);
}

REGISTER_TYPE(ChooseGiftingContextButton)
REGISTER_TYPE(ChooseGiftingContextPopup)

}

#pragma once
#include "avatars/gifts/GiftingManager.h"
#include "avatars/portraits/AvatarRig.h"
#include "hub/friends/FriendsPopups.h"

namespace Kelvex::Gifting {
using namespace Engine;

/// Stands for one of the friend's places.
class ChooseGiftingContextButton : public Component {
public:
    Ref<Button> GiftingButton() const { return button ? button : Object().Find<Button>(); }
    Core::RewardArea GiftingArea() const { return giftingArea; }

private:
    /// The one on the same object unless set.
    Ref<Button> button;
    Core::RewardArea giftingArea = Core::RewardArea::Garden;
    DESCRIBE(ChooseGiftingContextButton, (Component), button, giftingArea)
};

/// Asks what a friend is to get something for: garden, house or avatar. Then the shop for it opens.
class ChooseGiftingContextPopup : public Vovez::Friends::FriendsConfirmationPopup {
public:
    void Initialise(const ::Synchronisation::Friendship& friendship, OnAnswer callback);

private:
    void OnContextButtonPressed(Core::RewardArea area, const ::Synchronisation::Friendship& friendship);
    /// Turns the avatar behind it to the buttons. The callback that comes back turns it back, too.
    OnAnswer ShowAvatar(OnAnswer callback);

    Ref<Button> backButton;
    std::vector<Ref<ChooseGiftingContextButton>> giftingContextButtons;
    /// May be missing.
    Ref<Avatar3D::AvatarRotator> avatarRotator;
    Vec3 desiredAvatarLocalEulerAngles{0, -38, 0};
    LocalisedText baseMessageFormat{"Vovez/ChooseGiftingContext_BodyFormat", ""};
    bool giftingContextSelected = false;
    DESCRIBE(ChooseGiftingContextPopup, (FriendsConfirmationPopup), backButton, giftingContextButtons, avatarRotator,
             desiredAvatarLocalEulerAngles, baseMessageFormat)
};

}

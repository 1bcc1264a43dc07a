#pragma once
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/animation/Animate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/records/FriendRecords.h"

namespace Kelvex::Vovez::Friends {
using namespace Engine;

/// A friendship as the rows, the friend's view and their late answers share it.
using FriendshipRef = std::shared_ptr<::Synchronisation::Friendship>;

/// Fetches a friend's avatar into the record; who has none looks like their preset. Calls once it is known.
void FetchAvatar(const FriendshipRef& friendship, Callback<> onKnown = {});

/// A row of the friends list: a face and a name. It shows one friend after the other.
class FriendsListEntry : public Component {
public:
    virtual void SetUp(const FriendshipRef& friendship, const Ref<Avatar3D::AvatarThumbnailsRig>& rig);
    void SetButtonHandler(Callback<FriendsListEntry&> handler) { buttonHandler = std::move(handler); }
    void ButtonHandler() { buttonHandler(*this); }
    void SetHighlighted(bool highlighted);
    /// Whether it lies above the friend's view.
    void SetOverrideSorting(bool above);

    const FriendshipRef& Friendship() const { return _friendship; }

protected:
    Ref<Image> avatarImage;

private:
    void UseModel();
    void AskForFace();

    Ref<Canvas> canvas, parentCanvas;
    Ref<Text> nameText;
    Ref<Graphic> background, outline;
    Colour backgroundNormalColor, backgroundHighlightedColor, outlineNormalColor{0, 0, 0, 0}, outlineHighlightedColor;
    Callback<FriendsListEntry&> buttonHandler;
    Ref<Avatar3D::AvatarThumbnailsRig> thumbnailsRig;
    FriendshipRef _friendship;
    Animation _face;
    DESCRIBE(FriendsListEntry, (Component), avatarImage, canvas, parentCanvas, nameText, background, outline,
             backgroundNormalColor, backgroundHighlightedColor, outlineNormalColor, outlineHighlightedColor, ButtonHandler)
};

class AcceptedFriendsListEntry : public FriendsListEntry {
    DESCRIBE(AcceptedFriendsListEntry, (FriendsListEntry))
};

/// A request: one that waits for the learner's answer, or one on its way to somebody else.
class PendingFriendsListEntry : public FriendsListEntry {
public:
    void SetUp(const FriendshipRef& friendship, const Ref<Avatar3D::AvatarThumbnailsRig>& rig) override;

private:
    Ref<SceneObject> notificationIcon, airplaneIcon;
    DESCRIBE(PendingFriendsListEntry, (FriendsListEntry), notificationIcon, airplaneIcon)
};

}

#pragma once
#include "avatars/gifts/GiftingManager.h"
#include "avatars/portraits/AvatarRig.h"
#include "core/collections/CollectionLoader.h"
#include "core/ui/KelvexButton.h"
#include "hub/friends/ChooseGiftingContextPopup.h"
#include "hub/friends/FriendsListAdapter.h"
#include "hub/friends/FriendsPopups.h"
#include "hub/friends/FriendsWidgets.h"

namespace Kelvex::Vovez {
class ProfileAvatarThumbnailLoader;
}

namespace Kelvex::Vovez::Friends {
using namespace Engine;

/// Whether something can be given to a friend.
struct GiftStatus {
    static constexpr const char *CAN_GIFT = "can_gift", *DISABLED_BY_SCHOOL = "disabled_by_school", *ALREADY_GIFTED = "already_gifted";
};

/// The friends' page: friends and requests on two tabs, one of them seen large with all that can be done, and a code to find
/// new ones by.
class FriendsController : public Component {
public:
    // For buttons
    void OnFriendsDrawerButtonClicked();
    void SendRequestButtonHandler();
    void OnFriendPopupClosed();
    /// For whatever closes a friend's view: the learner stands on the stage again.
    void CloseFriend();
    /// With all of its drawers.
    void ClosePage();

    void OnFriendEntryClicked(FriendsListEntry& entry);
    bool IsOpen(const FriendshipRef& friendship) const { return friendship && friendship == _opened; }
    /// Tells why the server refused something.
    void DisplayErrorPopup(int code, const std::string& message, const std::string& body);
    std::string InputCode_Trimmed() const;

    void OnStarted() override;

private:
    using Friendships = std::vector<::Synchronisation::Friendship>;
    enum class Section { Accepted, Received, Sent };

    void SetUp();
    void ShowTab(bool requests);
    void OnCatalogueReady();
    void FetchList();
    /// In the place of an empty list: one of these, or none.
    void ShowInstead(const Ref<SceneObject>& shown);
    /// Those of the tab that is shown, or what to do when there are none.
    void ShowRows(std::vector<FriendshipRef> rows);
    void ShowAccepted(const Friendships& received);
    void ShowPending(const Friendships& received);
    void PreloadAvatars(int from);
    void ReopenAfterGifting();

    void ShowAcceptedFriend(const FriendshipRef& friendship);
    void OnDetails(const FriendshipRef& friendship, const ::Synchronisation::FriendshipDetails& details);
    void OnDetailsError(const FriendshipRef& friendship, int code, const std::string& message, const std::string& body);
    void ShowPendingFriend(const FriendshipRef& friendship);
    void FillFriendView(const std::string& screenName, const std::string& rank, int coins, Section section);
    void ShowRank(const std::string& rank);
    /// Puts the opened friend on the stage as soon as the avatar has come.
    Routine ShowOnStage(FriendshipRef friendship);
    void SetGiftAction(const FriendshipRef& friendship, const std::string& giftStatus);
    void AskToDelete(const FriendshipRef& friendship, const LocalisedText& format);
    void Answer(const FriendshipRef& friendship, bool accept);
    void OnAnswered();
    template <class Popup>
    Popup& Show(const Ref<Popup>& original);

    Ref<TextInput> friendCodeInputField;
    Ref<Text> yourFriendCodeText;
    Ref<ListViews::Lists::FriendsListAdapter> friendsListAdapter;
    Ref<SpriteCollectionLoader> animalRanksLoader;
    Ref<ProfileAvatarThumbnailLoader> profileAvatarThumbnailLoader;
    Ref<SceneObject> avatarBundleLoadingScreen, friendsListLoadingSpinner;
    Ref<SceneObject> noFriendsHint, noRequestsHint, listFailedHint;
    Ref<Button> acceptedFriendsListButton, pendingFriendsListButton;
    Ref<SceneObject> friendViewPopup, avatarAndCloseButtonParent;
    Ref<Text> friendNameText, friendRankText, friendCoinsText;
    Ref<Image> friendRankImage;
    Ref<SceneObject> friendRankImageSpinner;
    /// For a rank that the app does not know yet.
    AssetRef<Sprite> unknownRankSprite;
    Ref<RawImage> friendAvatarRawImage;
    Ref<SceneObject> acceptedFriendView;
    Ref<Button> deleteFriendshipButton, cancelFriendRequestButton;
    LocalisedText deleteFriendshipConfirmationFormat{"Friends/DeleteFriendshipConfirmation_Body", ""};
    Ref<SceneObject> addFriendView;
    Ref<Button> acceptFriendRequestButton, declineFriendRequestButton;
    Ref<Text> addFriendText;
    LocalisedText addFriendTextFormat{"Friends/AddFriend_PromptFormat", ""};
    Ref<SceneObject> waitingForResponseView;
    Ref<Text> waitingForResponseText;
    LocalisedText waitingForResponseTextFormat{"Friends/WaitingForResponse_PromptFormat", ""};
    Ref<SendFriendRequestConfirmationPopup> sendFriendRequestConfirmationPopup;
    Ref<DeleteFriendshipConfirmationPopup> deleteFriendshipConfirmationPopup;
    Ref<FriendsConfirmationPopup> errorPopup;
    LocalisedText declineRequestConfirmationFormat{"Friends/DeclineFriendRequestConfirmation_Format", ""};
    std::vector<Ref<FriendsNotificationIcon>> friendNotificationIcons;
    Ref<Button> sendGiftRequestButton;
    Ref<::Common::Components::KelvexButton> sendGiftRequestKelvexButton;
    Ref<Gifting::ChooseGiftingContextPopup> chooseGiftingContextPopup;
    Ref<FriendsConfirmationPopup> giftingErrorPopup;
    LocalisedText giftingErrorFormat{"Gifting/Popup_AlreadyGifted_MessageFormat", ""};
    std::vector<Ref<VovezDrawerSlider>> profileAndFriendsDrawerSliders;

    bool viewingRequestsTab = false, avatarBundleNeededToBeLoaded = false, _setUp = false;
    std::optional<Gifting::GiftingContext> returnFromGiftingContext;
    /// The friendship in the friend's view, whatever its row shows by now.
    FriendshipRef _opened;
    /// The server is being asked about a code.
    bool _isValidating = false;
    RunningRoutine _stage;
    DESCRIBE(FriendsController, (Component), friendCodeInputField, yourFriendCodeText, friendsListAdapter, animalRanksLoader,
             profileAvatarThumbnailLoader, avatarBundleLoadingScreen, friendsListLoadingSpinner, noFriendsHint, noRequestsHint,
             listFailedHint, acceptedFriendsListButton, pendingFriendsListButton, friendViewPopup, avatarAndCloseButtonParent, friendNameText, friendRankText,
             friendCoinsText, friendRankImage, friendRankImageSpinner, unknownRankSprite, friendAvatarRawImage, acceptedFriendView,
             deleteFriendshipButton, cancelFriendRequestButton, deleteFriendshipConfirmationFormat, addFriendView,
             acceptFriendRequestButton, declineFriendRequestButton, addFriendText, addFriendTextFormat, waitingForResponseView,
             waitingForResponseText, waitingForResponseTextFormat, sendFriendRequestConfirmationPopup,
             deleteFriendshipConfirmationPopup, errorPopup, declineRequestConfirmationFormat, friendNotificationIcons,
             sendGiftRequestButton, sendGiftRequestKelvexButton, chooseGiftingContextPopup, giftingErrorPopup, giftingErrorFormat,
             profileAndFriendsDrawerSliders, FetchList, OnFriendsDrawerButtonClicked, SendRequestButtonHandler, OnFriendPopupClosed,
             CloseFriend, ClosePage)
};

}

/*
 * Holds three independent pieces around the friends' page: a button that toggles drawers, a dot
 * for received requests, and a tab that can stand out. The button waits for the avatar collection
 * before it shows its icon, and the dot depends on a signed-in user and a server answer.
 */
#include "hub/friends/FriendsWidgets.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "engine/log/Log.h"
#include "hub/shell/VovezDrawerSlider.h"
#include "online/api/WebAPI.h"
#include "online/records/FriendRecords.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::Friends {

void FriendsButton::OnStarted() {
    if (loadingSpinner) loadingSpinner->SetActive(true);
    if (icon) icon->SetActive(false);
    Avatar3D::AvatarAssetBundleLoader::Instance()->OnCollectionLoaded({this, [this](const Avatar3D::AvatarItemsCollection&) {
                                                                           if (loadingSpinner) loadingSpinner->SetActive(false);
                                                                           if (icon) icon->SetActive(true);
                                                                       }});
}

void FriendsButton::ButtonHandler() {
    // No open state is kept here; each drawer toggles its own.
    for (auto& drawer : drawers) drawer->ToggleOpenCloseState();
}

void FriendsNotificationIcon::Refresh() {
    // Without a user no request is made, and the dot stays as it was.
    if (!::Common::User::Current()) return;
    ::Synchronisation::WebAPI::GetPendingFriendships(
        {this, [this](const std::vector<::Synchronisation::Friendship>& pending) {
             // The list also holds requests the user sent, which don't count. Two sent and none
             // received hide the dot; one received is enough to show it.
             bool isAsked = std::any_of(pending.begin(), pending.end(), [](auto& f) { return !f.requested_by_current_user; });
             iconChildObj->SetActive(isAsked);
         }},
        [](int code, const std::string& message, const std::string& body) {
            // A failure is only logged, so the dot keeps its last state.
            Log::Error("Error while getting a list of pending friends. (" + std::to_string(code) + " , " + message + ", " + body + ")");
        });
}

void FriendsScreenTab::SetHighlight(bool highlighted) {
    if (canvas) canvas->overridesSorting = highlighted;
    background->SetColour(highlighted ? highlightedColor : normalColor);
    // Equal sizes mean that the tab doesn't change size, so its rectangle is left untouched.
    if (normalSizeDelta != highlightedSizeDelta)
        Rectangle::Of(Object())->SetSizeDelta(highlighted ? highlightedSizeDelta : normalSizeDelta);
    // A tab that loses the highlight isn't moved back; the next chosen one goes last in its turn.
    if (highlighted) Object().MoveToLast();
}

REGISTER_TYPE(FriendsButton)
REGISTER_TYPE(FriendsNotificationIcon)
REGISTER_TYPE(FriendsScreenTab)

}

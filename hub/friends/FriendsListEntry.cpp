/*
 * Shows one friendship in a row that is used again for others, and gets its face in stages. SetUp
 * resets the row and waits for the avatar collection, FetchAvatar fills in the model if the record
 * has none, a short timer runs, and then a portrait is requested. Each late answer is compared
 * with _friendship, so a row that has moved on ignores it.
 */
#include "hub/friends/FriendsListEntry.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"

namespace Kelvex::Vovez::Friends {

using namespace Avatar3D;

// Success and failure both end in know, so onKnown runs after an error too, and avatarModel has
// been assigned by then. An answer whose features are absent or empty counts as having no avatar.
void FetchAvatar(const FriendshipRef& friendship, Callback<> onKnown) {
    auto know = [friendship, onKnown](const std::optional<AvatarModel>& received) {
        bool isMade = received && received->features && !received->features->empty();
        friendship->avatarModel = isMade ? received : AvatarDefaultModels::ReturnRandomAvatarModelPreset(friendship->friend_id);
        onKnown();
    };
    ::Synchronisation::WebAPI::Get3DAvatar(
        friendship->friend_id, [know](const AvatarModelAndVersion& answer) { know(answer.avatar_data); },
        [know](int, const std::string&, const std::string&) { know({}); });
}

void FriendsListEntry::SetUp(const FriendshipRef& friendship, const Ref<AvatarThumbnailsRig>& rig) {
    _friendship = friendship;
    thumbnailsRig = rig;
    nameText->SetText(friendship->screen_name);
    // The sprite still belongs to the row's previous friend, so it stays invisible until the new
    // portrait arrives.
    avatarImage->SetOpacity(0);
    // Stops the timer of the previous friend, which would otherwise ask for a face on behalf of
    // this one.
    _face.Stop();
    SetOverrideSorting(false);
    SetHighlighted(false);
    Callback<> use{this, [this, friendship] {
                       if (_friendship == friendship) UseModel();
                   }};
    AvatarAssetBundleLoader::Instance()->OnCollectionLoaded({this, [friendship, use](const AvatarItemsCollection&) {
                                                                 // The model is kept in the shared record, so showing
                                                                 // the same friendship again needs no second request.
                                                                 friendship->avatarModel ? use() : FetchAvatar(friendship, use);
                                                             }});
}

/// A row that is only flung past needs no face.
void FriendsListEntry::UseModel() {
    // A row that gets another friend within 0.15 s has its timer stopped by SetUp and never asks
    // for the first one's portrait.
    constexpr float untilLookedAt = 0.15f;
    _face.Stop();
    _face = Animate::Call(*this, untilLookedAt, {this, &FriendsListEntry::AskForFace});
}

void FriendsListEntry::AskForFace() {
    if (!thumbnailsRig) return;
    // The friendship is captured at the time of asking, because _friendship may be another one
    // when the portrait comes.
    thumbnailsRig->GetPortrait(_friendship->avatarModel, _friendship->friend_id,
                               {this, [this, friendship = _friendship](AssetRef<Sprite> face) {
                                    if (_friendship != friendship) return;
                                    avatarImage->SetSprite(face);
                                    avatarImage->SetOpacity(1);
                                }},
                               this);
}

void FriendsListEntry::SetHighlighted(bool highlighted) {
    if (background) background->SetColour(highlighted ? backgroundHighlightedColor : backgroundNormalColor);
    if (outline) outline->SetColour(highlighted ? outlineHighlightedColor : outlineNormalColor);
}

void FriendsListEntry::SetOverrideSorting(bool above) {
    for (auto* each : {&canvas, &parentCanvas})
        if (*each) (*each)->overridesSorting = above;
}

void PendingFriendsListEntry::SetUp(const FriendshipRef& friendship, const Ref<AvatarThumbnailsRig>& rig) {
    Log::Info("PendingFriendsListEntry clicked");
    FriendsListEntry::SetUp(friendship, rig);
    // A sent request shows the airplane in place of the face; a received one shows the face and
    // the notification icon.
    bool isSent = friendship->requested_by_current_user;
    airplaneIcon->SetActive(isSent);
    avatarImage->Object().SetActive(!isSent);
    notificationIcon->SetActive(!isSent);
}

REGISTER_TYPE(FriendsListEntry)
REGISTER_TYPE(AcceptedFriendsListEntry)
REGISTER_TYPE(PendingFriendsListEntry)

}

/*
 * Supplies a recycling list with rows for friendships. One index passes through three steps: a
 * template is chosen, an old row is tested for reuse, and the row is filled. Data decides in all
 * of them: a null item is a separator, otherwise its pending flag picks the kind of entry.
 */
#include "hub/friends/FriendsListAdapter.h"

#include "hub/friends/FriendsController.h"

namespace Kelvex::ListViews::Lists {

using Vovez::Friends::AcceptedFriendsListEntry;
using Vovez::Friends::FriendsController;
using Vovez::Friends::PendingFriendsListEntry;

bool MyListItemViewsHolder::CanPresentModelType(const FriendshipRef& friendship) const {
    // If either side is missing, both must be: a row without an entry fits a null friendship and
    // nothing else.
    if (!friendship || !entry) return !friendship && !entry;
    return friendship->pending ? dynamic_cast<PendingFriendsListEntry*>(entry.Get()) != nullptr
                               : dynamic_cast<AcceptedFriendsListEntry*>(entry.Get()) != nullptr;
}

const SceneObject& FriendsListAdapter::TemplateFor(int index) const {
    auto& friendship = Data[index];
    return *(!friendship ? parameters.separator : friendship->pending ? parameters.pending : parameters.accepted);
}

bool FriendsListAdapter::Suits(const RowHolder& row, int index) const {
    return static_cast<const MyListItemViewsHolder&>(row).CanPresentModelType(Data[index]);
}

void FriendsListAdapter::Fill(RowHolder& row) {
    auto& entry = static_cast<MyListItemViewsHolder&>(row).entry;
    if (!entry) return;
    if (!avatarThumbnailsRig) avatarThumbnailsRig = Avatar3D::AvatarThumbnailsRig::OfScene();
    auto& friendship = Data[row.Index()];
    // SetUp turns the highlight off, so it has to run before SetHighlighted below.
    entry->SetUp(friendship, avatarThumbnailsRig);
    auto* controller = parameters.friendsController.Get();
    entry->SetButtonHandler({controller, &FriendsController::OnFriendEntryClicked});
    // It may have been out of sight for a while.
    entry->SetHighlighted(controller->IsOpen(friendship));
}

REGISTER_TYPE(MyParams)
REGISTER_TYPE(FriendsListAdapter)

}

#pragma once
#include "core/ui/lists/ItemList.h"
#include "hub/friends/FriendsListEntry.h"

namespace Kelvex::Vovez::Friends {
class FriendsController;
}

namespace Kelvex::ListViews::Lists {
using Vovez::Friends::FriendshipRef;

/// A row of the friends list, or the line between requests that came and requests that went out.
class MyListItemViewsHolder : public RowHolder {
public:
    static constexpr float SEPARATOR_HEIGHT = 50;
    /// None on a separator.
    Ref<Vovez::Friends::FriendsListEntry> entry;

    void CollectViews() override { entry = Object().Find<Vovez::Friends::FriendsListEntry>(); }
    void UpdateSize() override {
        if (!entry) Root().SetSizeAlong(1, SEPARATOR_HEIGHT);
    }
    /// Whether it may be reused for this friendship, or, for none, as a separator.
    bool CanPresentModelType(const FriendshipRef& friendship) const;
};

/// What rows of each kind are copies of.
struct MyParams {
    Ref<Vovez::Friends::FriendsController> friendsController;
    Ref<SceneObject> accepted, pending, separator;
    DESCRIBE(MyParams, (), friendsController, accepted, pending, separator)
};

/// The friends list. An empty item is a separator.
class FriendsListAdapter : public LongList {
public:
    ItemList<FriendshipRef> Data{*this};
    void SetItems(std::vector<FriendshipRef> items) { Data.Reset(std::move(items)); }

protected:
    const SceneObject& TemplateFor(int index) const override;
    bool Suits(const RowHolder& row, int index) const override;
    std::unique_ptr<RowHolder> NewHolder() const override { return std::make_unique<MyListItemViewsHolder>(); }
    void Fill(RowHolder& row) override;

private:
    MyParams parameters;
    Ref<Avatar3D::AvatarThumbnailsRig> avatarThumbnailsRig;
    DESCRIBE(FriendsListAdapter, (LongList), parameters)
};

}

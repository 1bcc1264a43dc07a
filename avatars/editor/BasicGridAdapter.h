/*
 * Feeds a grid with wearable things: SetItems replaces the whole list in Data, NewHolder supplies
 * the cells and Fill puts the content into them.
 */
#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "core/ui/lists/ItemList.h"
#include "core/ui/lists/LongGrid.h"

namespace Kelvex::Avatar3D { class AvatarItemButton; }

namespace Kelvex::ListViews::Grids {

/// A cell of the editor's grid.
class MyGridItemViewsHolder : public RowHolder {
public:
    Ref<Avatar3D::AvatarItemButton> avatarItemButton;
    void CollectViews() override;
};

/// The editor's grid of things to wear.
class BasicGridAdapter : public LongGrid {
public:
    ItemList<Avatar3D::AvatarItemModelAndAsset> Data{*this};
    void SetItems(std::vector<Avatar3D::AvatarItemModelAndAsset> items) { Data.Reset(std::move(items)); }

protected:
    // The grid knows its cells only as RowHolder; each one made here is a MyGridItemViewsHolder
    // with its avatarItemButton.
    std::unique_ptr<RowHolder> NewHolder() const override { return std::make_unique<MyGridItemViewsHolder>(); }
    void Fill(RowHolder& row) override;

private:
    DESCRIBE(BasicGridAdapter, (LongGrid))
};

}

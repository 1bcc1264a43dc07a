#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "core/ui/lists/ItemList.h"
#include "core/ui/lists/LongGrid.h"

namespace Kelvex::ListViews::Grids {

/// The editor's grid of things to wear; each cell is an AvatarItemButton.
class BasicGridAdapter : public LongGrid {
public:
    ItemList<Avatar3D::AvatarItemModelAndAsset> Data{*this};
    void SetItems(std::vector<Avatar3D::AvatarItemModelAndAsset> items) { Data.Reset(std::move(items)); }

protected:
    void Fill(RowHolder& row) override;

private:
    DESCRIBE(BasicGridAdapter, (LongGrid))
};

}

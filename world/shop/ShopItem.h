#pragma once
#include <memory>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/records/WorldRecords.h"

namespace Kelvex::Games::Shop {
using namespace Engine;

/// What the shop sells. List and preview hold the same record, so that a purchase shows in both.
using Ware = std::shared_ptr<Garden::InventoryItemModel>;

/// How many somebody has. While a present is chosen, those that are on their way to the friend count too.
int CorrectedNumberOwned(const Garden::InventoryItemModel& model);
/// Wallpapers are bought once.
bool CanPurchase(const Garden::InventoryItemModel& model);

/// One tile in the shop's list.
class ShopItem : public Component {
public:
    static constexpr Colour _purchasableBackgroundColor{12 / 255.f, 179 / 255.f, 48 / 255.f, 1},
        _unpurchasableBackgroundColor{136 / 255.f, 136 / 255.f, 136 / 255.f, 1}, _purchasableTextColor{1, 1, 1, 1},
        _unpurchasableTextColor{221 / 255.f, 221 / 255.f, 221 / 255.f, 221 / 255.f};

    Event<const Ware&> ItemClicked;
    const Ware& Item() const { return _item; }
    void LoadItem(const Ware& item);
    /// Grey when it can't be bought again.
    void SetPurchaseVisuals();
    void ItemSelected() { _highlightImage->Object().SetActive(true); }
    void ItemDeselected() { _highlightImage->Object().SetActive(false); }

    void OnEnabled() override { _itemButton->onClick.Add({this, &ShopItem::Click}); }
    void OnDisabled() override { _itemButton->onClick.Remove({this, &ShopItem::Click}); }

private:
    void Click() { ItemClicked(_item); }
    Ref<Image> _itemImage;
    Ref<Text> _costTextField;
    Ref<Button> _itemButton;
    Ref<Graphic> _costBackgroundImage, _highlightImage, _itemFade;
    Ware _item;
    DESCRIBE(ShopItem, (Component), _itemImage, _costTextField, _itemButton, _costBackgroundImage, _highlightImage, _itemFade)
};

}

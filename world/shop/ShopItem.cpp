/*
 * Works out from a stock record whether the thing can be bought once more, and paints its tile
 * accordingly. The tile holds the shared record, so SetPurchaseVisuals can run again after a deal
 * and finds the new numbers without another LoadItem.
 */
#include "world/shop/ShopItem.h"

#include "avatars/gifts/GiftingManager.h"
#include "engine/log/Log.h"
#include "world/garden/GardenSingleton.h"

namespace Kelvex::Games::Shop {

int CorrectedNumberOwned(const Garden::InventoryItemModel& model) {
    return model.owned + (Gifting::GiftingManager::HasGiftingContext() ? model.pending_gifts : 0);
}

// With infinite_placement, owned 0 and pending_gifts 1, the answer is yes for oneself but no while
// a present is chosen.
bool CanPurchase(const Garden::InventoryItemModel& model) {
    return !model.infinite_placement || CorrectedNumberOwned(model) <= 0;
}

void ShopItem::LoadItem(const Ware& item) {
    _item = item;
    Object().SetName("Shop " + item->code);
    _costTextField->SetText(std::to_string(item->price));
    if (auto asset = Garden::GardenSingleton::Instance()->itemsCollection->GetItem(item->code)) _itemImage->SetSprite(asset->icon);
    _highlightImage->SetOn(true);
    // A tile from the pool may still be lit from its last use.
    ItemDeselected();
    SetPurchaseVisuals();
}

void ShopItem::SetPurchaseVisuals() {
    try {
        bool can = CanPurchase(*_item);
        _costBackgroundImage->SetColour(can ? _purchasableBackgroundColor : _unpurchasableBackgroundColor);
        _costTextField->SetColour(can ? _purchasableTextColor : _unpurchasableTextColor);
        _itemFade->SetOn(!can);
    } catch (const std::exception& error) {
        Log::Error(std::string("An exception occurred in ShopItem.SetPurchaseVisuals. Have you set all fields in the Inspector? Error: ") +
                   error.what());
    }
}

REGISTER_TYPE(ShopItem)

}

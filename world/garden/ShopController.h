/*
 * Declares the shop component, whose scene references are listed in DESCRIBE together with Open
 * and Buy, while the coin count and the chosen item are left out of it as running state.
 */
#pragma once
#include "engine/ui/Button.h"
#include "world/garden/InventoryManager.h"

namespace Kelvex::Games::Garden {

/// Sells things for the garden. The learning server counts the coins.
class ShopController : public Component {
public:
    void Open();
    void Buy();
    void OnStarted() override;

private:
    void ShowItems(const Catalog& catalog);
    void Ask(const InventoryItemModel& model);
    void UpdateCoins(int balance);

    Ref<SceneObject> page, parent, question, tooDear;
    Ref<Button> itemTemplate;
    Ref<Text> coinsText, priceText;
    Ref<Image> questionPicture;
    int _coins = 0;
    // Empty while nothing is chosen, so check it before reading.
    std::optional<InventoryItemModel> _chosen;
    DESCRIBE(ShopController, (Component), page, parent, question, tooDear, itemTemplate, coinsText, priceText,
             questionPicture, Open, Buy)
};

}

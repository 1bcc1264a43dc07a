#pragma once
#include "engine/ui/Button.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

/// Sells things for the garden. The learning server counts the coins.
class ShopController : public Component {
public:
    void Open();
    void Buy();
    void OnStarted() override;
    /// As received last.
    const ::Kelvex::Games::Garden::Catalog& Catalog() const { return _catalog; }

private:
    void ShowItems(const ::Kelvex::Games::Garden::Catalog& catalog);
    void Ask(const InventoryItemModel& model);
    void UpdateCoins(int balance);

    Ref<SceneObject> page, parent, question, tooDear;
    Ref<Button> itemTemplate;
    Ref<Text> coinsText, priceText;
    Ref<Image> questionPicture;
    int _coins = 0;
    ::Kelvex::Games::Garden::Catalog _catalog;
    std::optional<InventoryItemModel> _chosen;
    DESCRIBE(ShopController, (Component), page, parent, question, tooDear, itemTemplate, coinsText, priceText,
             questionPicture, Open, Buy)
};

}

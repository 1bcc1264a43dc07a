#include "world/shop/ShopController.h"

#include "engine/object/World.h"
#include "online/api/WebAPI.h"
#include "online/records/AccountRecords.h"

namespace Kelvex::Games::Garden {

using ::Synchronisation::WebAPI;

void ShopController::OnStarted() {
    WebAPI::GetCurrentCoins({this, [this](const ::Synchronisation::CoinsResponse& answer) { UpdateCoins(answer.coins); }}, {});
}

void ShopController::UpdateCoins(int balance) {
    _coins = balance;
    coinsText->SetText(std::to_string(balance));
}

void ShopController::Open() {
    page->SetActive(true);
    WebAPI::GetShopItems({this, &ShopController::ShowItems}, {}, "garden");
}

void ShopController::ShowItems(const ::Kelvex::Games::Garden::Catalog& catalog) {
    _catalog = catalog;
    for (int i = 0; i < parent->ChildCount(); ++i) Destroy(parent->Child(i));
    std::vector<InventoryItemModel> models;
    for (auto& [category, items] : catalog.items) models.insert(models.end(), items.begin(), items.end());
    std::ranges::stable_sort(models, {}, &InventoryItemModel::price);
    auto& catalogue = World::Now().Find<InventoryManager>()->Catalogue();
    for (auto& model : models) {
        auto asset = catalogue.GetItem(model.code);
        if (!asset) continue;
        auto& button = Copy(itemTemplate, parent.Get());
        button.Object().SetName("Buy " + model.code);
        button.Object().Below("Picture")->Find<Image>()->SetSprite(asset->icon);
        button.Object().FindBelow<Text>(Also::Inactive)->SetText(std::to_string(model.price));
        button.onClick.Add({this, [this, model] { Ask(model); }});
    }
}

void ShopController::Ask(const InventoryItemModel& model) {
    if (model.price > _coins) return tooDear->SetActive(true);
    _chosen = model;
    priceText->SetText(std::to_string(model.price));
    questionPicture->SetSprite(World::Now().Find<InventoryManager>()->Catalogue().GetItem(model.code)->icon);
    question->SetActive(true);
}

void ShopController::Buy() {
    question->SetActive(false);
    if (!_chosen) return;
    auto bought = *std::exchange(_chosen, std::nullopt);
    WebAPI::PurchaseShopItems({this, [this, bought](const PurchaseData& answer) {
                                   UpdateCoins(answer.coin_balance);
                                   auto inventory = World::Now().Find<InventoryManager>();
                                   inventory->AddItem(inventory->Catalogue().GetItem(bought.code));
                               }}, {}, bought.id);
}

REGISTER_TYPE(ShopController)

}

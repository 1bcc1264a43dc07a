#pragma once
#include "core/ui/lists/PagedList.h"
#include "engine/ui/Text.h"
#include "online/records/AchievementRecords.h"

/// The list of what earned and took coins.
namespace Kelvex::Core::Achievements::CoinLedger {
using namespace Engine;
using Kelvex::Achievements::CoinLedgerData;
using Kelvex::Achievements::LedgerCategory;

struct LedgerCategoryMapping {
    LedgerCategory category = LedgerCategory::unknown;
    AssetRef<Sprite> icon;
    DESCRIBE(LedgerCategoryMapping, (), category, icon)
};

/// A picture for each kind of payment.
class CoinLedgerCategoryContainer : public DataAsset {
public:
    /// The first one for a kind that has none.
    AssetRef<Sprite> GetIconForCategory(LedgerCategory category) const;

private:
    std::vector<LedgerCategoryMapping> _categoryIcons;
    DESCRIBE(CoinLedgerCategoryContainer, (), _categoryIcons)
};

/// A row of the ledger. Coins that came and coins that went differ in their colours.
class CoinLedgerEntry : public Component {
public:
    void SetUp(const CoinLedgerData& data, const AssetRef<Sprite>& icon);

private:
    Ref<Graphic> categoryBackground;
    Ref<Image> categoryIcon;
    Ref<Text> descriptionText, timestampText, balanceText;
    Colour iconBackgroundCol_gainedMoney, iconBackgroundCol_spentMoney, transactionTextCol_gainedMoney, transactionTextCol_spentMoney;
    DESCRIBE(CoinLedgerEntry, (Component), categoryBackground, categoryIcon, descriptionText, timestampText, balanceText,
             iconBackgroundCol_gainedMoney, iconBackgroundCol_spentMoney, transactionTextCol_gainedMoney, transactionTextCol_spentMoney)
};

class CoinLedgerListAdapter : public ListViews::PagedListOf<CoinLedgerData> {
public:
    AssetRef<CoinLedgerCategoryContainer> categories;

protected:
    void FillItem(ListViews::RowHolder& row, const CoinLedgerData& data) override {
        row.Object().Find<CoinLedgerEntry>()->SetUp(data, categories->GetIconForCategory(data.LedgerCategory()));
    }

private:
    DESCRIBE(CoinLedgerListAdapter, (ListViews::PagedList))
};

}

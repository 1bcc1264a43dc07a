/*
 * Fills the rows of the coin ledger. The adapter finds the picture for an entry's category and
 * hands both to the row, which sets its texts and one of two colour pairs.
 */
#include "rewards/treasure/coins/CoinLedgerListAdapter.h"

#include <ranges>

namespace Kelvex::Core::Achievements::CoinLedger {

AssetRef<Sprite> CoinLedgerCategoryContainer::GetIconForCategory(LedgerCategory category) const {
    // Goes from the back, so of two mappings for one category the later wins. With no mappings at
    // all the result is null.
    for (auto& mapping : std::views::reverse(_categoryIcons))
        if (mapping.category == category) return mapping.icon;
    return _categoryIcons.empty() ? nullptr : _categoryIcons.front().icon;
}

void CoinLedgerEntry::SetUp(const CoinLedgerData& data, const AssetRef<Sprite>& icon) {
    bool gained = data.HasGainedMoney();
    descriptionText->SetText(data.LocalisedDescription());
    timestampText->SetText(data.CreatedAt());
    balanceText->SetText(data.FormattedAmount());
    balanceText->SetColour(gained ? transactionTextCol_gainedMoney : transactionTextCol_spentMoney);
    categoryIcon->SetSprite(icon);
    categoryBackground->SetColour(gained ? iconBackgroundCol_gainedMoney : iconBackgroundCol_spentMoney);
}

REGISTER_TYPE(LedgerCategoryMapping)
REGISTER_TYPE(CoinLedgerCategoryContainer)
REGISTER_TYPE(CoinLedgerEntry)
REGISTER_TYPE(CoinLedgerListAdapter)

}

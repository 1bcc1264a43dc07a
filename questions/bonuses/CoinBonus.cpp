/*
 * Finds the look of a bonus by its type and fills a line with the coins it added, its name and a
 * copy of its badge.
 */
#include "questions/bonuses/CoinBonus.h"

#include "core/helpers/TransformExtensions.h"

namespace CoinBonuses {

const CoinBonusModel* CoinBonusModelContainer::GetCoinBonusModel(CoinBonusType type) const {
    for (auto& model : coinBonusModels)
        if (model.bonusType == type) return &model;
    return nullptr;
}

void CoinBonusElement::Initialise(const CoinBonusModel& model, int multiplier, int coinScore) {
    // The plain coins are not part of the bonus: 15 coins at multiplier 3 give "+30". A multiplier
    // of 1 still gives "+15".
    bonusAmountText->SetText("+" + std::to_string(coinScore * std::max(multiplier - 1, 1)));
    bonusTypeText->SetText(model.bonusDescription.Text());
    Kelvex::GamesFramework::Utils::TransformExtensions::DestroyChildren(*graphicParent);
    if (model.bonusGraphicTemplate) Copy(*model.bonusGraphicTemplate, &*graphicParent);
}

REGISTER_TYPE(CoinBonusModel)
REGISTER_TYPE(CoinBonusModelContainer)
REGISTER_TYPE(CoinBonusElement)

}

/*
 * Translates a session's multipliers into bonus models and writes a model as a line of added
 * coins. ModelsFor yields the pairs that Initialise takes, together with the coins before any
 * multiplier.
 */
#include "questions/coins/CoinBonuses.h"

#include "core/helpers/TransformExtensions.h"

namespace CoinBonuses {

const CoinBonusModel* CoinBonusModelContainer::GetCoinBonusModel(CoinBonusType type) const {
    for (auto& model : coinBonusModels)
        if (model.bonusType == type) return &model;
    return nullptr;
}

std::vector<std::pair<const CoinBonusModel*, int>> CoinBonusModelContainer::ModelsFor(int homeMultiplier, int contestMultiplier) const {
    // The pointers lead into coinBonusModels and hold only while that vector is unchanged.
    std::vector<std::pair<const CoinBonusModel*, int>> models;
    auto add = [&](CoinBonusType type, int multiplier) {
        if (auto* model = GetCoinBonusModel(type); model && multiplier > 1) models.emplace_back(model, multiplier);
    };
    add(CoinBonusType::HomeBonus_2x, homeMultiplier);
    // A contest multiplier of 1 also picks the mega bonus here, but add drops it, as it does a
    // type without a model.
    add(contestMultiplier == 2 ? CoinBonusType::ContestBonus_2x : CoinBonusType::ContestMegabonus_3x, contestMultiplier);
    return models;
}

void CoinBonusElement::Initialise(const CoinBonusModel& model, int multiplier, int coinScore) {
    bonusAmountText->SetText("+" + std::to_string(coinScore * std::max(multiplier - 1, 1)));
    bonusTypeText->SetText(model.bonusDescription.Text());
    // A line can be filled again, so the earlier badge goes first.
    Kelvex::GamesFramework::Utils::TransformExtensions::DestroyChildren(*graphicParent);
    if (model.bonusGraphicTemplate) Copy(*model.bonusGraphicTemplate, graphicParent.Get());
}

REGISTER_TYPE(CoinBonusModel)
REGISTER_TYPE(CoinBonusModelContainer)
REGISTER_TYPE(CoinBonusElement)

}

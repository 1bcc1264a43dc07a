#pragma once
#include "engine/ui/Text.h"

/// What multiplies the coins of a game.
namespace CoinBonuses {
using namespace Engine;

enum class CoinBonusType { HomeBonus_2x, ContestBonus_2x, ContestMegabonus_3x };
DESCRIBE_ENUM(CoinBonusType, HomeBonus_2x, ContestBonus_2x, ContestMegabonus_3x)

struct CoinBonusModel {
    CoinBonusType bonusType = CoinBonusType::HomeBonus_2x;
    /// The template of its badge.
    Ref<SceneObject> bonusGraphicTemplate;
    LocalisedText bonusDescription;
    DESCRIBE(CoinBonusModel, (), bonusType, bonusGraphicTemplate, bonusDescription)
};

class CoinBonusModelContainer : public DataAsset {
public:
    /// Null when there is none of that type.
    const CoinBonusModel* GetCoinBonusModel(CoinBonusType type) const;
    /// Those that a game session's multipliers stand for, each with its multiplier.
    std::vector<std::pair<const CoinBonusModel*, int>> ModelsFor(int homeMultiplier, int contestMultiplier) const;

private:
    std::vector<CoinBonusModel> coinBonusModels;
    DESCRIBE(CoinBonusModelContainer, (), coinBonusModels)
};

/// A line of the coins' bag: how many coins a bonus added.
class CoinBonusElement : public Component {
public:
    void Initialise(const CoinBonusModel& model, int multiplier, int coinScore);
    std::vector<Ref<Text>> ReturnTexts() const { return {bonusAmountText, bonusTypeText}; }

private:
    Ref<Text> bonusAmountText, bonusTypeText;
    Ref<SceneObject> graphicParent;
    DESCRIBE(CoinBonusElement, (Component), bonusAmountText, graphicParent, bonusTypeText)
};

}

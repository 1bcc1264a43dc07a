#pragma once
#include "engine/describe/Asset.h"
#include "engine/language/Language.h"
#include "engine/ui/Text.h"

namespace CoinBonuses {
using namespace Engine;

enum class CoinBonusType { HomeBonus_2x, ContestBonus_2x, ContestMegabonus_3x };
DESCRIBE_ENUM(CoinBonusType, HomeBonus_2x, ContestBonus_2x, ContestMegabonus_3x)

/// How a bonus looks and what it is called.
struct CoinBonusModel {
    CoinBonusType bonusType = CoinBonusType::HomeBonus_2x;
    Ref<SceneObject> bonusGraphicTemplate;
    LocalisedText bonusDescription;
    DESCRIBE(CoinBonusModel, (), bonusType, bonusGraphicTemplate, bonusDescription)
};

/// All bonuses that there are.
class CoinBonusModelContainer : public DataAsset {
public:
    std::vector<CoinBonusModel> coinBonusModels;

    /// None when it is not listed.
    const CoinBonusModel* GetCoinBonusModel(CoinBonusType type) const;
    DESCRIBE(CoinBonusModelContainer, (), coinBonusModels)
};

/// A line after a game: the coins that a bonus added.
class CoinBonusElement : public Component {
public:
    void Initialise(const CoinBonusModel& model, int multiplier, int coinScore);
    /// The amount and the name, to be given one size with those of other lines.
    std::vector<Ref<Text>> ReturnTexts() const { return {bonusAmountText, bonusTypeText}; }

private:
    Ref<Text> bonusAmountText;
    Ref<SceneObject> graphicParent;
    Ref<Text> bonusTypeText;
    DESCRIBE(CoinBonusElement, (Component), bonusAmountText, graphicParent, bonusTypeText)
};

}

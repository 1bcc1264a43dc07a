/*
 * Declares the two halves of a game's reward, a bag with bonus lines and a button that leads on.
 * Both are filled through Initialise with the coins before multipliers, which they take from the
 * latest session themselves.
 */
#pragma once
#include "core/language/KelvexLocalizationHelpers.h"
#include "core/ui/Presenters.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "questions/coins/CoinBonuses.h"

namespace Corrections {
using namespace Engine;

// Declared only, as the header needs no more than a reference to it.
class CorrectionsControllerBase;

/// The bag with the coins of a game, and a line for each bonus.
class CoinRewardArea : public Component {
public:
    void Initialise(int coinsAwarded);

private:
    // Initialise destroys the other children of coinBonusParent, so nothing lasting belongs there
    // besides the bag.
    Ref<SceneObject> coinBagTf, coinBonusParent;
    Ref<Text> coinBagText;
    std::string coinBagTextFormat = "{0} <sprite=\"coin-3\" name=\"coin-3\">";
    // Copied for each line. It must not lie under coinBonusParent, or it would be destroyed before
    // it is copied.
    Ref<CoinBonuses::CoinBonusElement> coinBonusTemplate;
    AssetRef<CoinBonuses::CoinBonusModelContainer> coinBonusModelContainer;
    /// May be missing.
    Ref<Kelvex::Common::Utilities::TextAutoSizeController> textAutoSizeController;
    DESCRIBE(CoinRewardArea, (Component), coinBagTf, coinBagText, coinBagTextFormat, coinBonusTemplate, coinBonusParent,
             coinBonusModelContainer, textAutoSizeController)
};

/// Collects the coins, all bonuses included, and goes on. It reacts once.
class CoinRewardButton : public Component {
public:
    using Needs = Companions<Button, AudioSource>;
    void Initialise(CorrectionsControllerBase& controller, int coins);
    void OnCreated() override;

private:
    void OnButtonPressed();
    void TurnPage();

    Ref<Text> buttonText;
    // The format receives the multiplied sum as its first value and the matching form of "coins"
    // as its second.
    LocalisedText buttonHasCoinsFormat, buttonNoCoinsMessage;
    // The sounds are spread over this time, and the page turns 0.1 s after it.
    float totalCoinDuration = 0.4f;
    AssetRef<AudioClip> coinAudioClip;
    Vec3 punch{0.1f};
    float duration = 0.3f;
    int vibrato = 10;
    float elasticity = 1;
    /// Every press counts, with these coins.
    bool isTest = false;
    // At 0 a test press turns the page at once, without effects.
    int testCoins = 0;

    Ref<CorrectionsControllerBase> _correctionsController;
    // Decides whether there are effects and how many sounds.
    int _coinsAwarded = 0;
    bool _pressed = false;
    DESCRIBE(CoinRewardButton, (Component), buttonText, buttonHasCoinsFormat, buttonNoCoinsMessage, totalCoinDuration, coinAudioClip,
             punch, duration, vibrato, elasticity, isTest, testCoins)
};

}

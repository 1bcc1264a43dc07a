/*
 * Shows what a game earned and lets the player collect it. CoinRewardArea writes the plain coins
 * on the bag and adds a line for each bonus of the latest session. CoinRewardButton shows the
 * multiplied sum; a press plays its effects and then asks the controller for the next page.
 */
#include "questions/corrections/CoinReward.h"

#include "core/helpers/TransformExtensions.h"
#include "core/text/SafeString.h"
#include "engine/animation/Animate.h"
#include "online/records/Activity.h"
#include "online/records/IGameSession.h"
#include "questions/corrections/CorrectionsController.h"

namespace Corrections {

using Kelvex::GamesFramework::LatestGameSession;
using Utils::SafeString::Format;

void CoinRewardArea::Initialise(int coinsAwarded) {
    coinBagText->SetText(coinsAwarded == 0 ? "" : Format(coinBagTextFormat, coinsAwarded));
    // The bag shares its parent with the lines and is spared by its name. This comes before the
    // return below, so old lines vanish even when no coins were won.
    Kelvex::GamesFramework::Utils::TransformExtensions::DestroyChildrenExcept(*coinBonusParent, coinBagTf->Name());
    auto& session = LatestGameSession();
    if (coinsAwarded <= 0 || !Activities::Activity::Current() || !session) return;
    std::vector<Ref<Text>> texts;
    for (auto [model, multiplier] : coinBonusModelContainer->ModelsFor(session->options.home_multiplier, session->options.contest_multiplier)) {
        auto& line = Copy(coinBonusTemplate, coinBonusParent.Get());
        line.Initialise(*model, multiplier, coinsAwarded);
        // Collected across all lines, so that the texts can be given one size together.
        for (auto& text : line.ReturnTexts()) texts.push_back(text);
    }
    if (!textAutoSizeController || texts.empty()) return;
    textAutoSizeController->SetTexts(texts);
    textAutoSizeController->Resize(0);
}

void CoinRewardButton::OnCreated() { Object().Find<Button>()->onClick.Add({this, &CoinRewardButton::OnButtonPressed}); }

void CoinRewardButton::Initialise(CorrectionsControllerBase& controller, int coins) {
    _correctionsController = controller;
    _coinsAwarded = coins;
    auto& session = LatestGameSession();
    // Only the label shows the multiplied sum: 15 coins at a combined multiplier of 3 read 45.
    // _coinsAwarded keeps the 15.
    coins *= session ? std::max(session->options.CombinedMultiplier(), 1) : 1;
    auto noun = Kelvex::Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("coins", coins);
    buttonText->SetText(coins <= 0 ? buttonNoCoinsMessage.Text() : Format(buttonHasCoinsFormat, coins, noun));
}

void CoinRewardButton::OnButtonPressed() {
    // The controller is checked first, so a press before Initialise is not used up.
    if (!_correctionsController || (std::exchange(_pressed, true) && !isTest)) return;
    int coins = isTest ? testCoins : _coinsAwarded;
    if (coins <= 0) return TurnPage();
    // Arranged before the return for a missing clip, so the page turns without sound too.
    Animate::Call(*this, totalCoinDuration + 0.1f, {this, &CoinRewardButton::TurnPage});
    Animate::Punch(Object(), Animate::Of::Scale, punch, duration, vibrato, elasticity);
    if (!coinAudioClip) return;
    auto play = [this] { Object().Find<AudioSource>()->PlayOneShot(coinAudioClip); };
    int sounds = std::clamp(coins, 1, 3);
    play();
    // Three sounds at most, spread over the duration: with 0.4 s they start at 0, 0.13 and 0.27 s,
    // before the page turns at 0.5 s.
    for (int i = 1; i < sounds; ++i) Animate::Call(*this, float(i) * totalCoinDuration / float(sounds), {this, play});
}

void CoinRewardButton::TurnPage() { _correctionsController->NextPage(); }

REGISTER_TYPE(CoinRewardArea)
REGISTER_TYPE(CoinRewardButton)

}

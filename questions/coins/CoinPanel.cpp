/*
 * Shows a question's coins and moves them into the bag or makes them vanish. SetCoinValue comes
 * first and lays out the row; then GiveCoinReward sends the coins off one by one, or
 * HideCoinReward shrinks them away. Hiding the panel may interrupt either, so OnDisabled settles
 * what was unfinished and OnEnabled puts the coins and the bag back in their original state.
 */
#include "questions/coins/CoinPanel.h"

#include "core/audio/StaticAudioSource.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Questions {

void CoinPanel::OnCreated() {
    if (!_hasBeenActivated) Object().SetActive(false);
}

void CoinPanel::ShowCount() {
    int all = 0;
    // Hidden panels count as well, since each keeps the coins that were won through it.
    for (auto& panel : World::Now().FindAll<CoinPanel>(Also::Inactive)) all += panel->_coinsCollected;
    coinsText->SetText(all > 0 ? Utils::SafeString::Format(coinsTextFormat, all) : "");
}

void CoinPanel::OnEnabled() {
    ShowCount();
    // The first time, the coins still stand where the scene put them, so their places are recorded
    // rather than restored.
    if (_places.empty()) {
        for (auto& coin : coins) _places.push_back({coin->LocalPosition(), coin->LocalScale()});
        _originalCoinBagScale = coinBag->LocalScale();
        return;
    }
    for (std::size_t i = 0; i < coins.size(); ++i) {
        coins[i]->SetLocalPosition(_places[i].position);
        coins[i]->SetLocalScale(_places[i].scale);
    }
    coinBag->SetLocalScale(_originalCoinBagScale);
}

void CoinPanel::OnDisabled() {
    for (auto& animation : std::exchange(_running, {})) animation.Stop();
    if (std::exchange(_areTaken, false))
        for (auto& coin : coins) coin->SetActive(false);
    // With three coins sent and one landed, the other two are added here. The text follows at the
    // next ShowCount.
    _coinsCollected += std::exchange(_coinsFlying, 0);
}

void CoinPanel::SetCoinValue(int coinValue) {
    _coinValue = coinValue;
    // Set before the panel is switched on, so that OnCreated, should it run only then, does not
    // switch it off again.
    _hasBeenActivated |= coinValue > 0;
    // Whatever still flies goes back to its place.
    Object().SetActive(false);
    Object().SetActive(coinValue > 0);
    // This has to follow the switching, because OnDisabled may turn off coins that were taken. A
    // value of 5 with three coins shows all three.
    for (std::size_t i = 0; i < coins.size(); ++i) coins[i]->SetActive(int(i) < coinValue);
}

std::vector<Ref<SceneObject>> CoinPanel::ActiveCoins() const {
    std::vector<Ref<SceneObject>> active;
    for (auto& coin : coins)
        if (coin->IsActive()) active.push_back(coin);
    return active;
}

void CoinPanel::GiveCoinReward() {
    auto active = ActiveCoins();
    if (_coinValue <= 0 || active.empty()) return;
    _coinsFlying = int(active.size());
    // The coins share the total time: four of them take 0.1 s each out of 0.4 s.
    Send(active, 0, totalCoinDuration / float(active.size()));
}

/// One after the other.
void CoinPanel::Send(std::vector<Ref<SceneObject>> flying, std::size_t index, float duration) {
    if (index == flying.size()) return;
    auto& coin = *flying[index];
    // The scale of the coin's parents, which turns the jump's height from units into world size: a
    // world scale of 0.5 at a local scale of 1 makes 40 into 20. The lower bound prevents a
    // division by zero.
    float unit = coin.WorldScale().y / std::max(coin.LocalScale().y, 0.001f);
    _running.push_back(Animate::Scale(coin, coinEndPoint->LocalScale(), duration));
    _running.push_back(Animate::Jump(coin, coinEndPoint->Position(), coinJumpPower * unit, 1, duration,
                                     {.easing = Easing::Linear, .onComplete = {this, [=, this] {
                                                                                   Land();
                                                                                   Send(flying, index + 1, duration);
                                                                               }}}));
}

void CoinPanel::Land() {
    ++_coinsCollected, --_coinsFlying;
    ShowCount();
    if (auto source = Audio::StaticAudioSource::AudioSource(); source && coinAudioClip) source->PlayOneShot(coinAudioClip);
    _running.push_back(Animate::Punch(*coinBag, Animate::Of::Scale, bagPunchAmount, 0.15f));
}

void CoinPanel::HideCoinReward() {
    // Without coins there is no puff either.
    if (ActiveCoins().empty()) return;
    _areTaken = true;
    if (coinPoofObj) coinPoofObj->SetActive(true);
    for (auto& coin : coins)
        _running.push_back(Animate::Scale(*coin, Vec3(0), hideCoinDuration, {.onComplete = {coin.Get(), [coin] { coin->SetActive(false); }}}));
}

REGISTER_TYPE(CoinPanel)

}

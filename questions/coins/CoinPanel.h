#pragma once
#include "engine/animation/Animate.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Text.h"

namespace Kelvex::Questions {
using namespace Engine;

/// What a question is worth: a row of coins that jump into a bag after a right answer, and are gone after a wrong one. It
/// only shows that; the game's coins are counted elsewhere.
class CoinPanel : public Component {
public:
    void SetCoinValue(int coinValue);
    void GiveCoinReward();
    void HideCoinReward();
    bool OriginalCoinTransformsSet() const { return !_places.empty(); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Place {
        Vec3 position, scale;
    };
    std::vector<Ref<SceneObject>> ActiveCoins() const;
    void Send(std::vector<Ref<SceneObject>> coins, std::size_t index, float duration);
    void Land();
    void ShowCount();

    Ref<SceneObject> coinBag;
    Vec3 bagPunchAmount{0.1f};
    Ref<Text> coinsText;
    std::string coinsTextFormat = "{0} <sprite=\"coin-1\" name=\"coin-1\">";
    std::vector<Ref<SceneObject>> coins;
    Ref<SceneObject> coinEndPoint;
    /// For all coins together.
    float totalCoinDuration = 0.4f;
    /// In units.
    float coinJumpPower = 40;
    float hideCoinDuration = 0.4f;
    Ref<SceneObject> coinPoofObj;
    AssetRef<AudioClip> coinAudioClip;

    std::vector<Place> _places;
    Vec3 _originalCoinBagScale{1};
    /// In this panel. A game has one for each way of answering; the bag shows what they have together.
    int _coinsCollected = 0;
    /// Of a right answer, still on their way. They count even if the next question comes first.
    int _coinsFlying = 0;
    int _coinValue = 0;
    bool _hasBeenActivated = false;
    /// They are gone at the next attempt, even if the panel is hidden before they are.
    bool _areTaken = false;
    std::vector<Animation> _running;
    DESCRIBE(CoinPanel, (Component), coinBag, bagPunchAmount, coinsText, coinsTextFormat, coins, coinEndPoint, totalCoinDuration,
             coinJumpPower, hideCoinDuration, coinPoofObj, coinAudioClip)
};

}

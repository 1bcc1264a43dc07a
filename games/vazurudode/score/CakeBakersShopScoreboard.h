#pragma once
#include "engine/ui/Text.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::VazuRudode {
using namespace Engine;

/// What all bakers have earned together.
class CakeBakersShopScoreboard : public Component {
public:
    static constexpr int INITIAL_SCORE = 0;
    void UpdateInGameScore(int score) { _cakeScoreText->SetText(SafeString::Format(_cakeStoreTextPatternLocalised, score)); }
    void OnCreated() override { UpdateInGameScore(INITIAL_SCORE); }

private:
    Localization::LocalizedMessage _cakeStoreTextPatternLocalised;
    Ref<Text> _cakeScoreText;
    DESCRIBE(CakeBakersShopScoreboard, (Component), _cakeStoreTextPatternLocalised, _cakeScoreText)
};

/// The small print on an order: which version of the shop and of the app it comes from.
class VersionPanel : public Component {
public:
    void OnCreated() override;

private:
    std::string m_HarcodeVersion;
    Ref<Text> m_VersionText;
    DESCRIBE(VersionPanel, (Component), m_HarcodeVersion, m_VersionText)
};

}

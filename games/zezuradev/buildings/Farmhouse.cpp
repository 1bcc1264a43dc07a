/*
 * Shows one of several tier objects at a time and swaps it for the next on each TierUp().
 */
#include "games/zezuradev/buildings/Farmhouse.h"

#include "games/zezuradev/ZezuradevGame.h"

namespace Kelvex::Games::Zezuradev {

void Farmhouse::OnCreated() {
    for (int i = 0; i < int(_upgradeTiers.size()); ++i) _upgradeTiers[std::size_t(i)]->SetActive(i == _currentTier);
}

void Farmhouse::TierUp() {
    _game->PlayTierUpReaction();
    // The number goes on counting past the last tier, whose look then stays.
    if (++_currentTier >= int(_upgradeTiers.size())) return;
    _upgradeTiers[std::size_t(_currentTier - 1)]->SetActive(false);
    _upgradeTiers[std::size_t(_currentTier)]->SetActive(true);
    _upgradeEffect->Play();
    _upgradeSound->Play();
}

REGISTER_TYPE(Farmhouse)

}

/*
 * Opens the menu with the buttons of the reached tiers available, then lets the unlocked
 * background follow the progress frame by frame.
 */
#include "games/zezuradev/menu/BuildMenu.h"

namespace Kelvex::Games::Zezuradev {

void BuildMenuButton::SetAvailable(bool available) {
    Object().Find<Button>()->SetInteractable(available);
    for (auto& graphic : {_label, _iconRenderer}) graphic->CrossFade(available ? _activeColour : _inactiveColour, 0);
}

void BuildMenu::Show(float progress, int tier) {
    // Tiers count from 0: tier 1 opens the first two columns.
    for (int i = 0; i < int(_tiers.size()); ++i)
        for (auto& button : _tiers[std::size_t(i)]._buttons) button->SetAvailable(i <= tier);
    _currentTierProgress = progress;
    Object().SetActive(true);
}

void BuildMenu::OnFrame() {
    Vec2 edge = _unlockedBackground->AnchorMax();
    // Show sets only the target, so the edge moves on from where it last stood.
    edge.x = Follow(edge.x, _currentTierProgress, _unlockBackgroundVelocity.x, _unlockVelocity, Time::Step());
    edge.y = Follow(edge.y, 1, _unlockBackgroundVelocity.y, _unlockVelocity, Time::Step());
    _unlockedBackground->SetAnchors(_unlockedBackground->AnchorMin(), edge);
}

REGISTER_TYPE(BuildMenuButton)
REGISTER_TYPE(BuildMenuTier)
REGISTER_TYPE(BuildMenu)

}

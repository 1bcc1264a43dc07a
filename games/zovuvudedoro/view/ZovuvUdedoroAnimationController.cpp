/*
 * Passes each plant on to the animator of the player who planted, looked up in the game at that
 * moment so that no character is kept here. Cheers and the sad face are set off by direct calls
 * instead.
 */
#include "games/zovuvudedoro/view/ZovuvUdedoroAnimationController.h"

#include "games/zovuvudedoro/ZovuvUdedoroGame.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTileInputController.h"

namespace Kelvex::Games::ZovuvUdedoro {

namespace {
/// A jump and a twirl, as the moves have them.
const std::vector<float> _jumps{0, 0.5f};

void Fire(const Ref<Animator>& animator, const char* trigger) {
    // The one check for a missing animator that all triggers share.
    if (animator) animator->SetTrigger(trigger);
}
}

void ZovuvUdedoroAnimationController::OnCreated() { _tileInput->PlayerClickedAnyTile.Add({this, &ZovuvUdedoroAnimationController::Jump}); }

void ZovuvUdedoroAnimationController::Jump(int playerIndex) {
    auto animator = _game->Character(playerIndex);
    // Set before the trigger, so the number is in place when the jump starts.
    if (animator) animator->SetNumber("Jump Type", RandomItem(_jumps));
    Fire(animator, "Jump Start");
}

void ZovuvUdedoroAnimationController::CelebrateVictory(int playerIndex) { Fire(_game->Character(playerIndex), "celebrate victory"); }
void ZovuvUdedoroAnimationController::CelebrateFinish(int playerIndex) { Fire(_game->Character(playerIndex), "celebrate finish"); }
void ZovuvUdedoroAnimationController::SadFace(const Ref<Animator>& animator) { Fire(animator, "disappointed"); }

REGISTER_TYPE(ZovuvUdedoroAnimationController)

}

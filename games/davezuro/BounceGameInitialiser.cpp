/*
 * Starts the game once the child has chosen: it waits for the scene's two shared objects, hands
 * over the config, lets the parts subscribe and then initialise, and refreshes everything. The
 * caller is told last, when _gameInitialised is already set.
 */
#include "games/davezuro/BounceGameInitialiser.h"

#include "games/davezuro/BounceGameController.h"
#include "games/davezuro/BounceGameEvents.h"
#include "games/davezuro/BounceGameSingleton.h"
#include "games/davezuro/bean/Player.h"
#include "games/davezuro/bean/RotateLevel.h"
#include "games/davezuro/display/BounceTreesDisplay.h"
#include "games/davezuro/display/LivesManager.h"

namespace Kelvex::Games::DaveZuro {

void BounceGameInitialiser::InitialiseGame(AssetRef<GameConfig> config, Callback<> onComplete) {
    StartRoutine(*this, Initialise(std::move(config), std::move(onComplete)));
}

Routine BounceGameInitialiser::Initialise(AssetRef<GameConfig> config, Callback<> onComplete) {
    constexpr float looksEvery = 0.025f;
    while (!BounceGameSingleton::Instance() || !BounceGameEvents::Instance()) co_await RealSeconds(looksEvery);
    auto& game = *BounceGameSingleton::Instance();
    // Comes first because the controller's Initialise reads the config through the singleton.
    game.SetGameConfig(config);

    // Whoever subscribes first is told first.
    game.gameController->Subscribe();
    game.player->Subscribe();
    game.rotateLevel->Subscribe();
    game.livesManager->Subscribe();
    if (game.treesDisplay && config->visibleTreesUI) game.treesDisplay->Subscribe();

    game.livesManager->Initialise();
    game.gameController->Initialise();
    game.rotateLevel->Initialise();
    if (game.treesDisplay) game.treesDisplay->Initialise();

    game.RefreshAll();
    // StartPlaying asks for this flag and so doesn't come here again, which would add each handler
    // a second time.
    _gameInitialised = true;
    onComplete();
}

REGISTER_TYPE(BounceGameInitialiser)

}

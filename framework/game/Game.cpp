/*
 * Looks up the scene's lifecycle once, when the game is created.
 */
#include "framework/game/Game.h"

#include "engine/object/World.h"

namespace Kelvex::Games::Common {

void Game::OnCreated() { _gameLifecycle = World::Now().Find<IGameLifecycle>(); }

}

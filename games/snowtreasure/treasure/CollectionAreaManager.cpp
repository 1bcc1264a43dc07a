/*
 * Counts down one shared heap with each treasure drawn by any player, and lowers the gold to
 * match.
 */
#include "games/snowtreasure/treasure/CollectionAreaManager.h"

#include "engine/object/World.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure {

void CollectionAreaManager::OnStarted() {
    auto& events = *SnowTreasureEvents::Instance();
    events.onPlayerCollectibleDrawn.Add({this, &CollectionAreaManager::OnDrawn});
    events.onGameStart.Add({this, &CollectionAreaManager::OnGameStart});
}

int CollectionAreaManager::TotalStore() {
    // Counted at the first call and then kept, so the players must be in the scene by then.
    if (!_totalStore) _totalStore = int(World::Now().FindAll<Player>().size()) * storePerPlayer;
    return _totalStore;
}

int CollectionAreaManager::Store() {
    if (!_store) _store = TotalStore();
    return *_store;
}

void CollectionAreaManager::OnDrawn(Player&, bool, int) {
    constexpr float duration = 0.5f, stays = 0.25f;
    _store = Store() - 1;
    float part = float(*_store) / float(TotalStore());
    // With 80 of 100 left, (0.8 - 0.25) / 0.75 shows it 0.73 full. The count itself may go on
    // below 0.
    SetFilled((std::clamp(part, stays, 1.0f) - stays) / (1 - stays), duration);
}

REGISTER_TYPE(CollectionAreaManager)

}

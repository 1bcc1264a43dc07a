/*
 * Ties the bear's events to virtual handlers and looks up its current state. A subclass with its
 * own OnStarted must call this one, or no event reaches it.
 */
#include "games/snowtreasure/watcher/WatcherVisualsManager.h"

#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/watcher/WatcherController.h"

namespace Kelvex::Games::SnowTreasure::Watcher {

void WatcherVisualsManager::OnStarted() {
    auto& events = *SnowTreasureEvents::Instance();
    // A pointer to a virtual method calls the object's own override, so subclasses need not bind
    // theirs.
    events.onRestStart.Add({this, &WatcherVisualsManager::OnRestStart});
    events.onRestEnd.Add({this, &WatcherVisualsManager::OnRestEnded});
    events.onWakingUpEnded.Add({this, &WatcherVisualsManager::OnWakingUpEnded});
    events.onPlayersSpotted.Add({this, &WatcherVisualsManager::OnPlayersSpotted});
}

WatcherState WatcherVisualsManager::CurrentState() const { return SnowTreasureSingleton::Instance()->Watcher()->CurrentState(); }

REGISTER_TYPE(WatcherVisualsManager)

}

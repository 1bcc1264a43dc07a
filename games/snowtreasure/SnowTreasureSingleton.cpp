/*
 * Keeps the registry component where Instance finds it, and answers questions about the child by
 * asking the manager. The one thing it tracks itself is the end of the match, which it learns from
 * onGameEnd.
 */
#include "games/snowtreasure/SnowTreasureSingleton.h"

#include "engine/base/ProcessWide.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureManager.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/watcher/WatcherController.h"

namespace Kelvex::Games::SnowTreasure {

namespace {
ProcessWide<Ref<SnowTreasureSingleton>> theRegistry;
}

Ref<SnowTreasureSingleton> SnowTreasureSingleton::Instance() { return *theRegistry; }
void SnowTreasureSingleton::OnCreated() { *theRegistry = this; }
void SnowTreasureSingleton::OnStarted() {
    SnowTreasureEvents::Instance()->onGameEnd.Add({this, &SnowTreasureSingleton::OnGameEnd});
}

Ref<Player> SnowTreasureSingleton::LocalPlayer() const { return gameInstance->LocalPlayer(); }
const std::vector<Ref<Player>>& SnowTreasureSingleton::Players() const { return gameInstance->Players(); }
// Needs a local player: LocalPlayer gives null when its index lies outside the list.
int SnowTreasureSingleton::LocalPlayerScore() const { return LocalPlayer()->Cache()->Store(); }
// The match clock does not end play time, so the end of the match is asked for as well.
bool SnowTreasureSingleton::LocalPlayerShouldStop() const { return !gameInstance->IsPlayTime() || GameFinished(); }
float SnowTreasureSingleton::LocalPlayTimeDuration() const { return gameInstance->LocalPlayTimeDuration(); }
bool SnowTreasureSingleton::ShouldSendRPCs() { return Network::Client::Now().IsInSharedRoom(); }

REGISTER_TYPE(SnowTreasureSingleton)

}

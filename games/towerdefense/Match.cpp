/*
 * Picks the clock for waits: real seconds in a shared room, otherwise game seconds.
 */
#include "games/towerdefense/Match.h"

#include "engine/network/Client.h"

namespace Kelvex::Games::TowerDefense {

bool IsTogether() { return Network::Client::Now().IsInSharedRoom(); }

Waits::Awaiter Pass(float seconds) { return IsTogether() ? RealSeconds(seconds) : Seconds(seconds); }

}

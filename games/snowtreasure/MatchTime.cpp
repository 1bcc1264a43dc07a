#include "games/snowtreasure/MatchTime.h"

#include "engine/base/ProcessWide.h"
#include "engine/network/Client.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

namespace {
/// How far the match is ahead of the app's own time.
ProcessWide<double> ahead;
}

double MatchTime() {
    auto& client = Network::Client::Now();
    if (client.IsInSharedRoom()) *ahead = client.SharedTime() - Time::Seconds();
    return Time::Seconds() + *ahead;
}

}

/*
 * Keeps one table of the players for the whole process and answers who is shown on which lane.
 * InitDB has to fill it first: it links the named players into a ring and gives each a view of the
 * others. Lane lookups then go through the local player's entry, so the same player may be on
 * different lanes on different devices.
 */
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"

#include "engine/base/ProcessWide.h"
#include "games/towerdefense/lanes/LaneController.h"

namespace Kelvex::Games::TowerDefense {

namespace {
struct Table {
    std::map<int, TowerDefensePlayerInfo> players;
    int local = 0;
};
ProcessWide<Table> table;
}

Ref<LaneController>& TowerDefensePlayerInfo::RemoteLaneForPlayer(int playerIndex) {
    Ref<LaneController>* lanes[] = {&RemoteLaneForPlayer0, &RemoteLaneForPlayer1, &RemoteLaneForPlayer2, &RemoteLaneForPlayer3};
    return *lanes[std::clamp(playerIndex, 0, 3)];
}

void TowerDefensePlayersInfoHandler::InitDB(const std::vector<TowerDefensePlayerInfo>& players, int localPlayerIndex,
                                           const LanesController& lanes) {
    table->local = localPlayerIndex;
    // Pointers that GetPlayerInfoData gave out before are no longer valid after this.
    table->players.clear();
    for (auto& player : players)
        if (!player.NickName.empty()) table->players.emplace(player.PlayerIndex, player);
    // The map is sorted by place, which gives the ring its order. Its entries stay where they are,
    // so pointers to them hold.
    std::vector<TowerDefensePlayerInfo*> ring;
    for (auto& [index, player] : table->players) ring.push_back(&player);
    for (std::size_t i = 0; i < ring.size(); ++i) {
        ring[i]->LocalLane = lanes.GetLane(0);
        // With places 1 and 3, 1 sends to 3 and 3 back to 1. Somebody alone would be their own
        // enemy.
        ring[i]->EnemyPlayerIndex = ring[(i + 1) % ring.size()]->PlayerIndex;
        // Starts with the player itself on lane 0. For player 1 of 0, 1 and 2, lanes 0 to 2 show
        // 1, 2 and 0.
        for (std::size_t next = 0; next < ring.size(); ++next)
            ring[i]->RemoteLaneForPlayer(ring[(i + next) % ring.size()]->PlayerIndex) = lanes.GetLane(int(next));
    }
}

int TowerDefensePlayersInfoHandler::LocalPlayerIndex() { return table->local; }
std::map<int, TowerDefensePlayerInfo>& TowerDefensePlayersInfoHandler::All() { return table->players; }

TowerDefensePlayerInfo* TowerDefensePlayersInfoHandler::GetPlayerInfoData(int playerIndex) {
    auto found = table->players.find(playerIndex);
    return found == table->players.end() ? nullptr : &found->second;
}

Ref<LaneController> TowerDefensePlayersInfoHandler::GetRemoteLaneForPlayer(int playerIndex) {
    auto* local = GetPlayerInfoData(table->local);
    // The range is checked here because RemoteLaneForPlayer clamps: a place of 7 would otherwise
    // get player 3's lane.
    return local && playerIndex >= 0 && playerIndex <= 3 ? local->RemoteLaneForPlayer(playerIndex) : nullptr;
}

TowerDefensePlayerInfo* TowerDefensePlayersInfoHandler::PlayerOn(const LaneController& lane) {
    for (auto& [index, player] : table->players)
        if (GetRemoteLaneForPlayer(index) == &lane) return &player;
    return nullptr;
}

bool TowerDefensePlayersInfoHandler::MaySpeakFor(const Network::PlayerRef& sender, int playerIndex) {
    auto* player = GetPlayerInfoData(playerIndex);
    // This device plays the computer.
    return player && sender && sender == (player->Player ? player->Player : Network::Client::Now().Me());
}

REGISTER_TYPE(TowerDefensePlayerInfo)

}

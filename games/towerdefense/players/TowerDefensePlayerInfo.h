#pragma once
#include <map>

#include "engine/describe/Type.h"
#include "engine/network/Client.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class LaneController;
class LanesController;
class StorageController;

/// What this device knows of somebody who may play along.
struct TowerDefensePlayerInfo {
    /// The place in the room, 0 to 3.
    int PlayerIndex = 0;
    /// Empty for a place where nobody plays.
    std::string NickName;
    /// Where this one plays, as seen by this one.
    Ref<LaneController> LocalLane;
    /// Where this one sees the others.
    Ref<LaneController> RemoteLaneForPlayer0, RemoteLaneForPlayer1, RemoteLaneForPlayer2, RemoteLaneForPlayer3;
    /// Who gets the mowers that this one sends over the fence.
    int EnemyPlayerIndex = 0;
    Ref<StorageController> Storage;
    int Score = 0;
    /// -1 for the computer.
    int UserId = 0;
    /// Whose messages count for this one; none for the computer.
    Network::PlayerRef Player;

    Ref<LaneController>& RemoteLaneForPlayer(int playerIndex);
    DESCRIBE(TowerDefensePlayerInfo, (), PlayerIndex)
};

/// The table of those who play this match.
///
///     if (auto* owner = TowerDefensePlayersInfoHandler::GetPlayerInfoData(1)) owner->Score += 3;
class TowerDefensePlayersInfoHandler {
public:
    /// Begins a new table with those of the list who have a name. They form a ring by their places: each sees the next one
    /// on lane 1, the one after on lane 2, and sends mowers to the next.
    static void InitDB(const std::vector<TowerDefensePlayerInfo>& players, int localPlayerIndex, const LanesController& lanes);
    static int LocalPlayerIndex();
    static std::map<int, TowerDefensePlayerInfo>& All();
    /// Null for a place where nobody plays.
    static TowerDefensePlayerInfo* GetPlayerInfoData(int playerIndex);
    /// Where this device shows a player; none when it doesn't.
    static Ref<LaneController> GetRemoteLaneForPlayer(int playerIndex);
    /// Whom a lane shows; null for nobody.
    static TowerDefensePlayerInfo* PlayerOn(const LaneController& lane);
    /// Whether a message about that player's things comes from the one who may send it.
    static bool MaySpeakFor(const Network::PlayerRef& sender, int playerIndex);
};

}

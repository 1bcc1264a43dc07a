/*
 * Changes scores in the players' table and keeps devices in step by messages. ScoreController
 * applies a change here and tells it; the handler applies what others tell, without telling it
 * again, so nothing goes round in circles. Both go through Change, which also has the storage show
 * it.
 */
#include "games/towerdefense/score/ScoreController.h"

#include "engine/network/Things.h"
#include "games/towerdefense/score/StorageController.h"

namespace Kelvex::Games::TowerDefense {

namespace {
/// Takes points away when they are below 0, and shows what that really changed.
void Change(int playerIndex, int points) {
    auto* player = TowerDefensePlayersInfoHandler::GetPlayerInfoData(playerIndex);
    if (!player) return;
    // With a score of 3, a change of -5 becomes -3, and that is also what the storage shows.
    int change = std::max(points, -player->Score);
    player->Score += change;
    if (player->Storage) player->Storage->DropOnStorage(player->Score, change);
}
Network::Things& Shared() { return Network::Client::Now().Shared(); }
}

void ScoreController::UpdateScore(int playerIndex, int points) {
    Change(playerIndex, points);
    // Tells the points as asked for, not as limited; each receiver limits them by the score it
    // has.
    Shared().Tell(UpdateScoreEventCode, {playerIndex, points});
}

void ScoreController::SubtractScore(int playerIndex, int points) {
    Change(playerIndex, -points);
    Shared().Tell(ClearScoreEventCode, {playerIndex, points});
}

void TowerDefenseMultiplayerEventsHandler::OnEnabled() {
    Shared().onTold.Add({this, &TowerDefenseMultiplayerEventsHandler::OnTold});
}
void TowerDefenseMultiplayerEventsHandler::OnDisabled() {
    Shared().onTold.Remove({this, &TowerDefenseMultiplayerEventsHandler::OnTold});
}

void TowerDefenseMultiplayerEventsHandler::OnTold(const Network::PlayerRef& sender, int code, const Network::Values& values) {
    if ((code != AddScoreEventCode && code != SubtractScoreEventCode) || values.size() != 2) return;
    auto player = values[0].As<int>(), points = values[1].As<int>();
    constexpr int most = 1000;
    // The code alone decides the direction. A negative number would turn a subtraction into a
    // gain, so it is refused.
    if (!player || !points || *points < 0 || *points > most || !TowerDefensePlayersInfoHandler::MaySpeakFor(sender, *player)) return;
    Change(*player, code == AddScoreEventCode ? *points : -*points);
}

REGISTER_TYPE(TowerDefenseMultiplayerEventsHandler)

}

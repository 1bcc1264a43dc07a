/*
 * Both the child's taps and the calls from other devices run through HandlePlayerClickedTile, the
 * computer's moves through HandleBotClickedTile, and all of them end in Plant. Plant claims the
 * tile, counts the move and then tells the listeners. Only the child's own plants use up
 * _plantsToPlace.
 */
#include "games/zovuvudedoro/board/ZovuvUdedoroTileInputController.h"

#include "engine/log/Log.h"
#include "games/zovuvudedoro/ZovuvUdedoroGameEndController.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroSceneryController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroTileDecalSpawner.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvUdedoroTileInputController::RegisterTiles(const Tiles& tiles) {
    for (auto& tile : tiles) tile->Clicked.Add({this, &ZovuvUdedoroTileInputController::HandleMeClickingTile});
}

void ZovuvUdedoroTileInputController::HandleMeClickingTile(Ref<ZovuvUdedoroTile> tile) {
    int me = _players->LocalPlayerIndex();
    // During a question the count is 0, so taps do nothing.
    if (_plantsToPlace <= 0 || _gameOver) return;
    auto& free = _scenery->AvailableTilesFor(me);
    if (std::find(free.begin(), free.end(), tile) == free.end()) return;
    auto index = tile->Index.ToString();
    // Planted here first, then sent as index text, by which each device finds its own tile.
    HandlePlayerClickedTile(index, me);
    Object().Find<Network::NetworkView>()->Call(Network::To::Others, "HandlePlayerClickedTile", {index, me});
}

void ZovuvUdedoroTileInputController::HandlePlayerClickedTile(std::string tileIndexString, int playerIndex) {
    // Whether it is next to the player's own tiles is not asked: another device may have given those otherwise.
    auto sender = Object().Find<Network::NetworkView>()->Sender();
    // A local call has no sender. A remote one may plant only for the player who sent it.
    if (sender && sender != _players->PlayerAt(playerIndex))
        return Log::Info("[ZovuvUdedoro] Somebody wanted to plant for player " + std::to_string(playerIndex));
    // A failed plant costs no turn, nor does a friend's.
    if (!Plant(tileIndexString, playerIndex) || playerIndex != _players->LocalPlayerIndex()) return;
    _plantPlaceSource->Play();
    --_plantsToPlace;
    _game->UseTurn();
}

void ZovuvUdedoroTileInputController::HandleBotClickedTile(const std::string& tileIndexString, int playerIndex) {
    Plant(tileIndexString, playerIndex);
}

bool ZovuvUdedoroTileInputController::Plant(const std::string& tileIndexString, int playerIndex) {
    auto tile = _hexGrid->TileAt<ZovuvUdedoroTile>(tileIndexString);
    if (!tile || tile->Claimed()) return false;
    tile->Claim(playerIndex, _decalSpawner->GetPlayerPlant(playerIndex), _decalSpawner->GetPlayerSoilMaterial(playerIndex));
    // Raised before the events, so a listener that asks for available tiles gets a fresh list.
    ++numOfMovesThisGame;
    // Who gets across with the last free tile is not out.
    PlayerClicked(tile, playerIndex);
    PlayerClickedAnyTile(playerIndex);
    // Checked after anybody's plant, since another player may have taken the child's last free
    // tile.
    _gameEnd->CheckForPlayerRunOutOfMoves(_players->LocalPlayerIndex());
    return true;
}

REGISTER_TYPE(ZovuvUdedoroTileInputController)

}

/*
 * Checks after each reported click whether the tile lies in the finish zone, and on request
 * whether the local player has a free tile left. Either way the local player's planting stops at
 * once, while the result waits for a timer that calls EndPlayerGame after _celebrationDuration.
 */
#include "games/zovuvudedoro/ZovuvUdedoroGameEndController.h"

#include "games/zovuvudedoro/board/ZovuvUdedoroAIController.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroSceneryController.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTileInputController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroAnimationController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroCameraController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroTileDecalSpawner.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvUdedoroGameEndController::OnCreated() {
    _gameOverNotice->SetActive(false);
    _tileInput->PlayerClicked.Add({this, &ZovuvUdedoroGameEndController::CheckForPlayerGameEnd});
}

void ZovuvUdedoroGameEndController::CheckForPlayerGameEnd(Ref<ZovuvUdedoroTile> tile, int playerIndex) {
    if (!tile->IsInFinishZone()) return;
    // The exchange returns the old value, so the first one across gets the victory and later ones
    // the finish.
    if (std::exchange(WinnerDeclared, true)) _animations->CelebrateFinish(playerIndex);
    else _animations->CelebrateVictory(playerIndex);
    EndSoon(playerIndex);
    // EndPlayerGame reads this score when the celebration is over, so it has to be set by then.
    _game->SetPlayerScore(playerIndex);
    _ai->CheckIfAIFinished(playerIndex);
    if (playerIndex != _players->LocalPlayerIndex()) return;
    _camera->MoveToQuestionTimePosition();
    EndLocalPlayerGame();
}

void ZovuvUdedoroGameEndController::CheckForPlayerRunOutOfMoves(int playerIndex) {
    // A player already across may have no free tile either, so a game that is over is not judged
    // again.
    if (playerIndex != _players->LocalPlayerIndex() || _tileInput->IsGameOver() || !_scenery->AvailableTilesFor(playerIndex).empty()) return;
    EndLocalPlayerGame();
    _players->SetPlayerDidNotFinish(playerIndex, false);
    _gameOverNotice->SetActive(true);
    _camera->MoveToPlayTimePosition();
    // No score was set on this path, so EndPlayerGame will pass on -1.
    EndSoon(playerIndex);
}

void ZovuvUdedoroGameEndController::EndLocalPlayerGame() {
    _decalSpawner->HideAvailableTiles();
    _tileInput->FinishGame();
    _game->StopAsking();
}

void ZovuvUdedoroGameEndController::EndSoon(int playerIndex) {
    _timer.AddEvent(_celebrationDuration, {this, [this, playerIndex] { _game->EndPlayerGame(playerIndex); }});
}

REGISTER_TYPE(ZovuvUdedoroGameEndController)

}

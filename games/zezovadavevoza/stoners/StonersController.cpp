/*
 * Gives the racers their lanes and keeps the minimap and camera in step with them. Child, friend
 * and computer all go through AddPlayer, which assigns the lane, adds it to the minimap and then
 * asks for the figure. The figure may come later, so its head is added to the minimap by
 * FigureArrived when onPlaced fires.
 */
#include "games/zezovadavevoza/stoners/StonersController.h"

#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zezovadavevoza/ZezovadaVevozaMultiplayer.h"
#include "games/zezovadavevoza/view/ZezovadaVevozaCamera.h"
#include "games/zezovadavevoza/view/ZezovadaVevozaMinimapController.h"

namespace Kelvex::Games::ZezovadaVevoza {

void StonersController::OnCreated() {
    // Each callback keeps its own copy of i, which tells FigureArrived whose figure it is.
    for (int i = 0; i < int(_stoners.size()); ++i)
        (*this)[i].Object().Find<Avatar3D::PlacedAvatar>()->onPlaced.Add({this, [this, i] { FigureArrived(i); }});
}

void StonersController::AddLocalPlayer(int userId, int playerNumber) {
    // Who falls back to playing alone may get another place.
    if (_localStoner && _localStoner->PlayerIndex != playerNumber) RemovePlayer(_localStoner->PlayerIndex);
    AddPlayer(userId, playerNumber, _multiplayer->MultiplayerPlayerManager()->GetNickname(userId), true);
    _localStoner = (*this)[playerNumber];
    _camera->Follow(*_localStoner);
}

void StonersController::AddRemotePlayer(int userId, int playerIndex) {
    AddPlayer(userId, playerIndex, _multiplayer->MultiplayerPlayerManager()->GetNickname(userId), false);
}

// Turned to 0 or below, the index makes Show pick a computer opponent: racer 1 is shown as user
// -1.
void StonersController::AddBotPlayer(int botIndex) { AddPlayer(-botIndex, botIndex, ScriptLocalization::Common::Challenger(), false); }

void StonersController::AddPlayer(int userId, int playerNumber, const std::string& nickname, bool isLocal) {
    auto& stoner = (*this)[playerNumber];
    // Must come before Show, because Assign may clear the lane, and that removes the avatar.
    stoner.Assign(playerNumber, isLocal);
    _minimap->Add(stoner, playerNumber, nickname);
    stoner.Show(userId, _stonerAvatarController);
}

void StonersController::FigureArrived(int playerNumber) {
    auto& stoner = (*this)[playerNumber];
    if (!stoner.Figure()->Avatar()) return Log::Error("[StonersController] AvatarAssetBundleLoader.Collection is null.");
    _minimap->AddHead(stoner.Figure()->Model(), playerNumber);
}

void StonersController::UpdateNickname(int playerIndex, const std::string& nickname) { _minimap->UpdateNickname(playerIndex, nickname); }

void StonersController::RemovePlayer(int playerIndex) {
    (*this)[playerIndex].Unassign();
    _minimap->RemoveHead(playerIndex);
}

void StonersController::Celebrate() {
    // An empty winner counts as 0 and only a higher score replaces it. With scores of 2 and 2 the
    // first cheers, and with all at 0 nobody does. Everyone else assigned loses the hops still
    // queued.
    Stoner* winner = nullptr;
    for (auto& stoner : _stoners)
        if (stoner->Assigned && stoner->Score > (winner ? winner->Score : 0)) winner = stoner.Get();
    for (auto& stoner : _stoners)
        if (stoner->Assigned) stoner == winner ? stoner->CelebrateWin() : stoner->GrimaceAtLoss();
}

REGISTER_TYPE(StonersController)

}

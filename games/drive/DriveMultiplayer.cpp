#include "games/drive/DriveMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/drive/DriveGame.h"

namespace Kelvex::Games::Drive {

void DriveMultiplayer::OnCreated() {
    MultiplayerGame::OnCreated();
    Game->StartMultiplayer.Add({this, &DriveMultiplayer::JoinGame});
}

void DriveMultiplayer::MultiplayerReady() { Game->MultiplayerReady(); }

void DriveMultiplayer::AddPlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) Game->AddPlayer(*index, _playerManager->GetNickname(userId), userId);
}

void DriveMultiplayer::UpdatePlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) Game->UpdatePlayer(*index, _playerManager->GetNickname(userId), userId);
}

void DriveMultiplayer::AddBot() {
    Game->AddBot(PlaceForBot());
}

void DriveMultiplayer::RemovePlayer(int, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) Game->RemovePlayer(*index);
}

void DriveMultiplayer::StartMatch() {
    Game->SetLocalPlayerIndex(_playerManager->LocalPlayerIndex());
    Game->StartMultiplayerMatch();
}

REGISTER_TYPE(DriveMultiplayer)

}

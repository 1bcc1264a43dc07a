/*
 * Links lobby and game in both directions: the game's StartMultiplayer event leads to JoinGame,
 * and news of participants is handed on to the game.
 */
#include "games/drive/DriveMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/drive/DriveGame.h"

namespace Kelvex::Games::Drive {

REGISTER_TYPE(DriveMultiplayer)

void DriveMultiplayer::OnCreated() {
    MultiplayerGame::OnCreated();
    Game->StartMultiplayer.Add({this, &DriveMultiplayer::JoinGame});
}

void DriveMultiplayer::AddPlayer(const Participant& who) { Game->AddPlayer(who.place, who.name, who.userId); }
void DriveMultiplayer::UpdatePlayer(const Participant& who) { Game->UpdatePlayer(who.place, who.name, who.userId); }
void DriveMultiplayer::RemovePlayer(const Participant& who) { Game->RemovePlayer(who.place); }
void DriveMultiplayer::AddBot(int place) { Game->AddBot(place); }

void DriveMultiplayer::StartMatch() {
    // The index goes first, because the match's start picks the car's lane and colour by it.
    Game->SetLocalPlayerIndex(_playerManager->LocalPlayerIndex());
    Game->StartMultiplayerMatch();
}

}

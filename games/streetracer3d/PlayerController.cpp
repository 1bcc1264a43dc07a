/*
 * Ties the players' places to the cars: a place is the index into PlayerCars. A car is taken by a
 * learner or, if it is still free, by a computer driver, and is then given a face. At the start
 * each car is set going, and its finish comes back here to be scored. Only the finish of the local
 * car ends the game on this device.
 */
#include "games/streetracer3d/PlayerController.h"

#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "framework/together/PlayerPortrait.h"
#include "games/streetracer3d/RaceCamera.h"
#include "games/streetracer3d/StreetRacer3DGame.h"

namespace Kelvex::Games::StreetRacer3D {

void PlayerController::AddPlayer(int slot, int userId, const Network::PlayerRef& player) {
    auto& car = PlayerCars.at(std::size_t(slot));
    car->HasOwner = true;
    car->Learner = player;
    // Learner has to be set before this, as ShowDriver remembers it to tell whether a late face
    // still fits.
    ShowDriver(slot, userId);
    if (player != Network::Client::Now().Me()) return;
    _localPlayerIndex = slot;
    PlayerCamera->Target = car->Object();
    // The others are heard from further away.
    car->Object().Find<AudioSource>()->volume = 1;
}

void PlayerController::RemovePlayer(int slot) {
    auto& car = PlayerCars.at(std::size_t(slot));
    car->HasOwner = false;
    car->Learner = nullptr;
    car->RemoveHead();
}

// Unlike in RemovePlayer the car keeps its owner, so no computer driver can take it over.
void PlayerController::StopCar(int slot) { PlayerCars.at(std::size_t(slot))->Deactivate(); }

void PlayerController::AddComputerDriver(int slot) {
    auto& car = PlayerCars.at(std::size_t(slot));
    if (car->HasOwner) return;
    car->HasOwner = true;
    // Place 2 becomes user -2, so no two computer drivers share an id.
    ShowDriver(slot, -slot);
    car->AutoPilot()->Activate();
    Multiplayer::EndScoreboard::AddBot(slot);
}

void PlayerController::ShowDriver(int slot, int userId) {
    auto car = PlayerCars.at(std::size_t(slot));
    // A face that comes late is not shown for somebody who has taken the car since.
    Callback<AssetRef<Sprite>> show(car.Get(), [car, driver = car->Learner](const AssetRef<Sprite>& face) {
        if (car->HasOwner && car->Learner == driver) car->RenderHead(face);
    });
    // Nobody drives without a head: for an avatar that can't be had, or takes long, one of the presets stands in.
    auto standIn = [show, userId] {
        if (auto rig = Avatar3D::AvatarThumbnailsRig::OfScene()) rig->GetPortrait({}, userId, show);
    };
    GamesFramework::Manager::RequestPlayerPortrait(userId, show, {this, standIn});
    constexpr float patience = 8;
    Animate::Call(*this, patience, {this, [car, standIn] {
                      if (!car->HasHead()) standIn();
                  }}, true);
}

void PlayerController::StartRace() {
    for (auto& car : PlayerCars) {
        car->CrossedFinishLine.Add({this, &PlayerController::CarFinished});
        car->StartRacing();
    }
}

void PlayerController::CarFinished(Ref<SplineCar> car) {
    // Only cars from the list are bound to this, so the search finds one.
    int slot = int(std::find(PlayerCars.begin(), PlayerCars.end(), car) - PlayerCars.begin());
    _playerManager->SetPlayerScore(slot, car->RaceTimer->RaceDuration(), car->AutoPilot()->Activated);
    if (slot == _localPlayerIndex) _game->FinishPlaying();
}

REGISTER_TYPE(PlayerController)

}

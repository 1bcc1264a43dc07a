/*
 * Runs the shared flower race: the start of the match begins the race on this device, each grown
 * flower goes to the player manager as the child's score, and a computer opponent grows its own by
 * a timer.
 */
#include "framework/together/MeadowRace.h"

#include "engine/animation/Animate.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"

namespace Kelvex::GamesFramework::Samples {

REGISTER_TYPE(MeadowRaceTogether)
REGISTER_TYPE(MeadowRace)

void MeadowRaceTogether::AddBot(int place) {
    _bot = place;
    Multiplayer::EndScoreboard::AddBot(place);
}

void MeadowRaceTogether::StartMatch() {
    race->Begin();
    if (_bot >= 0) Animate::Call(*this, botSecondsAFlower, {this, &MeadowRaceTogether::GrowForBot});
}

void MeadowRaceTogether::GrowForBot() {
    _playerManager->SetPlayerScore(_bot, float(++_botFlowers), true);
    // Each call arranges the next, so with ten flowers at the default 5 seconds the computer is
    // done after 50.
    if (_botFlowers < race->Goal()) Animate::Call(*this, botSecondsAFlower, {this, &MeadowRaceTogether::GrowForBot});
}

void MeadowRaceTogether::TellFlowers(int flowers) {
    _playerManager->SetPlayerScore(_playerManager->LocalPlayerIndex(), float(flowers), false);
}

}

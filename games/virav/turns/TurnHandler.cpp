/*
 * Joins shots and controls into a turn: an answer opens it, and the end of the last shot closes
 * it.
 */
#include "games/virav/turns/TurnHandler.h"

#include "engine/log/Log.h"
#include "games/virav/ViravGame.h"
#include "games/virav/kick/Launcher.h"

namespace Kelvex::Games::Virav {

void TurnHandler::EarnShots(int shots) {
    // Comes first, so that a ball is loaded before the controls go on.
    _availableShotsHandler->EarnShots(shots);
    EnableControls();
}

bool TurnHandler::ShotMissed() {
    _availableShotsHandler->ShotCompleted(true);
    return CheckTurnEnded();
}

bool TurnHandler::ShotScored() {
    _availableShotsHandler->ShotCompleted(false);
    return CheckTurnEnded();
}

bool TurnHandler::CheckTurnEnded() {
    // Asked after the shot's end was handled; the kick itself had already taken the shot off.
    if (_availableShotsHandler->ShotsAvailable() > 0) return false;
    DisableControls();
    return true;
}

void TurnHandler::EnableBallLaunchControls(bool enable) {
    if (!_game) Log::Warning("_game == null in TurnHandler.EnableBallLaunchControls");
    // Without a game nobody can be asked, so the controls follow the parameter alone.
    bool isAsked = _game && _game->AvatarDialogueVisible();
    enable && !isAsked ? _ballLaunchControls->Enable() : _ballLaunchControls->Disable();
    // While the child is asked, the launcher's object is active though its controls are disabled.
    _ballLaunchControls->Object().SetActive(enable);
}

REGISTER_TYPE(TurnHandler)

}

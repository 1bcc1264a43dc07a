#pragma once
#include "games/virav/turns/AvailableShotsHandler.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

class Launcher;

/// A turn lasts as long as there are shots.
class TurnHandler : public Component {
public:
    void EarnShots(int shots);
    void ShotTaken() { _availableShotsHandler->ShotTaken(); }
    // Whether the turn is over with it.
    bool ShotMissed();
    bool ShotScored();

    /// No controls while the child is still to say who kicks.
    void EnableBallLaunchControls(bool enable);
    void EnableControls() { EnableBallLaunchControls(true); }
    void DisableControls() { EnableBallLaunchControls(false); }

private:
    bool CheckTurnEnded();

    Ref<ViravGame> _game;
    Ref<AvailableShotsHandler> _availableShotsHandler;
    Ref<Launcher> _ballLaunchControls;
    DESCRIBE(TurnHandler, (Component), _game, _availableShotsHandler, _ballLaunchControls, EnableControls, DisableControls)
};

}

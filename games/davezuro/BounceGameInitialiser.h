#pragma once
#include "engine/routines/Routine.h"
#include "games/davezuro/modes/GameConfig.h"

namespace Kelvex::Games::DaveZuro {

/// Sets the game up once the child has chosen how to play.
class BounceGameInitialiser : public Component {
public:
    void InitialiseGame(AssetRef<GameConfig> config, Callback<> onComplete);
    bool GameInitialised() const { return _gameInitialised; }

private:
    Routine Initialise(AssetRef<GameConfig> config, Callback<> onComplete);

    bool _gameInitialised = false;
    DESCRIBE(BounceGameInitialiser, (Component))
};

}

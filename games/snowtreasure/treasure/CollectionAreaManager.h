#pragma once
#include "games/snowtreasure/treasure/TreasureHeight.h"

namespace Kelvex::Games::SnowTreasure {

class Player;

/// The heap that all take from. It sinks over the first three quarters of what there is, and stays then.
class CollectionAreaManager : public TreasureHeight {
public:
    int Store();
    /// For all who play.
    int TotalStore();

    void OnStarted() override;

private:
    void OnDrawn(Player& player, bool special, int value);
    void OnGameStart() { SetFilled(1, 0); }

    int storePerPlayer = 100;
    std::optional<int> _store;
    int _totalStore = 0;
    DESCRIBE(CollectionAreaManager, (TreasureHeight), storePerPlayer)
};

}

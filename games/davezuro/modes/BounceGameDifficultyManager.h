#pragma once
#include "games/davezuro/modes/GameConfig.h"

namespace Kelvex::Games::DaveZuro {

/// Knows how hard each stalk is.
class BounceGameDifficultyManager : public Component {
public:
    /// For the stalk of that number, from 0, of so many. Those without an end are all alike. None when the way of playing has none.
    AssetRef<DifficultyConfig> ReturnDifficultyConfig(int towerIndex, int maxLevel) const;

    /// Of the stalk that stands there.
    AssetRef<DifficultyConfig> CurrentDifficultyConfig() const;
    void SetCurrentDifficultyConfig(AssetRef<DifficultyConfig> config) { _current = std::move(config); }

private:
    AssetRef<DifficultyConfig> _current;
    DESCRIBE(BounceGameDifficultyManager, (Component))
};

}

/*
 * Picks how hard a stalk is from the list in the current GameConfig, and remembers the difficulty
 * set for the stalk that stands. Until one is set, the config's default is given out.
 */
#include "games/davezuro/modes/BounceGameDifficultyManager.h"

#include "core/log/EditorDebug.h"
#include "engine/maths/Numbers.h"
#include "games/davezuro/BounceGameSingleton.h"

namespace Kelvex::Games::DaveZuro {

AssetRef<DifficultyConfig> BounceGameDifficultyManager::ReturnDifficultyConfig(int towerIndex, int maxLevel) const {
    auto& configs = BounceGameSingleton::Instance()->Config().difficultyConfigs;
    if (configs.empty()) {
        ::Common::EditorDebug::LogWarning("No DifficultyConfig(s) have been specified in difficulty manager");
        return nullptr;
    }
    if (maxLevel == 1) return configs.front();
    // Spreads the list evenly over the stalks. With 3 configs and 5 stalks, stalk 2 gives 3 * 0.4
    // = 1.2, so index 1, and stalk 3 gives 1.8, so index 2.
    float part = std::clamp(float(towerIndex) / float(maxLevel), 0.0f, 1.0f);
    auto index = std::size_t(Round(float(configs.size()) * part));
    // A part of 1 gives the size of the list, one past its end.
    return configs[std::min(index, configs.size() - 1)];
}

AssetRef<DifficultyConfig> BounceGameDifficultyManager::CurrentDifficultyConfig() const {
    return _current ? _current : BounceGameSingleton::Instance()->Config().defaultDifficultyConfig;
}

REGISTER_TYPE(BounceGameDifficultyManager)

}

#pragma once
#include "games/davezuro/modes/GameConfig.h"
#include "games/davezuro/stalk/Platform.h"

namespace Kelvex::Games::DaveZuro {

/// Sets leaves round the stalk, from below.
class PlatformGenerator : public Component {
public:
    /// Begins at that height, in metres, and leaves it where the next leaf would be.
    const std::vector<Ref<Platform>>& GeneratePlatforms(float& height, float startRotation, int numberOfPlatforms,
                                                        const DifficultyConfig& difficulty, SceneObject& parent);
    void ClearPlatforms();
    const std::vector<Ref<Platform>>& Platforms() const { return _platforms; }

private:
    /// How far it has come.
    struct Way {
        int leaf = 0;
        float height = 0, rotation = 0;
        bool lastHadGem = false;
    };
    void GenerateNextPlatform(Way& way, const DifficultyConfig& difficulty, SceneObject& parent);
    LeafType ReturnPlatformType(bool mayBeBouncePad, bool mayBeFragile, const DifficultyConfig& difficulty) const;

    Ref<Platform> platformTemplate;
    /// Of each type the first one counts.
    std::vector<LeafConfig> leafConfigs;
    std::vector<Ref<Platform>> _platforms;
    int _numberOfPlatforms = 0;
    DESCRIBE(PlatformGenerator, (Component), platformTemplate, leafConfigs)
};

}

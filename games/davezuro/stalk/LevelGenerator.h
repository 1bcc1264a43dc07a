#pragma once
#include "games/davezuro/stalk/PlatformGenerator.h"
#include "games/davezuro/stalk/TreeBuilder.h"

namespace Kelvex::Games::DaveZuro {

/// Grows a stalk: leaves, finish line and trunk, each time another one.
class LevelGenerator : public Component {
public:
    void GenerateLevel(int numberOfPlatforms, const DifficultyConfig& difficulty);
    /// In whole metres.
    int FinishLineHeight() const { return _finishLineHeight; }

private:
    /// A scene may do without it.
    Ref<TreeBuilder> treeBuilder;
    Ref<PlatformGenerator> platformGenerator;
    /// What the child turns.
    Ref<SceneObject> parent;
    /// Inside the trunk, 1 m high.
    Ref<SceneObject> pole;
    Ref<SceneObject> finishLine;
    /// Of the first leaf; in degrees.
    float startHeight = 0, startRotation = 0;
    int _finishLineHeight = 0;
    DESCRIBE(LevelGenerator, (Component), treeBuilder, platformGenerator, parent, pole, finishLine, startHeight, startRotation)
};

}

#pragma once
#include "online/records/GameMetadata.h"

namespace Kelvex::GamesFramework {

/// All games of this build: content gathers them by itself.
class BuildGameList : public Engine::DataAsset {
public:
    std::vector<Engine::AssetRef<Common::GameMetadata>> Games;
    /// By its id; null for none.
    static Engine::AssetRef<Common::GameMetadata> Find(const std::string& id);
    static Engine::AssetRef<Common::GameMetadata> FindByScene(const std::string& scene);
    DESCRIBE(BuildGameList, (), Games)
};

}

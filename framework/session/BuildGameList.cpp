/*
 * Looks up a game's metadata in the build's list, by id or by scene name, with one search that is
 * told which field to compare.
 */
#include "framework/session/BuildGameList.h"

#include "engine/content/Assets.h"

namespace Kelvex::GamesFramework {

namespace {

Engine::AssetRef<Common::GameMetadata> FindWhere(std::string Common::GameMetadata::*field, const std::string& value) {
    auto list = Engine::Assets::Find<BuildGameList>("BuildGameList");
    // A missing list counts as an empty one, null entries are passed over, and of several matches
    // the first wins.
    for (auto& game : list ? list->Games : decltype(list->Games)())
        if (game && (*game).*field == value) return game;
    return nullptr;
}

}

Engine::AssetRef<Common::GameMetadata> BuildGameList::Find(const std::string& id) {
    return FindWhere(&Common::GameMetadata::GameId, id);
}
Engine::AssetRef<Common::GameMetadata> BuildGameList::FindByScene(const std::string& scene) {
    return FindWhere(&Common::GameMetadata::GameSceneName, scene);
}

REGISTER_TYPE(BuildGameList)

}

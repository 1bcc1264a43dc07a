#include "framework/session/BuildGameList.h"

#include "engine/content/Assets.h"

namespace Kelvex::GamesFramework {

Engine::AssetRef<Common::GameMetadata> BuildGameList::Find(const std::string& id) {
    auto list = Engine::Assets::Find<BuildGameList>("BuildGameList");
    for (auto& game : list ? list->Games : decltype(list->Games)())
        if (game && game->GameId == id) return game;
    return nullptr;
}

REGISTER_TYPE(BuildGameList)

}

#pragma once
#include "core/collections/CollectionLoader.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/leaderboards/RadioButtonArray.h"
#include "framework/session/GameSession.h"

namespace Kelvex::GamesFramework {
using namespace Engine;

/// All games of the app: content gathers them by itself.
class GameList : public DataAsset {
public:
    std::vector<AssetRef<Common::GameMetadata>> games;
    static AssetRef<GameList> Now();
    /// By its id; null for none.
    AssetRef<Common::GameMetadata> Find(const std::string& id) const;
    DESCRIBE(GameList, (), games)
};

/// Offers every game, with the subject to practise and, where others can join, with whom to play.
class GameChooser : public Component {
public:
    /// "class", "world" or "computer", for the game that was tapped.
    void PlayWith(const std::string& scope);
    void OnStarted() override;

private:
    void Choose(const AssetRef<Common::GameMetadata>& game);
    void Start(const std::string& scope) const;
    void ShowPictures();

    Ref<SceneObject> tiles, company;
    /// The template of a game's tile.
    Ref<Button> tile;
    Ref<Leaderboard::RadioButtonArray> subjects;
    Ref<SpriteCollectionLoader> pictures;
    AssetRef<Common::GameMetadata> _chosen;
    std::map<std::string, Ref<Button>> _tiles;
    DESCRIBE(GameChooser, (Component), tiles, company, tile, subjects, pictures, PlayWith)
};

}

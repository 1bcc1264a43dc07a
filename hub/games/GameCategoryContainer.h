#pragma once
#include <map>

#include "core/collections/CollectionLoader.h"
#include "engine/language/Language.h"
#include "online/records/GameCategories.h"

namespace Kelvex::Vovez {
using namespace Engine;
using Games::GameCategory;

class GameCategoryButton;

/// What the choice of games shows for one category.
struct CategorySet {
    GameCategory category = GameCategory::Default;
    AssetRef<Engine::Sprite> sprite;
    /// For when no game belongs to it.
    LocalisedText noGamesMessage;
    /// Its button in the bar.
    Ref<GameCategoryButton> buttonTemplate;
    bool inCategorySelector = false;
    int categorySelectorIndex = 0;
    /// Of its games' tiles.
    Colour colour;
    DESCRIBE(CategorySet, (), category, sprite, noGamesMessage, buttonTemplate, inCategorySelector, categorySelectorIndex, colour)
};

/// All categories of games, each once.
class GameCategoryContainer : public DataAsset {
public:
    /// None for a category without one.
    AssetRef<Engine::Sprite> GetSprite(GameCategory category) const;
    /// The templates of the bar's buttons, in their order.
    std::vector<Ref<GameCategoryButton>> GetGameCategoryButtons() const;
    std::string GetNoGamesMessage(GameCategory category) const { return SetOf(category).noGamesMessage.Text(); }
    /// That of the category, else the default one.
    const CategorySet& SetOf(GameCategory category) const;
    const CategorySet& DefaultCategorySet() const;

private:
    const CategorySet* Find(GameCategory category) const;
    std::vector<CategorySet> categorySets;
    DESCRIBE(GameCategoryContainer, (), categorySets)
};

/// Fetches the categories for a screen.
class GameCategoryBundleLoader : public CollectionLoaders::CollectionLoader {
public:
    static Ref<GameCategoryBundleLoader> Instance();
    AssetRef<GameCategoryContainer> Collection;

    /// Calls one of both: with the categories, at once or within 0.2 seconds of their arrival, or when they can't be had.
    /// Whoever asks after that has them fetched once more.
    void OnCollectionLoaded(Callback<const GameCategoryContainer&> callback, Callback<> onFail = {});

    void OnCreated() override;
    void OnStarted() override { Fetch(); }

private:
    void Fetch();
    void Take(std::shared_ptr<const Asset> object);
    Routine WaitForCollection(Callback<const GameCategoryContainer&> callback, Callback<> onFail);
    bool _hasFailed = false;
    DESCRIBE(GameCategoryBundleLoader, (CollectionLoader))
};

}

/*
 * Looks up what belongs to a game category and loads the collection that holds it. Fetch starts a
 * load, and Take either stores the container or marks the load as failed. Callers of
 * OnCollectionLoaded are served at once if Collection is set; otherwise a routine watches
 * Collection and _hasFailed until one of them settles the matter.
 */
#include "hub/games/GameCategoryContainer.h"

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "hub/games/GameCategorySelector.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

const CategorySet* GameCategoryContainer::Find(GameCategory category) const {
    auto found = std::find_if(categorySets.begin(), categorySets.end(), [&](auto& set) { return set.category == category; });
    return found == categorySets.end() ? nullptr : &*found;
}

const CategorySet& GameCategoryContainer::DefaultCategorySet() const {
    auto* set = Find(GameCategory::Default);
    // Without a Default set the first one serves. An empty categorySets makes at(0) throw.
    return set ? *set : categorySets.at(0);
}

const CategorySet& GameCategoryContainer::SetOf(GameCategory category) const {
    auto* set = Find(category);
    return set ? *set : DefaultCategorySet();
}

// Unlike SetOf, this has no fallback: an unknown category gives a null sprite.
AssetRef<Sprite> GameCategoryContainer::GetSprite(GameCategory category) const {
    auto* set = Find(category);
    return set ? set->sprite : nullptr;
}

std::vector<Ref<GameCategoryButton>> GameCategoryContainer::GetGameCategoryButtons() const {
    auto user = ::Common::User::Current();
    std::vector<const CategorySet*> shown;
    // SchoolFavourites is offered only to a signed-in user with a school; other sets need just
    // their inCategorySelector flag.
    for (auto& set : categorySets)
        if (set.inCategorySelector && (set.category != GameCategory::SchoolFavourites || (user && user->HasSchool))) shown.push_back(&set);
    // Stable, so sets with equal indexes keep their order in categorySets: A2, B1, C1 become B1,
    // C1, A2.
    std::stable_sort(shown.begin(), shown.end(), [](auto* a, auto* b) { return a->categorySelectorIndex < b->categorySelectorIndex; });
    std::vector<Ref<GameCategoryButton>> templates;
    for (auto* set : shown) templates.push_back(set->buttonTemplate);
    return templates;
}

namespace {
ProcessWide<Ref<GameCategoryBundleLoader>> latest;
}

Ref<GameCategoryBundleLoader> GameCategoryBundleLoader::Instance() { return *latest; }

// The loader created last replaces any earlier one as the instance.
void GameCategoryBundleLoader::OnCreated() { *latest = this; }

void GameCategoryBundleLoader::Fetch() {
    _hasFailed = false;
    LoadCollectionObject("game-categories", "GameCategoryContainer", {this, &GameCategoryBundleLoader::Take},
                         {this, [this] { _hasFailed = true; }});
}

void GameCategoryBundleLoader::Take(std::shared_ptr<const Asset> object) {
    // An object of another type becomes null in the cast and is treated as a failed load.
    Collection = std::dynamic_pointer_cast<const GameCategoryContainer>(object);
    _hasFailed = !Collection;
    if (_hasFailed) Log::Error("Was not able to convert obtained collection object to type GameCategoryContainer");
}

void GameCategoryBundleLoader::OnCollectionLoaded(Callback<const GameCategoryContainer&> callback, Callback<> onFail) {
    if (Collection) return callback(*Collection);
    // Has to come before the routine starts: Fetch clears _hasFailed, and a routine that still saw
    // it set would report failure without waiting for the new attempt. Before any failure nothing
    // is fetched here; the caller just waits.
    if (_hasFailed) Fetch();
    StartRoutine(*this, WaitForCollection(callback, onFail));
}

Routine GameCategoryBundleLoader::WaitForCollection(Callback<const GameCategoryContainer&> callback, Callback<> onFail) {
    while (!Collection && !_hasFailed) co_await Seconds(0.2f);
    // Checked every 0.2 s until now; exactly one of the two callbacks runs, and a collection that
    // is there wins over a failure.
    Collection ? callback(*Collection) : onFail();
}

REGISTER_TYPE(CategorySet)
REGISTER_TYPE(GameCategoryContainer)
REGISTER_TYPE(GameCategoryBundleLoader)

}

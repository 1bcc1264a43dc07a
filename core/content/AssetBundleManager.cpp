/*
 * Turns bundle names into shared downloads and keeps them in process-wide state until they are
 * unloaded. The static methods look names up in the manifest, start loads and group them in
 * batches; a load starts in the downloads map, and OnFrame moves it to the loaded ones or drops it
 * if it failed. Batches hold their own pointers to the loads, so they can still report on one that
 * has left both maps. OnCreated has to read the build record before addresses and dependencies can
 * follow it.
 */
#include "core/content/AssetBundleManager.h"

#include "core/content/Utility.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::GamesFramework::Assets {

using Load = std::shared_ptr<ITemplatesLoad>;

// Loads with the same name collapse into one entry, the last one given. The map sorts by name, so
// Name() gives "cups-tea" whatever order they came in.
AssetBundleBatch::AssetBundleBatch(const std::vector<Load>& loads) {
    for (auto& load : loads) _loadOperations[load->Name()] = load;
}

std::string AssetBundleBatch::Name() const {
    std::string names;
    for (auto& [name, load] : _loadOperations) names += (names.empty() ? "" : "-") + name;
    return names;
}

bool AssetBundleBatch::Failed() const {
    return std::any_of(_loadOperations.begin(), _loadOperations.end(), [](auto& entry) { return entry.second->Failed(); });
}

bool AssetBundleBatch::IsDone() const {
    return std::all_of(_loadOperations.begin(), _loadOperations.end(), [](auto& entry) { return entry.second->IsDone(); });
}

float AssetBundleBatch::Progress() const {
    float sum = 0;
    for (auto& [name, load] : _loadOperations) sum += load->Progress();
    // An empty batch counts as complete, in step with IsDone(), where all_of holds for no entries;
    // this also avoids dividing by zero.
    return _loadOperations.empty() ? 1 : sum / float(_loadOperations.size());
}

namespace {

/// A name is in at most one of the two maps; a load that failed is in neither.
struct State {
    // Starts without bundles, so lookups have a manifest to ask before OnCreated, or when there is
    // no build record.
    std::unique_ptr<IManifest> manifest = std::make_unique<BuildManifest>(std::vector<BundleMetadata>());
    std::string downloadUrlStem;
    std::map<std::string, Load> downloads, loadedBundles;
};
ProcessWide<State> state;

Load Take(std::map<std::string, Load>& from, const std::string& name) {
    auto found = from.find(name);
    if (found == from.end()) return nullptr;
    // This copy keeps the load alive once its map entry is erased.
    auto load = found->second;
    from.erase(found);
    return load;
}

}

void AssetBundleManager::OnCreated() {
    auto build = BuildData::Instance();
    if (!build) return;
    state->downloadUrlStem = build->AssetBucket + "/" + Utility::GetPlatformName() + "/Bundles/";
    state->manifest = std::make_unique<BuildManifest>(build->BundleMetadata);
}

void AssetBundleManager::OnFrame() {
    // Walks a copy, since erasing from the map being walked would invalidate the iterator and the
    // name in use.
    for (auto& [name, load] : std::map(state->downloads)) {
        if (!load->CheckProgress()) continue;
        state->downloads.erase(name);
        if (!load->Failed()) state->loadedBundles[name] = load;
    }
}

std::string AssetBundleManager::GetBundleUrl(const std::string& bundleName) {
    return state->downloadUrlStem + state->manifest->GetFingerprintedBundleName(bundleName);
}

AssetBundleBatch AssetBundleManager::LoadBundle(const std::string& bundleName, bool withDependencies) {
    return withDependencies ? LoadAllRequiredBundles(bundleName) : LoadSpecifiedBundles({bundleName});
}

AssetBundleBatch AssetBundleManager::LoadAllRequiredBundles(const std::string& sceneBundleName) {
    return LoadSpecifiedBundles(GetAllRequiredBundles(sceneBundleName));
}

std::vector<std::string> AssetBundleManager::GetAllRequiredBundles(const std::string& sceneBundleName) {
    std::vector<std::string> required;
    if (sceneBundleName.empty()) return required;
    auto names = state->manifest->GetDependencies(sceneBundleName);
    names.push_back(sceneBundleName);
    // Keeps the first of each name: plates, plates, cups and then cups itself become plates, cups.
    // Dependencies of dependencies are not followed, so the record has to list them for the bundle
    // itself.
    for (auto& name : names)
        if (std::find(required.begin(), required.end(), name) == required.end()) required.push_back(name);
    return required;
}

AssetBundleBatch AssetBundleManager::LoadSpecifiedBundles(const std::vector<std::string>& bundleNames) {
    std::vector<Load> loads;
    for (auto& name : bundleNames) loads.push_back(LoadSingleBundle(name));
    return AssetBundleBatch(loads);
}

std::shared_ptr<ITemplatesLoad> AssetBundleManager::LoadSingleBundle(const std::string& bundleName) {
    // A running or loaded bundle is shared, so a second request starts no download. Once OnFrame
    // has dropped a failed one, asking again makes a new load.
    for (auto* known : {&state->downloads, &state->loadedBundles})
        if (auto found = known->find(bundleName); found != known->end()) return found->second;
    return state->downloads[bundleName] = TemplateBundleLoad::LoadTemplates(
               bundleName, GetBundleUrl(bundleName), state->manifest->GetContentHash(bundleName),
               state->manifest->GetCrc(bundleName));
}

// The parameters are values because a coroutine can outlive the call that started it; references
// could dangle after the first wait.
Routine AssetBundleManager::LoadObjectFromBundle(std::string assetBundle, std::string assetName,
                                                 Callback<std::shared_ptr<const Asset>> onSuccess,
                                                 Callback<> onFail) {
    auto taking = TakeObject(LoadBundle(assetBundle, true), assetBundle, assetName, onSuccess, onFail);
    co_await taking;
}

// When the batch is neither empty nor failed, assetBundle must be in it, since at() throws for an
// absent name.
Routine AssetBundleManager::TakeObject(AssetBundleBatch batch, std::string assetBundle, std::string assetName,
                                       Callback<std::shared_ptr<const Asset>> onSuccess, Callback<> onFail) {
    while (!batch.IsDone() && !batch.Failed()) co_await NextFrame();
    std::string failure;
    // The wait also ends on the first failure, so here one load has failed while another is still
    // running.
    if (!batch.IsDone()) {
        failure = "Load operation failed for bundle: " + assetBundle;
    } else if (batch.GetAssetBundles().empty()) {
        failure = "Null or empty list of loaded bundles";
    // Where a bundle failed that it is made of, it would lack its parts for as long as the app runs.
    } else if (auto object = batch.Failed() ? nullptr : batch.GetAssetBundles().at(assetBundle)->GetTemplate(assetName)) {
        onSuccess(object);
        // GetTemplate gives null after an unload too, so the map tells a bundle given back from
        // one that lacks the object. The first case is not logged as an error.
        co_return;
    } else if (!batch.Failed() && !IsBundleLoaded(assetBundle)) {
        // Who left a game meanwhile gave all bundles back.
        onFail();
        co_return;
    } else {
        failure = "Was not able to load object with name: " + assetName + " from bundle: " + assetBundle;
    }
    Log::Error(failure);
    onFail();
}

bool AssetBundleManager::IsBundleLoaded(const std::string& bundleName) {
    return state->loadedBundles.contains(bundleName);
}

void AssetBundleManager::UnloadBundle(const std::string& bundleName) {
    if (auto load = Take(state->loadedBundles, bundleName)) load->Unload();
    Bundles::FreeUnused();
}

void AssetBundleManager::UnloadAllBundles() {
    // The map is emptied before the first Unload; running downloads are left alone.
    for (auto& [name, load] : std::exchange(state->loadedBundles, {})) load->Unload();
    Bundles::FreeUnused();
}

void AssetBundleManager::CancelBatch(const AssetBundleBatch& batch) {
    for (auto& [name, ours] : batch.GetAssetBundles()) {
        // The load may have moved to the other map since the batch was made, so both are tried; a
        // name in neither is skipped.
        auto load = Take(state->downloads, name);
        if (!load) load = Take(state->loadedBundles, name);
        if (load) load->Unload();
    }
    Bundles::FreeUnused();
}

void AssetBundleManager::CancelAllActiveLoads() {
    for (auto& [name, load] : std::exchange(state->downloads, {})) load->Unload();
}

REGISTER_TYPE(AssetBundleManager)

BEFORE_FIRST_SCENE([] {
    // Loads advance only through this component's OnFrame, so its object has to outlast scene
    // changes.
    auto& object = SceneObject::Create("AssetBundleManager");
    KeepAcrossScenes(object);
    object.Add<AssetBundleManager>();
})

}

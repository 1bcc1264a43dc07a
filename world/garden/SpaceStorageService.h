#pragma once
#include "core/loading/LoadingScreen.h"
#include "online/api/WebAPI.h"
#include "online/records/WorldRecords.h"

namespace Kelvex::Games::Garden {

/// Fetches the open house or garden, builds it, and keeps every change at the learning server.
///
///     SpaceStorageService::SpaceToLoad() = "house";         // before the scene "garden" opens
///     storage->PlaceItems(asset->name);                     // after each change of what stands there
class SpaceStorageService : public Component, public IOpenSpace, public IFetchesItsWorld {
public:
    using Codes = std::vector<std::string>;
    using WebAPI = ::Synchronisation::WebAPI;

    /// "garden" or "house"; outlives scenes.
    static std::string& SpaceToLoad();
    std::vector<SpaceModel> SpacesFromWeb;

    void GetSpaces();
    void GetSpaceData();
    void GetSpaceData(WebAPI::On<SpaceContentModel> onSuccess, WebAPI::OnError onError);

    /// One thing was taken from the inventory.
    void PlaceItems(const std::string& itemCode);
    /// Things were moved, turned or put on others.
    void MoveItems(const Codes& itemCodes);
    /// Things have gone back to the inventory.
    void RemoveItems(const Codes& itemCodes);
    /// A wall got another wallpaper.
    void SwapItems(const std::string& placedItemCode, const std::string& removedItemCode);
    /// The one that the server has of the open place.
    void UpdateVersion(int version);
    /// Back to the hub.
    void Leave();

    int LoadedSpaceId() const override { return loadedSpaceId; }
    std::string LoadedSpaceType() const override { return SpaceToLoad(); }
    void GetInventoryThenGetSpaceData() override;

    void OnStarted() override;

private:
    using LayoutCall = void (*)(const Codes&, const ItemLayoutModel&, int, int, WebAPI::OnVersion, WebAPI::OnChangeFailed);

    void OnReceiveSpaces(const std::vector<SpaceModel>& spaces);
    void OnReceivedSpaceData(const SpaceContentModel& content);
    void BuildItems(const ItemLayoutModel& layout);
    void BuildWalls(const std::vector<std::string>& codes);
    void ReturnMissingItems();
    void SendLayout(LayoutCall call, const Codes& itemCodes);
    /// Whether what stands there is known yet; if not, it is asked for once more.
    bool MayChange();
    void EndWaiting();
    void ShowFailure(const std::string& error);

    Ref<SceneObject> missingItemsWarning;
    /// Seen until the place is built: an empty lawn would look as if all were lost.
    Ref<SceneObject> onTheirWay;
    int loadedSpaceId = -1;
    bool _isBuilt = false;
    /// What the last build had to leave out.
    Codes missingItemsForTheRemoveCall;
    DESCRIBE(SpaceStorageService, (Component), missingItemsWarning, onTheirWay, Leave)
};

}

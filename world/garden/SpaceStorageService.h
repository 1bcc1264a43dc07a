#pragma once
#include <deque>

#include "core/loading/LoadingScreen.h"
#include "core/loading/SceneActivityLoader.h"
#include "online/api/WebAPI.h"
#include "online/records/WorldRecords.h"

namespace Kelvex::Games::Garden {

/// Fetches the garden and keeps every change at the learning server: one after another, each with the version that the
/// one before it led to.
class SpaceStorageService : public Component, public IOpenSpace, public IFetchesItsWorld {
public:
    using Codes = std::vector<std::string>;
    std::string SpaceToLoad() const override { return "garden"; }
    ItemLayoutModel GetGardenSnapshot() const override;
    std::optional<std::vector<std::string>> GetWallsSnapshot() const override { return std::nullopt; }
    void GetInventoryThenGetSpaceData() override;

    void PlaceItems(Codes codes) { Send({&::Synchronisation::WebAPI::PlaceItems, std::move(codes)}); }
    void MoveItems(Codes codes) { Send({&::Synchronisation::WebAPI::MoveItems, std::move(codes)}); }
    void RemoveItems(Codes codes) { Send({&::Synchronisation::WebAPI::RemoveItems, std::move(codes)}); }
    /// Back to the hub, once all is kept; a school that does not answer holds nobody up for long.
    void Leave();

    void OnStarted() override;
    void OnFrame() override;

private:
    struct Change {
        void (*send)(const Codes&, int, int, ::Synchronisation::WebAPI::OnVersion);
        Codes codes;
    };
    void Send(Change change);
    void SendNext();
    void Build(const SpaceContentModel& content);
    void Build(const PlacedItemModel& placed);
    void ShowFailure();

    std::deque<Change> _changes;
    /// Things that this app does not know yet stay where they are.
    std::vector<PlacedItemModel> _unknown;
    int _spaceId = 0, _version = 0;
    /// Another number after each reading: answers to what was sent before it don't count.
    int _reading = 0;
    bool _sending = false;
    std::optional<float> _leaveAfter;
    DESCRIBE(SpaceStorageService, (Component), Leave)
};

/// Takes the learner into the garden.
class GardenLoader : public Component {
public:
    void Load();

private:
    Ref<Kelvex::Loading::SceneActivityLoader> _sceneLoader;
    DESCRIBE(GardenLoader, (Component), _sceneLoader, Load)
};

}

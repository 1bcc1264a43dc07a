#include "world/garden/SpaceStorageService.h"

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

using ::Synchronisation::WebAPI;

void SpaceStorageService::OnStarted() { GetInventoryThenGetSpaceData(); }

void SpaceStorageService::GetInventoryThenGetSpaceData() {
    int reading = ++_reading;
    _changes.clear();
    _sending = false;
    auto failed = WebAPI::OnError{this, [this](auto&&...) { ShowFailure(); }};
    auto getSpace = [this, reading, failed](const std::vector<SpaceModel>& spaces) {
        for (auto& space : spaces)
            if (space.space_type == SpaceToLoad()) _spaceId = space.id;
        if (!_spaceId) return ShowFailure();
        WebAPI::GetSpaceData(_spaceId, {this, [this, reading](const SpaceContentModel& content) {
                                            if (reading == _reading) Build(content);
                                        }}, failed);
    };
    InventoryManager::OfScene()->GetItemsFromWeb({this, [this, failed, getSpace](auto&) { WebAPI::GetSpaces({this, getSpace}, failed); }});
}

void SpaceStorageService::ShowFailure() {
    if (auto screen = LoadingScreen::Instance()) screen->HideImmediately();
    ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(
        ScriptLocalization::Errors::SpaceStorageService_GetSpacesError_Message(), ScriptLocalization::Buttons::Okay(),
        [] { Scenes::Load("vovez"); }, false);
}

void SpaceStorageService::Build(const SpaceContentModel& content) {
    _version = content.version;
    _unknown.clear();
    for (auto& item : World::Now().FindAll<GardenSceneItem>()) Destroy(item->Object());
    for (auto& placed : content.item_layout.items) Build(placed);
    if (auto screen = LoadingScreen::Instance()) screen->HideImmediately();
}

void SpaceStorageService::Build(const PlacedItemModel& placed) {
    auto asset = World::Now().Find<InventoryManager>()->Catalogue().GetItem(placed.code);
    if (!asset || placed.pos.size() < 6) return _unknown.push_back(placed);
    auto& at = placed.pos;
    GardenSceneItem::Create(asset, {at[0], at[1], at[2]}, {at[3], at[4], at[5]}).Settle();
    if (placed.children)
        for (auto& child : *placed.children) Build(child);
}

ItemLayoutModel SpaceStorageService::GetGardenSnapshot() const {
    ItemLayoutModel layout;
    layout.items = _unknown;
    for (auto& item : World::Now().FindAll<GardenSceneItem>())
        if (auto& pose = item->Settled) {
            auto &p = pose->position, &e = pose->euler;
            layout.items.push_back({item->Asset->name, {p.x, p.y, p.z, e.x, e.y, e.z}, std::nullopt});
        }
    return layout;
}

void SpaceStorageService::Send(Change change) {
    _changes.push_back(std::move(change));
    SendNext();
}

void SpaceStorageService::SendNext() {
    if (_sending || _changes.empty()) return;
    _sending = true;
    auto change = _changes.front();
    _changes.pop_front();
    change.send(change.codes, _spaceId, _version, {this, [this, reading = _reading](int version) {
                                                       if (reading != _reading) return;
                                                       _version = version;
                                                       _sending = false;
                                                       SendNext();
                                                   }});
}

void SpaceStorageService::Leave() {
    if (!_leaveAfter) _leaveAfter = 6;
}

void SpaceStorageService::OnFrame() {
    if (!_leaveAfter || (_sending && (*_leaveAfter -= Time::RealStep()) > 0)) return;
    _leaveAfter.reset();
    Scenes::Load("vovez");
}

void GardenLoader::Load() {
    _sceneLoader->Object().SetActive(true);
    _sceneLoader->Load("garden", "garden", {_sceneLoader.Get(), &Kelvex::Loading::SceneActivityLoader::StartActivity});
}

REGISTER_TYPE(SpaceStorageService)
REGISTER_TYPE(GardenLoader)

}

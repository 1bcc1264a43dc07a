/*
 * Loads the chosen space, builds its items and walls, and passes later changes on to SpaceChanges.
 * On start it fetches the list of spaces, picks one, waits until that space's queue is through,
 * and then lets the garden fetch inventory and content. OnReceivedSpaceData builds the scene and
 * sets _isBuilt, without which no change is sent. Layout changes go through SendLayout and
 * wallpaper through SwapItems; both take their snapshot at the moment of the change. Failures
 * while reading end the waiting display and show an error screen that leads to the scene "vovez".
 */
#include "world/garden/SpaceStorageService.h"

#include "core/effects/FadeController.h"
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/messaging/MessageBroker.h"
#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenRotationUI.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/GardenSnapshotTaker.h"
#include "world/garden/SpaceChanges.h"
#include "world/garden/places/EnvironmentLoader.h"
#include "world/garden/places/HouseWalls.h"
#include "world/garden/players/GardenController.h"
#include "world/gifts/UnopenedGiftsManager.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

namespace {

struct OpenedSpace {
    std::string type = "garden";
};
ProcessWide<OpenedSpace> opened;

Ref<GardenSingleton> Garden() { return GardenSingleton::Instance(); }

/// Its item, with all that stands on it; what can't be made is added to `missing`.
Ref<GardenSceneItem> Build(const LayoutItem& placed, SpaceStorageService::Codes& missing) {
    auto item = GardenItemFactory::CreateItem(placed.code, placed.pos);
    if (!item) {
        // The recursion stops here, so what stood on the lost item has to be reported along with
        // it.
        for (auto* lost : placed.ItemWithAllChildren()) missing.push_back(lost->code);
        return nullptr;
    }
    if (placed.children)
        for (auto& child : *placed.children)
            if (auto made = Build(child, missing)) item->AddChild(*made);
    // A child that can't be made costs just its own branch; the item itself stays.
    return item;
}

}

std::string& SpaceStorageService::SpaceToLoad() { return opened->type; }

// Reading

void SpaceStorageService::OnStarted() {
    if (!Device::Now().IsNetworkReachable()) {
        EndWaiting();
        return ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(
            "Custom error: network not reachable", ScriptLocalization::Errors::SpaceStorageService_NoNetwork_Message(),
            ScriptLocalization::Buttons::Okay(), [] { Scenes::Load("vovez"); }, false);
    }
    GetSpaces();
    if (FadeController::Instance())
        Animate::Call(*this, 1, [] {
            // Looked up again, since the fader may have gone during the delay.
            if (auto fader = FadeController::Instance()) fader->AppendFade(1, 1, 1, 0);
        });
}

/// Nothing more is to come.
void SpaceStorageService::EndWaiting() {
    if (onTheirWay) onTheirWay->SetActive(false);
    if (auto screen = LoadingScreen::Instance()) screen->HideImmediately();
}

void SpaceStorageService::ShowFailure(const std::string& error) {
    EndWaiting();
    ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(
        error, ScriptLocalization::Errors::SpaceStorageService_GetSpacesError_Message(), ScriptLocalization::Buttons::Okay(),
        [] { Scenes::Load("vovez"); }, false);
}

void SpaceStorageService::GetSpaces() {
    WebAPI::GetSpaces({this, &SpaceStorageService::OnReceiveSpaces},
                      {this, [this](int, const std::string& error) { ShowFailure(error); }});
}

void SpaceStorageService::OnReceiveSpaces(const std::vector<SpaceModel>& spaces) {
    SpacesFromWeb = spaces;
    // A function and not a stored iterator, because SpaceToLoad can change in between: if "house"
    // is not in the list, the second call searches for "garden".
    auto find = [&] { return std::ranges::find(SpacesFromWeb, SpaceToLoad(), &SpaceModel::space_type); };
    if (find() == SpacesFromWeb.end()) {
        SpaceToLoad() = "garden";
        // Those for the other place were asked for.
        if (auto gifts = World::Now().Find<Gifting::UnopenedGiftsManager>()) gifts->HideAndGetGifts();
    }
    auto space = find();
    if (space == SpacesFromWeb.end()) {
        auto error = "Space: " + SpaceToLoad() + " not found in OnReceiveSpaces";
        Log::Error(error);
        // An empty lawn would look as if all were lost.
        return ShowFailure(error);
    }
    // Must be set before the next call, which uses it to find the queue to wait for.
    loadedSpaceId = space->id;
    GetInventoryThenGetSpaceData();
}

/// What the learner changed in it a moment ago must have arrived first.
void SpaceStorageService::GetInventoryThenGetSpaceData() {
    // Content read while changes are still queued would lack them, and building from it would take
    // them off the screen again.
    SpaceChanges::Instance().WhenThrough(loadedSpaceId, {this, [] { Garden()->GetInventoryThenGetSpaceData(); }});
}

void SpaceStorageService::GetSpaceData() {
    GetSpaceData({this, &SpaceStorageService::OnReceivedSpaceData},
                 {this, [this](int, const std::string& error) { ShowFailure(error); }});
}

void SpaceStorageService::GetSpaceData(WebAPI::On<SpaceContentModel> onSuccess, WebAPI::OnError onError) {
    // The id is -1 until a space was found. In that case neither callback is called.
    if (loadedSpaceId <= 0)
        return Log::Error("Tried to get garden space data while the garden space ID was: " + std::to_string(loadedSpaceId));
    WebAPI::GetSpaceData(loadedSpaceId, onSuccess, onError);
}

// Building

void SpaceStorageService::UpdateVersion(int version) { SpaceChanges::Instance().UpdateVersion(loadedSpaceId, version); }

void SpaceStorageService::OnReceivedSpaceData(const SpaceContentModel& content) {
    // Comes first, because returning missing items further down already queues a change that needs
    // this version.
    UpdateVersion(content.version);
    Garden()->environmentLoader->LoadEnvironment(SpaceToLoad());
    // Content can be received more than once, but the controller is initialised just the first
    // time.
    if (auto controller = Garden()->gardenController; controller && !controller->InitialiseInvoked())
        controller->Initialise({controller.Get(), &GardenController::ApplyStoredPerspective});
    // Building starts from nothing, so that a second reading doesn't double the items or the
    // missing codes.
    GardenItemFactory::DestroyAllItems();
    missingItemsForTheRemoveCall.clear();

    // What hangs on a wall finds it while it is made, so all of them have to be there.
    auto walls = Garden()->houseWallsHolder;
    bool hasWalls = walls && walls->Object().IsActiveInScene();
    if (hasWalls) {
        // The states are recorded before all walls are switched on; the delayed call below brings
        // them back once the items are built.
        walls->RecordWalls_activeSelf();
        walls->ActivateAllWalls();
    }
    BuildItems(content.item_layout);
    if (hasWalls)
        Animate::Call(*walls, 0.5f, {walls.Get(), [walls] {
            walls->ReloadWalls_activeSelf();
            // The view may have changed meanwhile.
            Garden()->cameraRig->RefreshHiddenObjects();
        }});
    if (walls) walls->initialLoad = !hasWalls;
    BuildWalls(content.wall_texture_layout);
    // Has to be set before ReturnMissingItems, whose RemoveItems call would otherwise be turned
    // away by MayChange.
    _isBuilt = true;
    if (!missingItemsForTheRemoveCall.empty()) ReturnMissingItems();
    EndWaiting();
}

void SpaceStorageService::BuildItems(const ItemLayoutModel& layout) {
    for (auto& placed : layout.items) Build(placed, missingItemsForTheRemoveCall);
}

void SpaceStorageService::BuildWalls(const Codes& codes) {
    auto holder = Garden()->houseWallsHolder;
    if (!holder) return;
    // Nothing was ever kept of them: what was refused a moment ago comes off again.
    if (codes.empty() && holder->Object().IsActiveInScene())
        for (auto& wall : holder->houseWalls) wall->ApplyWallpaper(nullptr);
    // Walls and codes are matched by position, up to the shorter list: with 4 walls and 3 codes
    // the fourth wall is left as it is.
    for (std::size_t i = 0; i < holder->houseWalls.size() && i < codes.size(); ++i)
        holder->houseWalls[i]->ApplyWallpaper(Garden()->itemsCollection->GetItem(codes[i]));
}

/// The known ones among them go back to the inventory; the server's layout loses them all.
void SpaceStorageService::ReturnMissingItems() {
    missingItemsWarning->SetActive(true);
    for (auto& code : missingItemsForTheRemoveCall)
        if (auto asset = Garden()->itemsCollection->GetItem(code)) Garden()->inventoryManager->AddItem(asset);
    // These items were never built, so the snapshot sent with this call doesn't contain them.
    RemoveItems(missingItemsForTheRemoveCall);
}

// Changing

bool SpaceStorageService::MayChange() {
    // Without a valid id there is nothing to ask for yet. A change made before the build is not
    // kept for later; the caller just gets false.
    if (!_isBuilt && loadedSpaceId > 0) GetInventoryThenGetSpaceData();
    return _isBuilt;
}

void SpaceStorageService::SendLayout(LayoutCall call, const Codes& itemCodes) {
    if (!MayChange()) return;
    // Layout and id are captured now, so a queued change carries what stood there when it was
    // made, even if more is moved before its turn. The version is handed in at sending, because
    // the changes ahead of it still raise it.
    SpaceChanges::Instance().Add(loadedSpaceId, [=, id = loadedSpaceId, layout = GardenSnapshotTaker::GetGardenSnapshot()](
                                                    int version, auto done, auto failed) {
        call(itemCodes, layout, id, version, done, failed);
    });
}

void SpaceStorageService::PlaceItems(const std::string& itemCode) {
    Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Item Placed"));
    SendLayout(&WebAPI::PlaceItems, {itemCode});
}
void SpaceStorageService::MoveItems(const Codes& itemCodes) { SendLayout(&WebAPI::MoveItems, itemCodes); }
void SpaceStorageService::RemoveItems(const Codes& itemCodes) { SendLayout(&WebAPI::RemoveItems, itemCodes); }

void SpaceStorageService::SwapItems(const std::string& placedItemCode, const std::string& removedItemCode) {
    if (!MayChange()) return;
    // Works like SendLayout, but carries the wallpaper codes instead of the item layout.
    SpaceChanges::Instance().Add(loadedSpaceId, [=, id = loadedSpaceId, walls = GardenSnapshotTaker::GetWallsSnapshot()](
                                                    int version, auto done, auto failed) {
        WebAPI::UpdateWallTexture(placedItemCode, removedItemCode, walls, id, version, done, failed);
    });
}

void SpaceStorageService::Leave() {
    // A thing that is just being turned stays as it is.
    if (Garden()->rotationUI) Garden()->rotationUI->Hide();
    // The queue needn't be waited for: SpaceChanges is kept process-wide and goes on sending after
    // the scene has changed.
    Scenes::Load("vovez");
}

REGISTER_TYPE(SpaceStorageService)

}

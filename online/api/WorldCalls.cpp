// House and garden: shop, inventory, spaces and their layouts.
#include "core/effects/FadeController.h"
#include "core/errors/ErrorScreen.h"
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "online/api/Calls.h"
#include "online/api/LostChanges.h"
#include "online/records/HubRecords.h"
#include "online/records/WorldRecords.h"
#include "online/requests/FindOut.h"

namespace Synchronisation {

using namespace Calls;
using namespace Kelvex::Games::Garden;

namespace {

// The same path serves both the read in GetInventoryItems and its "location" query; ReloadSpace
// does not use it directly but goes through the open space.
constexpr const char* WORLD_INVENTORY_URL = "/api/world/inventory";
// Stem for one space's addresses. GetSpaceData adds the id, and PutLayout adds the id and the
// action, so placing items in space 7 goes to /api/world/spaces/7/place_items.
constexpr const char* WORLD_SPACE_URL = "/api/world/spaces";

/// None when the learner has left it.
Engine::Ref<IOpenSpace> OpenSpace(int spaceId) {
    // Another space being open counts as none, so a late failure for space 7 is not shown over
    // space 8. Callers must ask again at the moment they need the space, because the learner can
    // leave between the request and its answer.
    auto space = Engine::World::Now().Find<IOpenSpace>();
    return space && space->LoadedSpaceId() == spaceId ? space : nullptr;
}

/// After a change that was not kept: what the learner sees is no longer what the server has, so it is read again.
void ReloadSpace() {
    // Both lookups may find nothing, since this runs only when the learner presses the button of
    // an error screen. It reads whichever space is open by then and does not compare ids.
    if (auto fader = Engine::World::Now().Find<Kelvex::FadeController>()) fader->Fade(2, 1, 1, 0);
    if (auto space = Engine::World::Now().Find<IOpenSpace>()) space->GetInventoryThenGetSpaceData();
}

/// What is to be said of the last change that failed, by place.
Engine::ProcessWide<std::map<int, Engine::Callback<>>> untold;

/// Sends a changed layout; `showFailure` gets the status and error text of anything but a 401.
void PutLayout(int spaceId, const std::string& action, const Engine::Json& body, WebAPI::OnVersion onComplete,
               WebAPI::OnChangeFailed onFailed, std::function<void(int, const std::string&)> showFailure) {
    // The session is captured when the request is sent and compared when the failure arrives. If
    // it has changed in between, nothing is stored in `untold` and `onFailed` is not called.
    WebAPI::OnErrorDetailed failed = [=, session = Session()](int code, const std::string& message, const std::string& text) {
        // This has to come before the store below, or a message from the earlier session would
        // wait under the same space id for the next one.
        if (session != Session()) return;
        (*untold)[spaceId] = [=] {
            // Checked when the message is told, not when the change fails. `showFailure` may
            // therefore rely on the space being open. A 401 stays silent here because it leads to
            // the sign-in instead.
            if (code != 401 && OpenSpace(spaceId)) showFailure(code, message + text);
        };
        // A caller that passes `onFailed` takes over the telling and has to call TellOfLostChange
        // itself when it is ready; without one the message is told at once. The entry is stored
        // before this point so that `onFailed` can already call TellOfLostChange. A second failure
        // in the same space replaces a message not yet told.
        if (onFailed) onFailed(code);
        else TellOfLostChange(spaceId);
        // Comes last, so the caller has dealt with its failed change before the app leaves for the
        // sign-in.
        if (code == 401) LeaveForSignIn();
    };
    // Of the answer only the version goes on to the caller, who passes a version as `lastVersion`
    // with each change.
    WebAPI::On<SpaceVersionModel> done = [onComplete](const SpaceVersionModel& space) { onComplete(space.version); };
    // `failed` is handed over twice, once for reading the answer and once for the request itself,
    // so both kinds of failure take the same path through `untold`.
    NetworkingUtilDetailed::PutJson(Url(WORLD_SPACE_URL, "/", spaceId, "/", action), body.dump(2),
                                    ExtractFromResponse(done, failed), failed, WebAPI::GetAuthenticationHeadersWithXsrf());
}

}

// The message is taken out of the map before it runs, so it is told once, and a failure stored
// while it runs is not wiped afterwards.
void TellOfLostChange(int spaceId) { std::exchange((*untold)[spaceId], {})(); }

// Without a giftee the server is asked about the shop alone; with one, the request also names that
// user.
void WebAPI::GetShopItems(On<Catalog> onSuccess, OnError onError, const std::string& shopType,
                          std::optional<int> gifteeId) {
    auto url = Url("/api/world/shop?location=", shopType);
    // Joined with "&" because the address above already has a query: "garden" and giftee 12 give
    // ?location=garden&user_id=12.
    if (gifteeId) url += "&user_id=" + std::to_string(*gifteeId);
    NetworkingUtil::Get(url, ExtractFromResponse(onSuccess, onError), onError, GetAuthenticationHeaders());
}

// The item id travels in the path and the body is empty. Like the other writes here it sends the
// XSRF headers, which the reads do without.
void WebAPI::PurchaseShopItems(OnPurchase onSuccess, OnError onError, int itemId) {
    NetworkingUtil::Post(Url("/api/world/shop/", itemId, "/purchase"), "",
                         ExtractFromResponse(onSuccess, onError), onError, GetAuthenticationHeadersWithXsrf(),
                         writeTimeout);
}

// Uses the detailed variant because `onError` also takes the server's text, unlike the plain
// OnError of a purchase.
void WebAPI::SellShopItems(OnPurchase onSuccess, OnErrorDetailed onError, int itemId) {
    NetworkingUtilDetailed::Post(Url("/api/world/shop/", itemId, "/sell"), "",
                                 ExtractFromResponse(onSuccess, onError), onError,
                                 GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

void WebAPI::GiftShopItems(OnPurchase onSuccess, OnErrorDetailed onError, int itemId, int gifteeId) {
    NetworkingUtilDetailed::Post(Url("/api/world/shop/", itemId, "/gift?user_id=", gifteeId), "",
                                 ExtractFromResponse(onSuccess, onError), onError,
                                 GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

// The list sits inside an object under "items", so it is read by member instead of with
// ExtractArrayFromResponse as in GetSpaces.
void WebAPI::GetInventoryItems(const std::string& location, OnList<InventoryItemModel> callback, OnError onError) {
    auto failed = ThenCheck(onError);
    auto read = [callback](const std::string& body) {
        std::vector<InventoryItemModel> items;
        // Returning false tells OrFail that the body could not be read; `callback` has not been
        // called then, so the caller does not get a half-read list.
        if (!Networking::ReadMember(body, "items", &items, Engine::KindOf<decltype(items)>())) return false;
        callback(items);
        return true;
    };
    NetworkingUtil::Get(Url(WORLD_INVENTORY_URL, "?location=", location), OrFail(failed, read), failed,
                        GetAuthenticationHeaders());
}

// The list comes from the v2 address, while a single space and its changes use WORLD_SPACE_URL.
// The answer is a bare array.
void WebAPI::GetSpaces(OnList<SpaceModel> callback, OnError onError) {
    auto failed = ThenCheck(onError);
    NetworkingUtil::Get(Url("/api/v2/world/spaces"), ExtractArrayFromResponse(callback, failed), failed,
                        GetAuthenticationHeaders());
}

void WebAPI::GetSpaceData(int spaceId, On<SpaceContentModel> onSuccess, OnError onError) {
    auto failed = ThenCheck(onError);
    NetworkingUtil::Get(Url(WORLD_SPACE_URL, "/", spaceId), ExtractFromResponse(onSuccess, failed), failed,
                        GetAuthenticationHeaders());
}

// Placing, moving and removing differ only in the action name at the end of the address; the body
// is the same for all three.
void WebAPI::PlaceItems(const std::vector<std::string>& itemCodes, const ItemLayoutModel& layout, int spaceId,
                        int lastVersion, OnVersion onComplete, OnChangeFailed onFailed) {
    SubmitItemAction(itemCodes, layout, spaceId, lastVersion, "place_items", onComplete, onFailed);
}
void WebAPI::MoveItems(const std::vector<std::string>& itemCodes, const ItemLayoutModel& layout, int spaceId,
                       int lastVersion, OnVersion onComplete, OnChangeFailed onFailed) {
    SubmitItemAction(itemCodes, layout, spaceId, lastVersion, "move_items", onComplete, onFailed);
}
void WebAPI::RemoveItems(const std::vector<std::string>& itemCodes, const ItemLayoutModel& layout, int spaceId,
                         int lastVersion, OnVersion onComplete, OnChangeFailed onFailed) {
    SubmitItemAction(itemCodes, layout, spaceId, lastVersion, "remove_items", onComplete, onFailed);
}

void WebAPI::SubmitItemAction(const std::vector<std::string>& itemCodes, const ItemLayoutModel& layout, int spaceId,
                              int lastVersion, const std::string& action, OnVersion onComplete, OnChangeFailed onFailed) {
    // `last_version` tells the server which state of the space the change was made on.
    Engine::Json body = {{"item_codes", itemCodes},
                         {"item_layout", Engine::KindOf<ItemLayoutModel>().Write(&layout, {})},
                         {"last_version", lastVersion}};
    PutLayout(spaceId, action, body, onComplete, onFailed, [spaceId](int code, const std::string& error) {
        // A refusal gets the text about reloading, any other failure the text about a missing
        // answer. Both take the type of the space as their argument.
        auto format = Networking::IsRefusal(code) ? ScriptLocalization::Errors::WebAPI_SubmitItemAction_NeedsReload_MessageFormat()
                                                  : ScriptLocalization::Errors::WebAPI_SubmitItemAction_NoAnswer_MessageFormat();
        // The space can be used without a check because PutLayout calls this only after OpenSpace
        // has found it.
        auto message = Utils::SafeString::Format(format, OpenSpace(spaceId)->LoadedSpaceType());
        Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(error, message, ScriptLocalization::Buttons::Reload(),
                                                     ReloadSpace, false);
    });
}

void WebAPI::UpdateWallTexture(const std::string& placedItem, const std::string& removedItem,
                               const std::optional<std::vector<std::string>>& walls, int spaceId, int lastVersion,
                               OnVersion onComplete, OnChangeFailed onFailed) {
    // The walls key is sent even when `walls` is unset, with an empty Json value, which differs
    // from sending an empty list.
    Engine::Json body = {{"last_version", lastVersion},
                         {"wall_texture_layout", walls ? Engine::Json(*walls) : Engine::Json()},
                         {"removed_item_code", removedItem},
                         {"placed_item_code", placedItem}};
    // The status is ignored: refusals and missing answers show the same screen, with the server's
    // text and a button that reloads the space.
    PutLayout(spaceId, "update_wall_texture", body, onComplete, onFailed, [](int, const std::string& error) {
        Common::Components::ErrorScreen::DisplayErrorScreen(error, ScriptLocalization::Buttons::Reload(), ReloadSpace);
    });
}

void WebAPI::GetGardenOpen(On<OpenResponse> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url("/api/garden/open?user_id=", CurrentUserId()), onSuccess, ThenCheck(onError),
                        GetAuthenticationHeaders());
}

}

// The avatar and its shop.
#include "online/api/Calls.h"
#include "online/records/AvatarRecords.h"
#include "online/records/WorldRecords.h"

namespace Synchronisation {

using namespace Calls;
using Kelvex::Games::Garden::BasicPurchaseData;

namespace {

/// Sells, buys or gives an item in the chosen colours.
void PostAvatarItem(const std::string& url, WebAPI::OnBasicPurchase onSuccess, WebAPI::OnErrorDetailed onError,
                    const WebAPI::HexColour& primary, const WebAPI::HexColour& secondary) {
    // A colour that was not chosen becomes an empty JSON value rather than being left out, so both
    // keys are in the body whatever the caller passes.
    auto colour = [](const WebAPI::HexColour& hex) { return hex ? Engine::Json(*hex) : Engine::Json(); };
    Engine::Json body = {{"primary_colour_hex", colour(primary)}, {"secondary_colour_hex", colour(secondary)}};
    // onError also runs when the answer comes but cannot be read, or when the 3 seconds run out.
    // It therefore does not prove that the server did nothing, and repeating a purchase after it
    // may buy twice.
    NetworkingUtilDetailed::Post(url, body.dump(), ExtractFromResponse(onSuccess, onError), onError,
                                 WebAPI::GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

}

// The address names no user; whose avatar is meant follows from the authentication headers. The
// overload below puts an id into the address instead.
void WebAPI::Get3DAvatar(On<Kelvex::Avatar3D::AvatarModelAndVersion> onSuccess, OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(Url("/api/avatar"), onSuccess, ThenCheck(onError), GetAuthenticationHeaders());
}

void WebAPI::Get3DAvatar(int userId, On<Kelvex::Avatar3D::AvatarModelAndVersion> onSuccess,
                         OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(Url("/api/v2/users/", userId, "/avatar"), onSuccess, ThenCheck(onError),
                                GetAuthenticationHeaders());
}

void WebAPI::Set3DAvatar(const std::string& json, On<Kelvex::Avatar3D::Version> onSuccess, OnErrorDetailed onError) {
    // The caller's JSON text is sent unchanged, without being parsed or checked here. The answer
    // is the avatar's version, not the avatar.
    NetworkingUtilDetailed::PutJson(Url("/api/avatar"), json, onSuccess, ThenCheck(onError),
                                    GetAuthenticationHeadersWithXsrf());
}

void WebAPI::GetAvatarItems(const std::string& url, On<Kelvex::Avatar3D::AvatarItemsResponse> callback,
                            OnErrorDetailed onError, std::optional<int> gifteeId) {
    // `url` must be complete, as the site's address is not put in front. It must also have no
    // query when a giftee is given: 7 appends ?user_id=7, and without a giftee the address stays
    // as it is.
    NetworkingUtilDetailed::Get(gifteeId ? url + "?user_id=" + std::to_string(*gifteeId) : url, callback,
                                ThenCheck(onError), GetAuthenticationHeaders());
}

void WebAPI::PurchaseAvatarShopItems(OnBasicPurchase onSuccess, OnErrorDetailed onError, int id, HexColour primary,
                                     HexColour secondary) {
    // Buying, selling and giving differ only in the address: item 12 is bought at
    // /api/avatar/items/12/purchase. The colours go in the body.
    PostAvatarItem(Url("/api/avatar/items/", id, "/purchase"), onSuccess, onError, primary, secondary);
}

void WebAPI::SellAvatarShopItems(OnBasicPurchase onSuccess, OnErrorDetailed onError, int id, HexColour primary,
                                 HexColour secondary) {
    PostAvatarItem(Url("/api/avatar/items/", id, "/sell"), onSuccess, onError, primary, secondary);
}

void WebAPI::GiftAvatarShopItems(OnBasicPurchase onSuccess, OnErrorDetailed onError, int itemId, int gifteeId,
                                 HexColour primary, HexColour secondary) {
    // Two ids of the same type are involved and easily swapped: the item belongs in the path, the
    // receiver in the query. Item 12 for user 7 gives /12/gift?user_id=7.
    PostAvatarItem(Url("/api/avatar/items/", itemId, "/gift?user_id=", gifteeId), onSuccess, onError, primary,
                   secondary);
}

}

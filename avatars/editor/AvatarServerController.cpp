/*
 * Chooses which item lists are fetched from the server. The gift context is looked up at each
 * call, so lists fetched before it changed have to be fetched again.
 */
#include "avatars/editor/AvatarServerController.h"

#include "avatars/gifts/GiftingManager.h"
#include "online/config/GlobalConfiguration.h"
#include "online/records/AvatarRecords.h"

namespace Kelvex::Avatar3D {

using Gifting::GiftingManager;

namespace {
// Put together at each call, so a changed BaseUrl counts from the next request on.
std::string Items(const char* list) {
    return GamesFramework::App::GlobalConfiguration::Now().BaseUrl + "/api/avatar/items/" + list;
}
}

std::string AvatarServerController::ShopURL() { return Items("shop"); }
std::string AvatarServerController::WardrobeURL() { return Items("wardrobe"); }
std::string AvatarServerController::GiftShopURL() { return Items("gift_shop"); }
std::string AvatarServerController::UserWardrobeURL() { return Items("user_inventory"); }

void AvatarServerController::GetAvatarShopItems(OnItems onItems, OnError onError) {
    ::Synchronisation::WebAPI::GetAvatarItems(GiftingManager::HasGiftingContext() ? GiftShopURL() : ShopURL(),
                                              std::move(onItems), std::move(onError));
}

// The gift context decides only the address; recipientId is passed on as it came, so the caller
// has to give the one that fits.
void AvatarServerController::GetAvatarWardrobeItems(OnItems onItems, OnError onError, std::optional<int> recipientId) {
    ::Synchronisation::WebAPI::GetAvatarItems(GiftingManager::HasGiftingContext() ? UserWardrobeURL() : WardrobeURL(),
                                              std::move(onItems), std::move(onError), recipientId);
}

REGISTER_TYPE(AvatarServerController)

}

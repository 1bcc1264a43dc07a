#pragma once
#include <functional>

#include "engine/describe/Type.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Avatar3D {

/// Knows which of the learning server's lists count now: the learner's own, or those of the friend who is to get a gift.
class AvatarServerController : public Engine::Component {
public:
    using OnItems = Engine::Callback<const AvatarItemsResponse&>;
    using OnError = ::Synchronisation::WebAPI::OnErrorDetailed;

    static std::string ShopURL();
    static std::string WardrobeURL();
    static std::string GiftShopURL();
    static std::string UserWardrobeURL();

    void GetAvatarShopItems(OnItems onItems, OnError onError);
    void GetAvatarWardrobeItems(OnItems onItems, OnError onError, std::optional<int> recipientId = {});

private:
    DESCRIBE(AvatarServerController, (Engine::Component))
};

}

#include "framework/together/PlayerPortrait.h"

#include "online/api/WebAPI.h"
#include "online/records/AvatarRecords.h"

namespace Kelvex::GamesFramework::Manager {

void RequestPlayerPortrait(int userId, Callback<AssetRef<Sprite>> onSprite, Callback<> onFail) {
    ::Synchronisation::WebAPI::Get3DAvatar(
        userId, [onSprite, onFail](const Avatar3D::AvatarModelAndVersion&) { onFail(); },
        [onFail](int, const std::string&, const std::string&) { onFail(); });
}

void ShowPlayerPortrait(const Ref<Image>& icon, int userId) {
    if (!icon) return;
    RequestPlayerPortrait(
        userId,
        {icon.Get(), [icon](const AssetRef<Sprite>& face) {
             icon->SetSprite(face);
             icon->Object().SetActive(true);
         }},
        {icon.Get(), [icon] { icon->Object().SetActive(false); }});
}

}

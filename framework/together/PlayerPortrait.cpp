#include "framework/together/PlayerPortrait.h"

#include "online/api/WebAPI.h"
#include "online/records/AvatarRecords.h"

namespace Kelvex::GamesFramework::Manager {

void ShowPlayerPortrait(const Engine::Ref<Engine::Image>& icon, int userId) {
    if (!icon) return;
    ::Synchronisation::WebAPI::Get3DAvatar(
        userId, [icon](const Avatar3D::AvatarModelAndVersion&) {},
        [icon](int, const std::string&, const std::string&) {
            if (icon) icon->Object().SetActive(false);
        });
}

}

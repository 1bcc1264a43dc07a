#include "framework/together/PlayerPortrait.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "online/api/WebAPI.h"

namespace Kelvex::GamesFramework::Manager {

using Avatar3D::AvatarAssetBundleLoader;
using Avatar3D::AvatarThumbnailsRig;

void RequestPlayerPortrait(int userId, Callback<AssetRef<Sprite>> onSprite, Callback<> onFail) {
    auto draw = [=](const std::optional<Avatar3D::AvatarModel>& model) {
        auto rig = AvatarThumbnailsRig::OfScene();
        // It waits for the catalogue, which a device that has just got the app may still be fetching.
        if (rig && !AvatarAssetBundleLoader::Instance()->Failed) rig->GetPortrait(model, userId, onSprite);
        else onFail();
    };
    // Computer opponents have no account; they look like one of the presets.
    if (userId <= 0) return draw({});
    ::Synchronisation::WebAPI::Get3DAvatar(
        userId, [draw](const Avatar3D::AvatarModelAndVersion& answer) { draw(answer.avatar_data); },
        // In a list any other face would be somebody else's. In a game a preset is better than none.
        [=](int, const std::string&, const std::string&) { onFail ? onFail() : draw({}); });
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

/*
 * Gives the reward displays a bounded wait for the clothes catalogue and a lookup that copes with
 * its absence.
 */
#include "hub/messages/rewards/Clothes.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"

namespace Kelvex::Vovez::Messages {

using Avatar3D::AvatarAssetBundleLoader;

Engine::Routine WaitForClothes() {
    constexpr float interval = 0.3f;
    constexpr int mostWaits = 20;
    // Looks before each wait, so a loaded catalogue costs no time; otherwise it gives up after 20
    // times 0.3, about 6 seconds.
    for (int i = 0; i < mostWaits && !AvatarAssetBundleLoader::Instance()->Collection; ++i) co_await Engine::Seconds(interval);
}

Engine::AssetRef<Avatar3D::AvatarItemAsset> FindClothing(const std::string& code) {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    return catalogue ? catalogue->GetItem(code) : nullptr;
}

}

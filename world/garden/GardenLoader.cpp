/*
 * Starts the loading of the garden scene, with a text that depends on whether a gift is being
 * chosen.
 */
#include "world/garden/GardenLoader.h"

#include "avatars/gifts/GiftingManager.h"
#include "core/language/ScriptLocalization.h"
#include "world/garden/SpaceStorageService.h"

namespace Kelvex::Games::Garden {

void GardenLoader::Load() {
    // The load call below gets the same arguments for each space, so the choice travels through
    // this shared value, set beforehand.
    SpaceStorageService::SpaceToLoad() = _spaceToLoad;
    _sceneLoader->Object().SetActive(true);
    if (_titleText) _titleText->SetText(GetLoadingText());
    _sceneLoader->Load("garden", "garden", {_sceneLoader.Get(), &Kelvex::Loading::SceneActivityLoader::StartActivity});
}

std::string GardenLoader::LoadingTextGifting() { return ScriptLocalization::Loading::GardenLoader_LoadingText_Gifting(); }

std::string GardenLoader::GetLoadingText() const {
    return Gifting::GiftingManager::HasGiftingContext() ? LoadingTextGifting() : _loadingText.Text();
}

REGISTER_TYPE(GardenLoader)

}

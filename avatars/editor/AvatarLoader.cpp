/*
 * Opens the avatar editor's scene behind a loading screen, whose title depends on whether a gift
 * is being chosen.
 */
#include "avatars/editor/AvatarLoader.h"

#include "avatars/gifts/GiftingManager.h"
#include "core/language/ScriptLocalization.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarLoader::Load() {
    _sceneLoader->Object().SetActive(true);
    if (_titleText) _titleText->SetText(GetLoadingText());
    // The callback is bound to the scene loader and not to this component, which has no part in
    // what follows.
    _sceneLoader->Load("AvatarEditor", "avatar-editor", {_sceneLoader.Get(), &Loading::SceneActivityLoader::StartActivity});
}

std::string AvatarLoader::GetLoadingText() const {
    return Gifting::GiftingManager::HasGiftingContext() ? ScriptLocalization::Loading::AvatarLoader_LoadingText_Gifting()
                                                        : _loadingText.Text();
}

REGISTER_TYPE(AvatarLoader)

}

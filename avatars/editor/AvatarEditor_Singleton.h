#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"

namespace Kelvex::Avatar3D {

class AvatarEditor;
class AvatarRig;
class AvatarServerController;
class AvatarShop;
class AvatarThumbnailsRig;
class AvatarWardrobeManager;

/// Where the parts of the editor's page find each other; there is one in its scene.
///
///     AvatarEditor_Singleton::Instance()->avatarShop->GetCurrentCoins();
class AvatarEditor_Singleton : public Engine::Component {
public:
    /// None outside the editor.
    static Engine::Ref<AvatarEditor_Singleton> Instance();

    /// Once the editor has it.
    Engine::AssetRef<AvatarItemsCollection> itemsCollection;
    Engine::Ref<AvatarRig> avatarRig;
    Engine::Ref<AvatarThumbnailsRig> thumbnailsRig;
    Engine::Ref<AvatarEditor> avatarEditor;
    Engine::Ref<AvatarWardrobeManager> avatarWardrobeManager;
    Engine::Ref<AvatarShop> avatarShop;
    Engine::Ref<AvatarServerController> avatarServerController;

    void OnCreated() override;
    DESCRIBE(AvatarEditor_Singleton, (Engine::Component), avatarRig, thumbnailsRig, avatarEditor, avatarWardrobeManager,
             avatarShop, avatarServerController)
};

/// The same for the parts themselves, which only stand on that page.
inline AvatarEditor_Singleton& EditorPage() { return *AvatarEditor_Singleton::Instance(); }

}

#pragma once
#include "avatars/gifts/GiftingManager.h"

namespace Kelvex::Avatar3D { class AvatarEditor; }

namespace Kelvex::Gifting {

/// Starts the avatar editor: for the friend who is to get something, else for whoever is signed in.
class AvatarGiftingManager : public GiftingManager {
public:
    void OnCreated() override;

protected:
    void OnContextFound() override;
    void OnContextNotFound() override;

private:
    Engine::Ref<Avatar3D::AvatarEditor> _avatarEditor;
    DESCRIBE(AvatarGiftingManager, (GiftingManager))
};

}

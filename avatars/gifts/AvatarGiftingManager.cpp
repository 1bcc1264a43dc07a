/*
 * Finds the avatar editor on creation, even an inactive one, and sets it up once the base class's
 * OnStarted has checked for a gift. Without an editor nothing happens.
 */
#include "avatars/gifts/AvatarGiftingManager.h"

#include "avatars/editor/AvatarEditor.h"
#include "engine/object/World.h"

namespace Kelvex::Gifting {

void AvatarGiftingManager::OnCreated() {
    _avatarEditor = Engine::World::Now().Find<Avatar3D::AvatarEditor>(Engine::Also::Inactive);
}

void AvatarGiftingManager::OnContextFound() {
    if (_avatarEditor) _avatarEditor->SetupWithGifting();
}

void AvatarGiftingManager::OnContextNotFound() {
    if (_avatarEditor) _avatarEditor->SetupWithoutGifting();
}

REGISTER_TYPE(AvatarGiftingManager)

}

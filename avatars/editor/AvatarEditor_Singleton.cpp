/*
 * Keeps the one reference through which the editor's parts reach each other; it is set on
 * creation, and a later instance replaces it.
 */
#include "avatars/editor/AvatarEditor_Singleton.h"

#include "avatars/editor/AvatarShop.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/base/ProcessWide.h"

namespace Kelvex::Avatar3D {

namespace {
Engine::ProcessWide<Engine::Ref<AvatarEditor_Singleton>> instance;
}

Engine::Ref<AvatarEditor_Singleton> AvatarEditor_Singleton::Instance() { return *instance; }

void AvatarEditor_Singleton::OnCreated() { *instance = this; }

REGISTER_TYPE(AvatarEditor_Singleton)

}

/*
 * Hands one list of colliders, or one on or off state, to each listed spring bone, replacing what
 * it had before.
 */
#include "avatars/look/SpringBoneManager.h"

namespace Kelvex::Avatar3D {

void SpringBoneManager::LoadSpringBoneColliders(const std::vector<Engine::Ref<Engine::SpringCollider>>& colliders) {
    for (auto& bone : springBones) bone->colliders = colliders;
}

void SpringBoneManager::SetSpringBonesActiveOrInactive(bool active) {
    for (auto& bone : springBones) bone->SetOn(active);
}

REGISTER_TYPE(SpringBoneColliderManager)
REGISTER_TYPE(SpringBoneManager)

}

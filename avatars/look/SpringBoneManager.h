#pragma once
#include "engine/animation/SpringBone.h"

namespace Kelvex::Avatar3D {

/// What an avatar's hair does not swing through; on the body.
class SpringBoneColliderManager : public Engine::Component {
public:
    std::vector<Engine::Ref<Engine::SpringCollider>> springBoneColliders;
    DESCRIBE(SpringBoneColliderManager, (Engine::Component), springBoneColliders)
};

/// Leads all that swings of one cut of hair:
///
///     PlaitsCut: {SpringBoneManager: {springBones: [RightPlait, LeftPlait]}, …}
class SpringBoneManager : public Engine::Component {
public:
    std::vector<Engine::Ref<Engine::SpringBone>> springBones;
    void LoadSpringBoneColliders(const std::vector<Engine::Ref<Engine::SpringCollider>>& colliders);
    void SetSpringBonesActiveOrInactive(bool active);
    void EnableSpringBoneColliders() { SetSpringBonesActiveOrInactive(true); }
    void DisableSpringBoneColliders() { SetSpringBonesActiveOrInactive(false); }
    DESCRIBE(SpringBoneManager, (Engine::Component), springBones, EnableSpringBoneColliders, DisableSpringBoneColliders)
};

}

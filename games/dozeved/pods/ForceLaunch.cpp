/*
 * Turns a waiting pod into a flying one: frees its body, pushes it, changes its layer, and only
 * then tells the listeners of Launched.
 */
#include "games/dozeved/pods/ForceLaunch.h"

#include "engine/object/Layers.h"
#include "engine/physics/Body.h"

namespace Kelvex::Games::Dozeved {

void ForceLaunch::Launch(Vec3 force) {
    Object().Find<AudioSource>()->PlayOneShot(SeedReleaseSound);
    auto body = Object().Find<RigidBody>();
    body->kind = BodyKind::Free;
    body->Push(force * Time::FixedStep());
    Object().SetLayer(Layers::Use("SeedPod"));
    Launched(Object().Position(), force);
}

REGISTER_TYPE(ForceLaunch)

}

#include "core/motion/ObjectAimer.h"

#include "engine/maths/Vectors.h"
#include "engine/random/Random.h"

namespace Kelvex::GamesFramework::Utils {

void ObjectAimer::SetTarget(Ref<SceneObject> value) {
    target = value;
    if (!target) return;
    previousTargetPos = target->Position();
    Object().LookAt(previousTargetPos);
}

Vec3 ObjectAimer::PointNearTarget() const {
    auto aside = [this] { return Random::Float(-lookRange, lookRange); };
    Vec3 by(aside(), aside(), aside());
    return target->Position() + by;
}

void ObjectAimer::TurnTo(Vec3 point) { lookTween = Animate::LookAt(Object(), point, lookSpeed); }

/// Each frame's turn must have moved before the next one takes its place.
void ObjectAimer::OnLateFrame() {
    if (!target) return;
    Vec3 now = target->Position();
    if (AreNear(now, previousTargetPos)) {
        if (!lookTween.IsActive()) TurnTo(PointNearTarget());
        return;
    }
    lookTween.Stop();
    previousTargetPos = now;
    // At the world's origin there is nothing to aim at.
    TurnTo(AreNear(now, Vec3(0)) ? PointNearTarget() : now);
}

REGISTER_TYPE(ObjectAimer)

}

/*
 * Looks for ground below a target in each late frame and switches the target's shade accordingly.
 */
#include "games/basketball/court/BlobShadow.h"

#include "engine/physics/Questions.h"

namespace Kelvex::Games::Basketball {

void BlobShadow::SetTarget(SceneObject& value) {
    target = &value;
    _shown = value.FindBelow<MeshRenderer>(Also::Inactive);
}

void BlobShadow::CopySettingsFrom(const BlobShadow& source) {
    rayStartHeight = source.rayStartHeight;
    maxRayDistance = source.maxRayDistance;
    groundLayers = source.groundLayers;
    // The copied mask may contain the items again.
    LeaveOutItems();
}

void BlobShadow::LeaveOutItems() {
    if (int items = Layers::Find("Item"); items >= 0) groundLayers.bits &= ~(1u << items);
}

void BlobShadow::OnLateFrame() {
    if (!target) return;
    // The target may get its renderer later, so the search is repeated until one is found.
    if (!_shown) SetTarget(*target);
    Vec3 from = target->Position() + Vec3(0, rayStartHeight, 0);
    // By default the ray is 13 long, from 1 above the target to 12 below.
    auto ground = Solid::Ray(from, {0, -1, 0}, rayStartHeight + maxRayDistance, {.layers = groundLayers, .except = target.Get()});
    if (_shown) _shown->shadesBelow = ground.has_value();
}

REGISTER_TYPE(BlobShadow)

}

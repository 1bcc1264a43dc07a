#include "games/davezuro/bean/LandingSpot.h"

#include "engine/physics/Questions.h"
#include "games/davezuro/stalk/Platform.h"

namespace Kelvex::Games::DaveZuro {

void LandingSpot::OnLateFrame() {
    constexpr float width = 0.1f, farthest = 8;
    // So high above the leaf's landing place is the middle of a bean that waits there.
    constexpr float standing = 0.64f;
    const Among leaves{.layers = 1u << unsigned(Layers::Use("Leaves")), .triggers = true};
    Vec3 from = bean->Position();
    auto below = bean->IsActive() ? Solid::Ball(from, width, {0, -1, 0}, farthest, leaves) : std::nullopt;
    Object().Child(0).SetActive(below.has_value());
    if (!below) return;
    auto leaf = below->Object().FindInParents<Platform>();
    // What would hang over its edge is not seen.
    Object().FindBelow<MeshRenderer>()->shownBy = leaf->Object().Below("Blade")->Find<MeshRenderer>();
    Object().SetPosition({from.x, leaf->StopTf()->Position().y - standing, from.z});
}

REGISTER_TYPE(LandingSpot)

}

/*
 * Stretches one object between two points as the band and keeps a second one as a copy of the last
 * pull.
 */
#include "games/basketball/shooting/SplineBasketball.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::Basketball {

void SplineBasketball::EnableAfterPuller(bool shown) {
    // Copied at the moment of the call, so the band must already have its final shape.
    afterCube->SetLocalPosition(cube->LocalPosition());
    afterCube->SetLocalScale(cube->LocalScale());
    afterCube->SetLocalRotation(cube->LocalRotation());
    afterCube->SetActive(shown);
}

void SplineBasketball::UpdatePoints() {
    if (!IsLive()) return;
    Vec3 from = Start().Position(), to = End().Position();
    // The band sits halfway, faces the start and is as long as the distance: points 2 apart give a
    // z scale of 2.
    cube->SetPosition((from + to) / 2.0f);
    cube->LookAt(from);
    auto scale = cube->LocalScale();
    scale.z = glm::distance(Start().LocalPosition(), End().LocalPosition());
    cube->SetLocalScale(scale);
}

void SplineBasketball::ChangeColourMat(Colour colour) {
    auto& material = capsule->OwnMaterial();
    auto now = material.ColourOf("_Color");
    // A step of 0.02 seconds covers a tenth of what is left. The clamp keeps a long frame from
    // overshooting.
    float part = glm::clamp(5 * Time::Step(), 0.0f, 1.0f);
    auto mix = [&](float a, float b) { return a + (b - a) * part; };
    material.Set("_Color", Colour{mix(now.r, colour.r), mix(now.g, colour.g), mix(now.b, colour.b), mix(now.a, colour.a)});
}

REGISTER_TYPE(SplineBasketball)

}

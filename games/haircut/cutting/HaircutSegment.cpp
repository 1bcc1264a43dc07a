/*
 * Turns a piece of hair into a freely moving body, throws it with a spin and fades it to clear
 * within a second. The clock for its removal starts with the component, not with the fall, so a
 * piece that never falls goes as well.
 */
#include "games/haircut/cutting/HaircutSegment.h"

#include "engine/animation/Animate.h"
#include "engine/drawing/Renderer.h"
#include "engine/physics/Body.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Haircut {

void HaircutSegment::Fall(Vec3 velocity, float twist) {
    auto& body = *Object().Find<RigidBody>();
    body.kind = BodyKind::Free;
    body.gravity = 1;
    body.SetVelocity(velocity);
    body.Twist({0, 0, twist});
    auto& renderer = *Object().Find<Renderer>();
    auto colour = [](Renderer& hair) { return hair.OwnMaterial().ColourOf("_Color"); };
    auto paint = [](Renderer& hair, Colour value) { hair.OwnMaterial().Set("_Color", value); };
    // Only the opacity changes, so the hair keeps its tint while it fades.
    auto faded = colour(renderer);
    faded.a = 0;
    Animate::Value(renderer, colour, paint, faded, 1, {.easing = Easing::Linear});
}

void HaircutSegment::OnStarted() { Animate::Call(*this, timeUntilDestroy, {this, [this] { Destroy(Object()); }}); }

void HairSegmentRotation::OnFrame() { Object().Turn({0, 0, rotationSpeed * Time::Step()}); }

REGISTER_TYPE(HaircutSegment)
REGISTER_TYPE(HairSegmentRotation)

}

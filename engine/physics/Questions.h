#pragma once
#include "engine/object/Layers.h"
#include "engine/object/SceneObject.h"

namespace Engine {

class Collider;

/// What a question found.
struct Hit {
    Ref<Collider> collider;
    /// Where, and which way the thing's outside faces there.
    Vec3 point{0}, normal{0};
    /// From the start; for what touches, how deep it reaches in, less than 0.
    float distance = 0;

    SceneObject& Object() const;
};

/// Which colliders a question is about: {.layers = walls, .triggers = true}
struct Among {
    /// None finds nothing.
    LayerMask layers = ~(1u << Layers::Unprobed);
    bool triggers = false;
    /// Passed over, with all that hangs below it.
    const SceneObject* except = nullptr;
};

/// What one can ask at any time; moves of this very moment count. Games say `Solid::` or `Flat::`.
///
///     if (auto hit = Solid::Ray(from, along, 5, {.layers = walls})) Bark(hit->point);
///
///     std::array<Hit, 10> near;
///     for (int i = 0, n = Solid::InBall(Object().Position(), 2, near); i < n; ++i) Wake(near[i].Object());
///
/// Lists go into the caller's buffer, what does not fit is left out. In flat games z is ignored, and balls
/// are circles.
template <bool flat>
class Questions {
public:
    /// The first thing on the way.
    static std::optional<Hit> Ray(Vec3 from, Vec3 along, float length, const Among& among = {});
    /// The first thing that a ball meets on its way.
    static std::optional<Hit> Ball(Vec3 from, float radius, Vec3 along, float length,
                                   const Among& among = {});
    /// Everything on the way, the nearest first; how many.
    static int RayAll(Vec3 from, Vec3 along, float length, std::span<Hit> found, const Among& among = {});
    /// What touches a ball or box, in the order of their making; how many.
    static int InBall(Vec3 centre, float radius, std::span<Hit> found, const Among& among = {});
    static int InBox(Vec3 centre, Vec3 size, Quat turn, std::span<Hit> found, const Among& among = {});
};
using Solid = Questions<false>;
using Flat = Questions<true>;

}

/*
 * These are thin helpers over the engine's questions about solid things: masks from layer names,
 * rays, and pushing a point out of nearby colliders. The ray helpers make the direction length 1
 * first, so a range is a true distance. The pushing goes from FindCollidersInSphere, through the
 * shared Colliders, to a sum of one offset for each thing found.
 */
#include "framework/kit/stage/Stage.h"

#include "engine/maths/Vectors.h"

namespace Kelvex::GamesFramework::Stage {

namespace {
// UseGlobal and Collide come to the same here: both find triggers.
Among AmongAll(LayerMask layers, TriggerInteraction triggers) {
    return {.layers = layers, .triggers = triggers != TriggerInteraction::Ignore};
}
}

LayerMask LayerService::DefaultMask() { return LayerMask(unsigned(Layers::Default)); }
LayerMask LayerService::AddLayerToMask(LayerMask mask, const std::string& layer) {
    // The number is kept within 0 to 31, because a shift by 32 or more is undefined. Layer 8 adds
    // the bit 256.
    return mask | 1u << (unsigned(Layers::Find(layer)) & 31);
}
LayerMask LayerService::GetLayerMask(const std::vector<std::string>& layers) {
    auto mask = DefaultMask();
    for (auto& layer : layers) mask = AddLayerToMask(mask, layer);
    return mask;
}

std::vector<Hit> Raycaster::AllObjects(Vec3 from, Vec3 direction, float range, LayerMask layers,
                                       TriggerInteraction triggers) {
    std::vector<Hit> found(64);
    for (;; found.resize(found.size() * 2)) {
        int count = Solid::RayAll(from, Normalise(direction), range, found, AmongAll(layers, triggers));
        // A full buffer may mean that more was hit, so the question is asked again with twice the
        // room. Exactly 64 hits lead to a second round with 128.
        if (std::size_t(count) < found.size()) return found.resize(std::size_t(count)), found;
    }
}
std::optional<Hit> Raycaster::ClosestHit(Vec3 from, Vec3 direction, float range, LayerMask layers,
                                         TriggerInteraction triggers) {
    return Solid::Ray(from, Normalise(direction), range, AmongAll(layers, triggers));
}
std::optional<Hit> Raycaster::ClosestObject(Vec3 from, Vec3 direction, float range, LayerMask layers,
                                            TriggerInteraction triggers) {
    return ClosestHit(from, direction, range, layers, triggers);
}
bool Raycaster::HasLineOfSight(Vec3 from, Vec3 on, LayerMask layers, TriggerInteraction triggers) {
    // The range ends at the second point, so things behind it do not block the view.
    return !ClosestHit(from, on - from, glm::distance(from, on), layers, triggers);
}

std::array<Ref<Collider>, KelvexPhysics::COLLISIONS_BUFFER_SIZE> KelvexPhysics::Colliders;

int KelvexPhysics::FindCollidersInSphere(Vec3 centre, float radius, LayerMask layers, TriggerInteraction triggers) {
    std::array<Hit, COLLISIONS_BUFFER_SIZE> found;
    int count = Solid::InBall(centre, radius, found, AmongAll(layers, triggers));
    // Places past the count are emptied, so nothing from an earlier question is left. The next
    // call overwrites them all.
    for (int i = 0; i < COLLISIONS_BUFFER_SIZE; ++i) Colliders[i] = i < count ? found[i].collider : nullptr;
    return count;
}
Vec3 KelvexPhysics::GetOffsetFromCollider(Vec3 position, float radius, const Collider& collider) {
    Vec3 nearest = collider.WorldBounds().Nearest(position);
    // A point 0.04 from the box with a radius of 0.1 is moved 0.06 straight away from it.
    return Normalise(position - nearest) * (radius - glm::distance(position, nearest));
}
Vec3 KelvexPhysics::GetOffsetToAvoidCollisions(Vec3 centre, float radius, LayerMask layers, TriggerInteraction triggers) {
    int count = FindCollidersInSphere(centre, radius, layers, triggers);
    return ComputeOffsetFromColliders(centre, radius, Colliders, count);
}
Vec3 KelvexPhysics::ComputeOffsetFromColliders(Vec3 centre, float radius, std::span<const Ref<Collider>> colliders, int count) {
    Vec3 offset{0};
    // A count greater than the span gives no offset at all, rather than a part of one.
    if (count < 1 || colliders.size() < std::size_t(count)) return offset;
    // Offsets add up, so two boxes on the same side push twice as far as one. The first `count`
    // entries must not be null.
    for (auto& collider : colliders.first(std::size_t(count))) offset += GetOffsetFromCollider(centre, radius, *collider);
    return offset;
}

}

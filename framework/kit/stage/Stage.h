#pragma once
#include "engine/physics/Collider.h"

/// Questions to the solid things of a scene, as games ask them.
namespace Kelvex::GamesFramework::Stage {
using namespace Engine;

/// Whether a question also finds triggers. The scene's own setting is that it does.
enum class TriggerInteraction { UseGlobal, Ignore, Collide };

/// Layers by name.
namespace LayerService {

/// The number of the layer "Default", which names no layer as a mask.
LayerMask DefaultMask();
LayerMask AddLayerToMask(LayerMask mask, const std::string& layer);
LayerMask GetLayerMask(const std::vector<std::string>& layers);

}

namespace Raycaster {

std::vector<Hit> AllObjects(Vec3 from, Vec3 direction, float range, LayerMask layers, TriggerInteraction triggers);
std::optional<Hit> ClosestHit(Vec3 from, Vec3 direction, float range, LayerMask layers, TriggerInteraction triggers);
std::optional<Hit> ClosestObject(Vec3 from, Vec3 direction, float range, LayerMask layers, TriggerInteraction triggers);
/// Nothing stands between the two points.
bool HasLineOfSight(Vec3 from, Vec3 on, LayerMask layers, TriggerInteraction triggers);

}

/// Keeps points a little away from things. Ten things near a point count, not more.
namespace KelvexPhysics {

constexpr int COLLISIONS_BUFFER_SIZE = 10;
/// What was found last.
extern std::array<Ref<Collider>, COLLISIONS_BUFFER_SIZE> Colliders;

int FindCollidersInSphere(Vec3 centre, float radius, LayerMask layers, TriggerInteraction triggers);
/// The way from the thing's box until the point is just `radius` away from it.
Vec3 GetOffsetFromCollider(Vec3 position, float radius, const Collider& collider);
Vec3 GetOffsetToAvoidCollisions(Vec3 centre, float radius, LayerMask layers, TriggerInteraction triggers);
Vec3 ComputeOffsetFromColliders(Vec3 centre, float radius, std::span<const Ref<Collider>> colliders, int count);

}

}

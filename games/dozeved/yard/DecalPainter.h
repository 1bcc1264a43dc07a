#pragma once
#include "engine/physics/Questions.h"
#include "framework/game/Kit.h"
#include "games/dozeved/yard/AlleyDecals.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Throws splats of paint on floor and walls, round where a pod has popped. When there are too many, the oldest ones go.
class DecalPainter : public Component {
public:
    void OnCreated() override;
    /// Tries to place so many, on a surface that faces along `normal`; gives those that found room.
    std::vector<Ref<SceneObject>> Paint(Vec3 location, Vec3 normal, int numObjects, int playerIndex);

private:
    static constexpr const char *FLOOR = "Floor_paint_collider", *LEFTWALL = "Left_paint_collider", *RIGHTWALL = "Right_paint_collider",
                                *BACKWALL = "Wall_paint_collider";
    static constexpr float FLOOR_COLLISION_CHECK_RADIUS = 0.5f, LEFT_WALL_COLLISION_CHECK_RADIUS = 0.5f, RIGHT_WALL_COLLISION_CHECK_RADIUS = 0.5f,
                           BACK_WALL_COLLISION_CHECK_RADIUS = 0.3f;

    Ref<SceneObject> PlaceOne(Vec3 location, Vec3 normal, const AlleyDecals& decals);
    bool MustStayClean(const Hit& hit) const;
    Ref<SceneObject> PaintAt(const Hit& hit, const AlleyDecals& decals);

    /// A set of paint each.
    std::vector<Ref<SceneObject>> AlleyDecalsGameObjects;
    Ref<SceneObject> DecalsParent;
    /// How much larger splats get, by chance.
    float MinScale = 1, MaxScale = 2;
    /// How far they fly.
    float SplashRange = 3.5f;
    int PoolSize = 1000;
    /// For each splat.
    int MaxAttempts = 5;
    /// What paint lands on.
    LayerMask PaintableLayers;
    /// Near what has one of these nothing is painted.
    std::vector<std::string> CollidableTags;

    std::vector<Ref<AlleyDecals>> _alleyDecals;
    /// A ring.
    std::vector<Ref<SceneObject>> _paintDecals;
    int _currentPoolIndex = 0;
    /// Fresh paint lies over old.
    int _drawOrder = -1'000'000;
    DESCRIBE(DecalPainter, (Component), AlleyDecalsGameObjects, DecalsParent, MinScale, MaxScale, SplashRange, PoolSize, MaxAttempts,
             PaintableLayers, CollidableTags)
};

}

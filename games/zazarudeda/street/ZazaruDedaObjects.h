#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/describe/IChecked.h"
#include "engine/drawing/ParticleSystem.h"
#include "games/zazarudeda/street/SegmentModelGenerator.h"

namespace Kelvex::Games::ZazaruDeda {

/// Something that lies in the street.
class ObjectView : public KelvexGameObject {
public:
    Vec3 PositionOffset{0};
    /// For what one would hardly see there.
    bool DoNotSpawnInCentreLane = false;
    DESCRIBE(ObjectView, (KelvexGameObject), PositionOffset, DoNotSpawnInCentreLane)
};

/// Makes whoever catches it faster.
class BoostView : public ObjectView {
    DESCRIBE(BoostView, (ObjectView))
};

/// Makes whoever bumps into it stumble.
class ObstacleView : public ObjectView {
    DESCRIBE(ObstacleView, (ObjectView))
};

/// The templates of all that stands in the town.
class ZazaruDedaObjects : public Component, public IChecked {
public:
    const std::vector<Ref<ObjectView>>& Boosts() const { return _boosts; }
    const std::vector<Ref<ObjectView>>& Obstacles() const { return _obstacles; }
    const Ref<ParticleSystem>& StarSparkle() const { return _starSparkle; }
    /// None for what is not known.
    Ref<SceneObject> GetCellObjectTemplate(CellObject object) const;
    std::string FindFault() const override;

private:
    std::vector<Ref<ObjectView>> _boosts, _obstacles;
    Ref<SceneObject> _road, _wall1, _wall2, _wall3, _wall4, _wall5, _wallBridge, _wallEmpty, _deadEnd, _deadEnd1, _deadEnd2;
    Ref<ParticleSystem> _starSparkle;
    DESCRIBE(ZazaruDedaObjects, (Component), _boosts, _obstacles, _road, _wall1, _wall2, _wall3, _wall4, _wall5, _wallBridge, _wallEmpty,
             _deadEnd, _deadEnd1, _deadEnd2, _starSparkle)
};

}

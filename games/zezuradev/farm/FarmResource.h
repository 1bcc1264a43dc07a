#pragma once
#include "engine/physics/Body.h"
#include "framework/kit/objects/Objects.h"
#include "games/zezuradev/farm/FarmField.h"

namespace Kelvex::Games::Zezuradev {

/// One thing on a field that ripens, is harvested, and ripens again: a crop, the wool of a sheep.
///
///     FarmResource: {_minChargeTime: 6, _maxChargeTime: 12, _harvestValue: 1, _readyIndicator: Ripe, _harvestEffectPoint: Ripe}
class FarmResource : public Component {
public:
    bool Harvestable() const { return _ready; }
    const Ref<SceneObject>& HarvestEffectPoint() const { return _harvestEffectPoint; }
    /// What it is worth. From now on it ripens anew.
    int Harvest();

    void OnCreated() override { _parentField = Object().FindInParents<FarmField>(); }
    void OnStarted() override { Harvest(); }
    void OnFrame() override;

private:
    void Ripen();
    void ThrowIndicator();

    float _minChargeTime = 0, _maxChargeTime = 0;
    int _harvestValue = 1;
    Ref<SceneObject> _harvestEffectPoint;
    /// Shown while it is ready.
    Ref<Common::ObjectScaler> _readyIndicator;
    /// What it grows on, if that moves about: harvesting gives it a push.
    Ref<RigidBody> _mobileResource;
    Vec3 _harvestForce{0};
    /// What is thrown out of the target when it is ready, along the target's axes; an egg, say.
    Ref<SceneObject> _indicatorTarget;
    Ref<RigidBody> _mobileIndicator;
    Vec3 _appearForce{0};
    bool _mobileIndicatorRandomRotationDisabled = false;
    /// Turns while it is ready.
    Ref<Common::ObjectRotator> _rotatingIndicator;

    Ref<FarmField> _parentField;
    /// In seconds.
    float _readyTime = 0;
    bool _ready = false;
    DESCRIBE(FarmResource, (Component), _minChargeTime, _maxChargeTime, _harvestValue, _harvestEffectPoint, _readyIndicator,
             _mobileResource, _harvestForce, _indicatorTarget, _mobileIndicator, _appearForce, _mobileIndicatorRandomRotationDisabled,
             _rotatingIndicator)
};

}

#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

/// A column that fills up, and begins anew once it is full.
class FarmSilo : public Component {
public:
    /// From 0 to 1. Less than before means that it has been full: that is shown first.
    void SetProgress(float progress);
    void OnFrame() override;

private:
    /// What is in it, and where that stands.
    Ref<SceneObject> _indicator;
    Vec3 _emptyPosition{0}, _fullPosition{0};
    /// About half of what the way takes, in seconds; also how long it stays full.
    float _smoothTime = 0.4f;
    Ref<ParticleSystem> _progressEffect, _resetEffect;

    float _currentProgress = 0;
    /// What is left of the time that it stays full, and what it goes back to.
    float _resetTime = 0, _resettingProgress = 0;
    Vec3 _currentVelocity{0};
    DESCRIBE(FarmSilo, (Component), _indicator, _emptyPosition, _fullPosition, _smoothTime, _progressEffect, _resetEffect)
};

}

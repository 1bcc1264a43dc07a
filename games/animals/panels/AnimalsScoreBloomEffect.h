#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Games::Animals {
using namespace Engine;

/// Lets the points of a half grow and fade as it lands, and shows them plainly when they are counted.
class AnimalsScoreBloomEffect : public Component {
public:
    void PlayEffect();
    void DisplayAsNormal();

    void OnFrame() override;

private:
    void Show(float opacity, Vec3 scale);

    Colour _normalColour;
    Vec3 _normalScale{1}, _endScale{2};
    float _effectTime = 1;
    Ref<Text> _target;

    float _timeLeft = 0;
    DESCRIBE(AnimalsScoreBloomEffect, (Component), _normalColour, _normalScale, _endScale, _effectTime, _target)
};

}

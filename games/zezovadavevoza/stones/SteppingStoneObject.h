#pragma once
#include "engine/describe/Type.h"
#include "engine/maths/Curve.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

/// Something to hop on that comes up out of the water and turns a little as it does.
class SteppingStoneObject : public Component {
public:
    /// To where it is now, turned by so many degrees.
    void Rise(float rotation);
    Vec3 Position() const { return Object().Position(); }
    /// Where it lies once it has risen.
    Vec3 EndPosition() const { return _endPosition; }
    void OnFrame() override;

private:
    /// In metres and seconds.
    float _riseHeight = 0.6f, _riseDuration = 0.35f, _shakeDuration = 0.5f;
    Curve _shakeCurve{{{0, 0}, {1, 1}}};
    /// In degrees.
    float _shakeMagnitude = 1;

    bool _rising = false, _shaking = false;
    float _riseProgress = 0, _shakeProgress = 0, _baseRotation = 0;
    Vec3 _startPosition{0}, _endPosition{0};
    DESCRIBE(SteppingStoneObject, (Component), _riseHeight, _riseDuration, _shakeDuration, _shakeCurve, _shakeMagnitude)
};

}

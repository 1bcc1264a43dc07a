#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Common::Utilities {
using namespace Engine;

/// Shakes an object for a while: hits, combos, explosions. It comes to rest exactly where it was.
class ObjectShaker : public Component {
public:
    float Duration() const { return _duration; }
    void StartShaking();
    void InvokeWithParameters(float duration, float amplitude);
    /// A running shake takes it at once.
    void SetAmplitude(float amplitude);

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void Shake();

    float _duration = 0, _amplitude = 0;
    /// Its own object, unless the scene names one.
    Ref<SceneObject> _shakingTransform;
    bool _alwaysBeShaking = false, _degradeAmplitude = false;
    float _shakesPerSecond = 30;
    bool _smoothShaking = false;

    Vec3 _originalPosition{0};
    float _liveAmplitude = 0, _progress = 0;
    bool _returnedToOriginalPositionAfterShaking = false;
    float _previousShakeTime = 0;
    Vec3 _previousShakePosition{0}, _nextShakePosition{0};
    DESCRIBE(ObjectShaker, (Component), _duration, _amplitude, _shakingTransform, _alwaysBeShaking,
             _degradeAmplitude, _shakesPerSecond, _smoothShaking, StartShaking, InvokeWithParameters, SetAmplitude)
};

}

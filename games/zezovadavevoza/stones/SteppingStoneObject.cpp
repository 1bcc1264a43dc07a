/*
 * Lifts a stone to its place and turns it a little, as two movements that start together in Rise
 * and end by themselves in OnFrame.
 */
#include "games/zezovadavevoza/stones/SteppingStoneObject.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::ZezovadaVevoza {

void SteppingStoneObject::Rise(float rotation) {
    // Must be read before the stone is lowered, or it would rise to the wrong height.
    _endPosition = Object().Position();
    _startPosition = _endPosition - Vec3(0, _riseHeight, 0);
    _baseRotation = rotation;
    _rising = _shaking = true;
    _riseProgress = _shakeProgress = 0;
    Object().SetPosition(_startPosition);
    Object().SetLocalEuler({0, _baseRotation, 0});
}

void SteppingStoneObject::OnFrame() {
    if (_rising) {
        _riseProgress += Time::Step() / _riseDuration;
        Object().SetPosition(glm::mix(_startPosition, _endPosition, SmoothStep(0, 1, _riseProgress)));
        _rising = _riseProgress <= 1;
    }
    if (_shaking) {
        _shakeProgress += Time::Step() / _shakeDuration;
        // The curve goes from 0 to 1 by default, so a stone laid at 90 degrees turns on towards
        // 91.
        Object().SetLocalEuler({0, _baseRotation + _shakeMagnitude * _shakeCurve.At(_shakeProgress), 0});
        _shaking = _shakeProgress <= 1;
    }
}

REGISTER_TYPE(SteppingStoneObject)

}

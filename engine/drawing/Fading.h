#pragma once
#include "engine/maths/Maths.h"

namespace Engine {

/// A value that is shown: it follows its setting in so many seconds, softly. T is made of numbers and compares.
template <class T>
class Fading {
public:
    /// Once a frame.
    void Follow(const T& setting, float seconds, float step) {
        if (_known && setting != _goal) _from = Now(), _part = 0;
        _goal = setting;
        _part = seconds > 0 && _known ? std::min(_part + step / seconds, 1.0f) : 1;
        _known = true;
    }
    T Now() const {
        float t = _part * _part * (3 - 2 * _part);
        return _part >= 1 ? _goal : _from * (1 - t) + _goal * t;
    }
    /// Whether it shows another value than its setting.
    bool IsUnderWay() const { return _part < 1; }

private:
    T _from{}, _goal{};
    float _part = 1;
    bool _known = false;
};

}

#pragma once
#include "engine/ui/Rectangle.h"
#include "games/virav/pitch/ConfigurationSpawner.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Points at the ball when a child does not kick for a while.
class ViravHintDisplayer : public Component {
public:
    /// There was a kick.
    void MarkHintAsUnnecessary();

    void OnStarted() override { _hintTimerStart = Time::RealSeconds(); }
    void OnFrame() override;

private:
    Ref<SceneObject> _hint;
    /// In seconds.
    float _delay = 5;
    Ref<Camera> _mainCamera;
    Ref<ConfigurationSpawner> _balls;

    double _hintTimerStart = 0;
    DESCRIBE(ViravHintDisplayer, (Component), _hint, _delay, _mainCamera, _balls, MarkHintAsUnnecessary)
};

/// On the hint's hand: moves it up and down, from where it was put.
class ViravHintWave : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    /// How much of the curve passes in a second, and how high it is then.
    float _yRateOfChange = 1;
    Curve _yPositionOverTime;
    Vec2 _startPosition{0};
    DESCRIBE(ViravHintWave, (Component), _yRateOfChange, _yPositionOverTime)
};

}

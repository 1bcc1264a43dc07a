#pragma once
#include "engine/camera/Camera.h"
#include "framework/game/IGameLifecycle.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// Moves its object aside while a question is up. On a camera it keeps in sight what the low panel would hide:
///
///     - {name: Camera, at: [0, 0, -20], Camera: {}, MovesForQuestions: {by: [0, -3, 0]}}
///
/// The object itself stands at the same place on a lying and on an upright screen; `by` may differ.
class MovesForQuestions : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    Vec3 by{0};
    /// A camera without perspective then shows so many times as much from side to side.
    float wider = 1;
    /// About how long it takes, in seconds.
    float duration = 0.25f;

    Ref<IGameLifecycle> _game;
    Ref<Camera> _camera;
    Vec3 _home{0};
    float _homeWidth = 0;
    /// How much of the way it has gone, from 0 to 1.
    float _part = 0, _speed = 0;
    DESCRIBE(MovesForQuestions, (Component), by, wider, duration)
};

}

#pragma once
#include "engine/camera/Camera.h"

namespace Kelvex::Games::ZovuvUdedoro {
using namespace Engine;

/// Looks into the friends' faces during a question, and over the bed while there is something to plant.
class ZovuvUdedoroCameraController : public Component {
public:
    /// In seconds.
    static constexpr float TRANSITION_DURATION = 1;
    enum class State { QuestionTime, MovingToPlayTime, PlayTime, MovingToQuestionTime };

    /// The middle of the bed. It begins above it and glides down to the friends.
    void SetBasePosition(Vec3 centre);
    void MoveToQuestionTimePosition();
    void MoveToPlayTimePosition();
    State CurrentState() const { return _state; }
    void OnFrame() override;

private:
    void Move(State moving, State there);

    Ref<Camera> _camera;
    /// From the middle of the bed, and degrees. A screen that stands upright may have others.
    Vec3 _questionTimeOffset{0.7f, 1.924f, 0}, _questionTimeRotation{10, 90, 0};
    Vec3 _playTimeOffset{-3.95f, 6.424f, 0}, _playTimeRotation{62.3f, 90, 0};

    Vec3 _basePosition{0};
    State _state = State::QuestionTime;
    /// Seconds since the move began.
    float _stateProgress = 0;
    DESCRIBE(ZovuvUdedoroCameraController, (Component), _camera, _questionTimeOffset, _questionTimeRotation, _playTimeOffset, _playTimeRotation)
};

}

/*
 * Glides a camera between a pose for questions and a pose for play, both relative to a base
 * position. Requests only set the state and the clock; OnFrame blends the two poses from these and
 * settles the state once the time is up.
 */
#include "games/zovuvudedoro/view/ZovuvUdedoroCameraController.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::ZovuvUdedoro {

// Progress 0 on the way to question time means the play pose, so the glide starts there.
void ZovuvUdedoroCameraController::SetBasePosition(Vec3 centre) {
    _basePosition = centre;
    _state = State::MovingToQuestionTime;
    _stateProgress = 0;
}

void ZovuvUdedoroCameraController::MoveToQuestionTimePosition() { Move(State::MovingToQuestionTime, State::QuestionTime); }
void ZovuvUdedoroCameraController::MoveToPlayTimePosition() { Move(State::MovingToPlayTime, State::PlayTime); }

// Turning back 0.3 s into the 1 s move sets the progress to 0.7. The blend is symmetric and
// flipped for play, so the camera does not jump. From rest the progress exceeds 1 and the new move
// starts at 0.
void ZovuvUdedoroCameraController::Move(State moving, State there) {
    if (_state == moving || _state == there) return;
    // Half-way it turns round where it is.
    _stateProgress = std::max(TRANSITION_DURATION - _stateProgress, 0.0f);
    _state = moving;
}

void ZovuvUdedoroCameraController::OnFrame() {
    _stateProgress += Time::Step();
    float part = SmoothStep(0, 1, _stateProgress / TRANSITION_DURATION);
    if (_state == State::MovingToPlayTime || _state == State::PlayTime) part = 1 - part;
    // Also when it rests: the device may be turned.
    _camera->Object().SetPosition(_basePosition + glm::mix(_playTimeOffset, _questionTimeOffset, part));
    _camera->Object().SetRotation(glm::slerp(FromEuler(_playTimeRotation), FromEuler(_questionTimeRotation), part));
    if (_stateProgress <= TRANSITION_DURATION) return;
    if (_state == State::MovingToQuestionTime) _state = State::QuestionTime;
    if (_state == State::MovingToPlayTime) _state = State::PlayTime;
}

REGISTER_TYPE(ZovuvUdedoroCameraController)

}

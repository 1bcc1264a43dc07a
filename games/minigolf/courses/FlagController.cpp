/*
 * Writes the hole's number on the flag and lifts the flag while the ball is near. The height at
 * which it stands in OnStarted counts as the lowered one; without a ball it switches itself off.
 */
#include "games/minigolf/courses/FlagController.h"

#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "games/minigolf/ball/MiniGolfBallController.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(FlagController)

void FlagController::Initialise(int courseNumber) {
    for (auto& text : flagTexts)
        if (text) text->SetText(std::to_string(courseNumber));
}

void FlagController::OnStarted() {
    auto ball = MiniGolfBallController::Instance();
    if (!ball) {
        Log::Error("FlagController could not find the MiniGolfBallController in the scene!");
        SetOn(false);
        return;
    }
    _playerBall = ball->Object();
    _targetPosition = Object().Position();
    _loweredHeight = _targetPosition.y;
    _raisedHeight = _loweredHeight + raiseAmount;
}

void FlagController::OnFrame() {
    if (!_playerBall) return;
    Vec3 at = Object().Position(), way = _playerBall->Position() - at;
    _targetPosition = {at.x, glm::length(Vec2(way.x, way.z)) < detectionRadius ? _raisedHeight : _loweredHeight, at.z};
    // Covers a share of the remaining way: 0.02 s at speed 5 gives a tenth. The clamp keeps long
    // frames from overshooting.
    Object().SetPosition(glm::mix(at, _targetPosition, glm::clamp(Time::Step() * moveSpeed, 0.0f, 1.0f)));
}

}

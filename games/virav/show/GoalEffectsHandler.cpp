/*
 * Shakes, sounds and shouts at once, then waits as long as the shaking lasts before the callback
 * lets the turn go on.
 */
#include "games/virav/show/GoalEffectsHandler.h"

namespace Kelvex::Games::Virav {

void GoalEffectsHandler::ShotScored(const Ball& ball, Callback<> onComplete) {
    _cameraShaker->StartShaking();
    _soundsEffectsHandler->PlayScore();
    // A copy, so that adding the general messages leaves the ball's own shouts as they were.
    auto messages = ball.Shouts();
    for (auto& message : _goalTextMessagesLocalized) messages.push_back(message.Text());
    _textEffect->Burst(RandomItem(messages));
    _onComplete = std::move(onComplete);
    _effectProgress = _cameraShaker->Duration();
}

void GoalEffectsHandler::OnFrame() {
    if (_effectProgress > 0) _effectProgress -= Time::Step();
    else std::exchange(_onComplete, {})();
}

REGISTER_TYPE(GoalEffectsHandler)

}

/*
 * Sends the camera to its last place, shows the message and calls back once the time of that move
 * has passed.
 */
#include "games/virav/show/GameEndHandler.h"

namespace Kelvex::Games::Virav {

void GameEndHandler::StartGameEndSequence(Callback<> onComplete) {
    // OnFrame adds to it before the sequence too, so it must start over here.
    _progress = 0;
    _endSequenceCompleteCallback = std::move(onComplete);
    _cameraObjectMover->MoveTo(_cameraGameEndTarget->Position(), _gameEndAnimationTime);
    _gameEndMessage->SetActive(true);
}

void GameEndHandler::OnFrame() {
    _progress += Time::Step();
    if (_progress > _gameEndAnimationTime) std::exchange(_endSequenceCompleteCallback, {})();
}

REGISTER_TYPE(GameEndHandler)

}

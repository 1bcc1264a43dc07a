/*
 * Holds what the ending needs between frames: a clock and the callback that waits for it.
 */
#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// The camera rises over the pitch at the end.
class GameEndHandler : public Component {
public:
    // A second call starts the time over and replaces a callback that is still waiting.
    void StartGameEndSequence(Callback<> onComplete);
    void OnFrame() override;

private:
    Ref<ObjectMover> _cameraObjectMover;
    Ref<SceneObject> _cameraGameEndTarget, _gameEndMessage;
    /// In seconds.
    float _gameEndAnimationTime = 3;

    // In seconds as well, summed up frame by frame.
    float _progress = 0;
    Callback<> _endSequenceCompleteCallback;
    DESCRIBE(GameEndHandler, (Component), _cameraObjectMover, _cameraGameEndTarget, _gameEndMessage, _gameEndAnimationTime)
};

}

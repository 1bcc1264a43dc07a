/*
 * Ties the cheering together: one call starts it, and the frames after it count down to the
 * callback.
 */
#pragma once
#include "games/virav/pitch/Ball.h"
#include "games/virav/show/SoundsEffectsHandler.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Cheers for a goal; then the turn goes on.
class GoalEffectsHandler : public Component {
public:
    void ShotScored(const Ball& ball, Callback<> onComplete);
    void OnFrame() override;

private:
    Ref<ObjectShaker> _cameraShaker;
    Ref<SoundsEffectsHandler> _soundsEffectsHandler;
    Ref<ComboNotice> _textEffect;
    // Join the ball's own shouts in the draw; they do not replace them.
    std::vector<LocalisedText> _goalTextMessagesLocalized;

    // Seconds still to go; at 0 or below the callback is due.
    float _effectProgress = 0;
    Callback<> _onComplete;
    DESCRIBE(GoalEffectsHandler, (Component), _cameraShaker, _soundsEffectsHandler, _textEffect, _goalTextMessagesLocalized)
};

}

#pragma once
#include "framework/game/Kit.h"
#include "games/dozeved/pods/BallManager.h"
#include "games/dozeved/targets/TargetManager.h"
#include "games/dozeved/yard/EndTransition.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Right answers give pods of paint, which are flung down a white yard. The last of them ends the game, or its time.
class DozevedGame : public Common::Game {
public:
    void OnCreated() override;
    void OnFrame() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void StartQuestionTime();
    void EndGame();

private:
    Ref<EndTransition> _endTransition;
    Ref<TargetManager> _dozevedTargets;
    Ref<BallManager> _ballManager;
    /// In seconds.
    float _timeout = 300, _endScreenDelay = 3;

    Timer _timer;
    bool _ended = false;
    DESCRIBE(DozevedGame, (Game), _endTransition, _dozevedTargets, _ballManager, _timeout, _endScreenDelay)
};

}

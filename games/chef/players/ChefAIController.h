#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Chef {
using namespace Engine;

class ChefGame;

/// The computer's cook: now and then a burger is ready, and some are any good.
class ChefAIController : public Component {
public:
    void ActivateAI();
    void Stop() { StopRoutines(*this); }

private:
    Routine Cook();

    /// Seconds for a burger.
    float minResponseTime = 5, maxResponseTime = 10;
    float successChance = 0.5f;
    Ref<ChefGame> _game;
    DESCRIBE(ChefAIController, (Component), minResponseTime, maxResponseTime, successChance, _game, ActivateAI)
};

}

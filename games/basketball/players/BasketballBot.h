#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BasketballGame;

/// The computer: it answers for a while, throws for a while, and hits or misses.
class BasketballBot : public Component {
public:
    void SetPlaying(bool playing) { botPlaying = playing; }

    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<BasketballGame> basketballGame;
    /// In seconds.
    float minBotTime = 5, maxBotTime = 10, minBotShootTime = 5, maxBotShootTime = 10;
    float correctAnswerPercentage = 60;

    /// What it does now takes so long, and has taken.
    float botTimer = 0, timer = 0;
    bool botPlaying = false, isShooting = false;
    DESCRIBE(BasketballBot, (Component), basketballGame, minBotTime, maxBotTime, minBotShootTime, maxBotShootTime, correctAnswerPercentage)
};

}

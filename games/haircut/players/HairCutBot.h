#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

class HaircutGame;

/// The computer: now and then it has one more happy customer.
class HairCutBot : public Component {
public:
    void SetPlaying(bool playing) { botPlaying = playing; }

    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<HaircutGame> haircutGame;
    /// For one haircut, in seconds.
    float minBotTime = 5, maxBotTime = 10;

    /// What this one takes, and has taken.
    float botTimer = 0, timer = 0;
    bool botPlaying = false;
    DESCRIBE(HairCutBot, (Component), haircutGame, minBotTime, maxBotTime)
};

}

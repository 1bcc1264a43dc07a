#pragma once
#include "games/dozeved/pods/BallManager.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Shows how many pods are left, and the points.
class Scoreboard : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void UpdateScore(int score);
    void UpdateCount(int count);

private:
    Ref<BallManager> _ballManager;
    Ref<Text> _counterText, _scoreText;
    DESCRIBE(Scoreboard, (Component), _ballManager, _counterText, _scoreText)
};

}

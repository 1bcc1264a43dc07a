#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// The flag in the hole: it rises when the ball comes near.
class FlagController : public Component {
public:
    void Initialise(int courseNumber);
    void OnStarted() override;
    void OnFrame() override;

private:
    std::vector<Ref<Text>> flagTexts;
    float raiseAmount = 1, detectionRadius = 1.5f, moveSpeed = 5;
    Ref<SceneObject> _playerBall;
    Vec3 _targetPosition{0};
    float _loweredHeight = 0, _raisedHeight = 0;
    DESCRIBE(FlagController, (Component), flagTexts, raiseAmount, detectionRadius, moveSpeed)
};

}

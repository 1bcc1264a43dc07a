#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Animals {
using namespace Engine;

class AnimalsGame;
class AnimalsGameLifecycleController;
class AnimalsPlayerPanelController;

/// The computer: now and then it drops any animal on a half, mostly of its own. It answers no questions.
class AnimalsAIController : public Component {
public:
    void OnCreated() override { _timeToAction = _actionRate; }
    void OnFrame() override;

private:
    Ref<AnimalsGame> _game;
    Ref<AnimalsPlayerPanelController> _playerPanelController;
    Ref<AnimalsGameLifecycleController> _gameLifecycleController;
    /// Seconds from one drop to the next, and by how much they differ in all.
    float _actionRate = 5, _actionRateVariance = 3;
    /// In front of the halves that it may change.
    std::vector<Ref<SceneObject>> _dragPoints;

    float _timeToAction = 0;
    DESCRIBE(AnimalsAIController, (Component), _game, _playerPanelController, _gameLifecycleController, _actionRate, _actionRateVariance,
             _dragPoints)
};

}

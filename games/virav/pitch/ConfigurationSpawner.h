#pragma once
#include "games/virav/pitch/Ball.h"
#include "games/virav/pitch/KickConfiguration.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

class Launcher;

/// Sets up one spot after the other: camera, ball and dummies.
class ConfigurationSpawner : public Component {
public:
    void SpawnConfiguration(KickConfiguration& configuration);
    /// The dummies stay as they lie.
    void RetryConfiguration();
    void CleanUpCurrentBall();
    void CleanUpCurrentObstacles();
    void CleanUpCurrentSpawn();
    Ref<Ball> CurrentBall() const { return _currentBall; }

    void OnFrame() override;

private:
    void PlaceBall();
    const Ref<Ball>& RandomBall() const;

    Ref<ViravGame> _game;
    Ref<ObjectMover> _cameraMover;
    float _cameraMoveDuration = 1;
    /// As the camera's place sees it.
    Vec3 _ballSpawnOffset{0};
    /// Which balls there are, and how often each kind comes.
    std::vector<Ref<Ball>> _ballCommon;
    float _weightCommon = 1;
    std::vector<Ref<Ball>> _ballUncommon;
    float _weightUncommon = 0;
    std::vector<Ref<Ball>> _ballRare;
    float _weightRare = 0;
    /// The goal.
    Ref<SceneObject> _cameraLookTarget;
    Ref<Launcher> _ballLauncher;

    Ref<Ball> _currentBall;
    Ref<SceneObject> _currentObstacles;
    Ref<KickConfiguration> _currentConfiguration;
    DESCRIBE(ConfigurationSpawner, (Component), _game, _cameraMover, _cameraMoveDuration, _ballSpawnOffset, _ballCommon, _weightCommon,
             _ballUncommon, _weightUncommon, _ballRare, _weightRare, _cameraLookTarget, _ballLauncher)
};

}

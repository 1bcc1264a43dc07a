/*
 * Lays out one kick at a time: it clears the last one, sends the camera to the new spot, puts a
 * random ball before it and copies in the dummies. A retry swaps the ball alone. Both ways end in
 * PlaceBall, which reads the stored configuration, so a retry needs a full spawn before it.
 */
#include "games/virav/pitch/ConfigurationSpawner.h"

#include "games/virav/ViravGame.h"
#include "games/virav/kick/Launcher.h"

namespace Kelvex::Games::Virav {

void ConfigurationSpawner::SpawnConfiguration(KickConfiguration& configuration) {
    CleanUpCurrentSpawn();
    _currentConfiguration = configuration;
    _cameraMover->MoveTo(configuration.CameraViewPoint().Position(), _cameraMoveDuration);
    PlaceBall();
    auto& obstacles = configuration.Obstacles();
    // A copy takes the knocks, so the spot's own dummies still stand when it is picked again.
    _currentObstacles = Copy(obstacles, obstacles.Position(), obstacles.Rotation());
    _currentObstacles->SetActive(true);
}

void ConfigurationSpawner::RetryConfiguration() {
    CleanUpCurrentBall();
    PlaceBall();
}

void ConfigurationSpawner::CleanUpCurrentBall() {
    if (_currentBall) Destroy(_currentBall->Object());
    _currentBall = nullptr;
}

void ConfigurationSpawner::CleanUpCurrentObstacles() {
    Destroy(_currentObstacles);
    _currentObstacles = nullptr;
}

void ConfigurationSpawner::CleanUpCurrentSpawn() {
    CleanUpCurrentBall();
    CleanUpCurrentObstacles();
}

const Ref<Ball>& ConfigurationSpawner::RandomBall() const {
    // With weights 6, 3 and 1, r below 6 gives a common ball, from 6 to below 9 an uncommon one,
    // and the rest a rare one.
    float r = Random::Float(0, _weightCommon + _weightUncommon + _weightRare);
    auto& balls = r < _weightCommon ? _ballCommon : r < _weightCommon + _weightUncommon ? _ballUncommon : _ballRare;
    return balls.at(std::size_t(Random::Int(0, int(balls.size()))));
}

void ConfigurationSpawner::PlaceBall() {
    auto& view = _currentConfiguration->CameraViewPoint();
    Vec3 goal = _cameraLookTarget->Position();
    // Turned first, as the ball's place and rotation are both taken from the view.
    view.LookAt(goal);
    _currentBall = Copy(RandomBall(), view.PointToWorld(_ballSpawnOffset), view.Rotation());
    auto& ball = _currentBall->Object();
    ball.LookAt(goal);
    ball.SetActive(true);
    // Ties the launcher to this very ball, so it must be loaded anew after each copy.
    _ballLauncher->LoadLauncher(*ball.Find<RigidBody>(), {}, {_currentBall.Get(), &Ball::TakeShot});
    _game->SetUpForConfiguration(ball, goal);
}

void ConfigurationSpawner::OnFrame() {
    if (_currentBall) _ballLauncher->Object().SetPosition(_currentBall->Object().Position());
}

REGISTER_TYPE(ConfigurationSpawner)

}

#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// A spot to kick from, with what stands in the way.
class KickConfiguration : public Component {
public:
    /// Where the camera goes; the ball lies before it.
    SceneObject& CameraViewPoint() const { return *_cameraViewPoint; }
    const SceneObject& Obstacles() const { return *_obstacles; }

private:
    Ref<SceneObject> _cameraViewPoint, _obstacles;
    DESCRIBE(KickConfiguration, (Component), _cameraViewPoint, _obstacles)
};

/// Spots that are equally hard.
class DifficultyLevel : public Component {
public:
    std::string Name() const { return _name.Text(); }
    const std::vector<Ref<KickConfiguration>>& KickConfigurations() const { return _kickConfigurations; }
    /// Whoever gets here earns the badge, in every language.
    bool IsLegendary() const { return _isLegendary; }

private:
    LocalisedText _name;
    std::vector<Ref<KickConfiguration>> _kickConfigurations;
    bool _isLegendary = false;
    DESCRIBE(DifficultyLevel, (Component), _name, _kickConfigurations, _isLegendary)
};

}

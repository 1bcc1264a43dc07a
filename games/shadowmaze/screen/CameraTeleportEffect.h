#pragma once
#include "engine/camera/Camera.h"
#include "engine/ui/Graphic.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

/// Away in a flash: the view grows wide and everything turns white.
class CameraTeleportEffect : public Component {
public:
    void ActivateTeleportation();
    void ResetFOV();
    void OnFrame() override;

private:
    void Widen(float degrees);

    float _duration = 1;
    /// In degrees; an upright screen sees as much more.
    float _stretchedFov = 110;
    Ref<Camera> _camera;
    Ref<Graphic> _fadeFilter;
    bool _resetFOVAfterCompletion = true;

    bool _teleporting = false;
    float _startFov = 0, _startPortraitFov = 0, _progress = 0;
    DESCRIBE(CameraTeleportEffect, (Component), _duration, _stretchedFov, _camera, _fadeFilter, _resetFOVAfterCompletion)
};

}

#pragma once
#include "engine/camera/Camera.h"

namespace Kelvex::Games::ZirizIzuri {
using namespace Engine;

/// What a camera sees on screens of some forms, by width over height.
struct AspectRatioSetting {
    float MinRatio = 0, MaxRatio = 0;
    /// In degrees.
    float FieldOfView = 35;
    DESCRIBE(AspectRatioSetting, (), MinRatio, MaxRatio, FieldOfView)
};

/// Fits a camera to the screen as the scene opens. The last setting that fits counts.
class AspectRatioAdjuster : public Component {
public:
    void OnCreated() override;

private:
    std::vector<AspectRatioSetting> Settings;
    Ref<Engine::Camera> Camera;
    DESCRIBE(AspectRatioAdjuster, (Component), Settings, Camera)
};

}

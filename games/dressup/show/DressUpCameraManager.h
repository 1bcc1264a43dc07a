#pragma once
#include "engine/camera/CameraPlace.h"

namespace Kelvex::Games::DressUp {
using namespace Engine;

class DressUpGame;

/// Shows the whole stage while a theme is announced, and who is dressed from nearer.
class DressUpCameraManager : public Component {
public:
    void ZoomInCamera() { Show(*zoomInCamera, *zoomOutCamera); }
    void ZoomOutCamera() { Show(*zoomOutCamera, *zoomInCamera); }
    void OnStarted() override;

private:
    static void Show(CameraPlace& live, CameraPlace& other) { live.priority = 11, other.priority = 10; }
    Ref<DressUpGame> dressUpGame;
    Ref<CameraPlace> zoomOutCamera, zoomInCamera;
    DESCRIBE(DressUpCameraManager, (Component), dressUpGame, zoomOutCamera, zoomInCamera)
};

}

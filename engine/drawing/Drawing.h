#pragma once
namespace Engine {

class Camera;

/// Draws the frame. What has not changed since the last one is not drawn again.
namespace Drawing {

/// What slow devices go without, one after the other; the app steps down by itself.
enum class Quality { Full, NoAntialiasing, NoSunMap };
void SetQuality(Quality quality);
Quality CurrentQuality();
/// What a scene may change for itself and put back when it ends.
struct Settings {
    /// How far from what the camera looks at the sun throws sharp shadows at most, in metres.
    float shadowDistance = 50;
    /// Kept for those who ask; they change nothing that is drawn.
    bool depthTexture = false;
    int lightsPerObject = 4;
};
Settings& CurrentSettings();

/// Called by the frame loop: all cameras, then the interface, then the screen shows it.
void RenderFrame();
/// Draws one camera on its texture.
void DrawCamera(Camera& camera);

}

}

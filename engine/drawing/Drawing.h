#pragma once
namespace Engine {

class Camera;

/// Draws the frame. What has not changed since the last one is not drawn again.
namespace Drawing {

/// What slow devices go without, one after the other; the app steps down by itself.
enum class Quality { Full, NoAntialiasing, NoSunMap };
void SetQuality(Quality quality);
Quality CurrentQuality();
/// How far from the camera's subject the sun throws shadows at most, in metres; a scene may change it for
/// itself.
float ShadowDistance();
void SetShadowDistance(float distance);

/// Called by the frame loop: all cameras, then the interface, then the screen shows it.
void RenderFrame();
/// Draws one camera on its texture.
void DrawCamera(Camera& camera);

}

}

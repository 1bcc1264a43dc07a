#pragma once
#include <functional>
#include <string>

#include "engine/maths/Maths.h"

namespace Engine {

class Camera;
class LiveTexture;
class Painter;

/// Draws the frame. What has not changed since the last one is not drawn again.
namespace Drawing {

/// What slow devices go without, one after the other; the app steps down by itself, and knows each scene's step again.
/// The scene is drawn with 720 lines at most, or with fewer; the interface over it is always as sharp as the screen.
enum class Quality { Full, FewerLines, NoAntialiasing, NoSunMap };
void SetQuality(Quality quality);
Quality CurrentQuality();
/// What a scene may change for itself and put back when it ends.
struct Settings {
    /// How far from what the camera looks at the sun throws sharp shadows at most, in metres.
    float shadowDistance = 50;
    /// Kept for those who ask; it changes nothing that is drawn.
    bool depthTexture = false;
    int lightsPerObject = 4;
    /// Draws edges as finely as it can, whatever it takes: for pictures that are kept.
    bool finestEdges = false;
};
Settings& CurrentSettings();

/// Values that all shaders read, whatever the material: the light of portraits.
void SetShared(const std::string& name, Vec4 value);
Vec4 Shared(const std::string& name);

/// Called by the frame loop: all cameras, then the interface, then the screen shows it.
void RenderFrame();
/// Draws one camera on its texture.
void DrawCamera(Camera& camera);
/// Paints pictures, plates and letters on a texture, in its pixels, over what is there:
///
///     Drawing::PaintOn(*card, [&](Painter& painter) { painter.Picture(*star, {20, 20, 64, 64}); });
void PaintOn(LiveTexture& texture, const std::function<void(Painter&)>& paint);
/// Makes it of one colour, or clear.
void Fill(LiveTexture& texture, Colour colour = {0, 0, 0, 0});

}

}

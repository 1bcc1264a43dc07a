#pragma once
#include "engine/describe/Type.h"
#include "engine/drawing/Picture.h"
#include "engine/object/Layers.h"
#include "engine/object/SceneObject.h"

namespace Engine {

class Texture;
class LiveTexture;

/// A half line: where it begins and where it goes.
struct Ray {
    Vec3 from{0}, along{0, 0, 1};
    Vec3 At(float distance) const { return from + along * distance; }
};

/// What stands behind everything that a camera sees.
enum class CameraGround {
    Sky,
    Colour,
    Nothing  // whatever an earlier camera drew; transparent in a texture of its own
};
DESCRIBE_ENUM(CameraGround, Sky, Colour, Nothing)

/// Sees the scene from its object's place, along its forward axis.
///
///     Vec3 pixel = camera->WorldToScreen(ball->Position());        // z is the distance in front
///     Ray ray = camera->RayThrough(pointer);
///
/// Screen points are pixels from the lower left corner; view points go from (0, 0) to (1, 1).
///
/// What is in sight on an upright phone of 9:16 is so on a longer one: it shows as much from side to side, and more above
/// and below.
class Camera : public Component {
public:
    bool orthographic = false;
    /// Half the height that an orthographic camera sees.
    float halfHeight = 5;
    /// From the lower to the upper edge, in degrees; on a screen higher than wide the second one, unless it
    /// is 0.
    float fieldOfView = 35, portraitFieldOfView = 0;
    /// However narrow the screen, it shows so many metres from side to side: at the subject's distance, when it is
    /// not orthographic. Set that distance too if it moves.
    float leastWidth = 0;
    float nearest = 0.1f, farthest = 400;
    /// What it sees.
    LayerMask layers;
    /// The part of the screen or texture that it draws on.
    Rect view{0, 0, 1, 1};
    /// Cameras draw from low to high.
    int drawOrder = 0;
    CameraGround ground = CameraGround::Sky;
    Colour colour{0, 0, 0, 1};
    /// From here to what the scene is about, for mist and shadows; where it looks at the ground unless set.
    std::optional<float> subjectDistance;
    /// What it draws on instead of the screen.
    std::shared_ptr<LiveTexture> target;
    /// Kept for those who ask: there is one way of drawing.
    int renderer = 0;

    /// The live camera whose object has the tag "MainCamera", else the first one that draws on the screen.
    static Ref<Camera> Main();
    /// All live ones, in drawing order.
    static std::vector<Camera*> Live();

    /// As the screen's form makes them.
    float FieldOfView() const;
    float HalfHeight() const { return HalfHeightFor(leastWidth); }
    /// What it would be with another least width.
    float HalfHeightFor(float width) const;
    /// The part of the screen that it draws on, in pixels.
    Rect PixelRect() const;
    float Aspect() const;
    Mat4 ViewMatrix() const;
    Mat4 ProjectionMatrix() const;
    float SubjectDistance() const;

    Vec3 WorldToView(Vec3 point) const;
    Vec3 ViewToWorld(Vec3 point) const;
    Vec3 WorldToScreen(Vec3 point) const;
    /// z is the distance in front of the camera.
    Vec3 ScreenToWorld(Vec3 point) const;
    Ray RayThrough(Vec2 screenPoint) const;

    /// Draws once on its texture now, even when the camera is switched off.
    void DrawNow();

    DESCRIBE(Camera, (Component), orthographic, halfHeight, fieldOfView, portraitFieldOfView, leastWidth,
             nearest, farthest, layers, view, drawOrder, ground, colour, subjectDistance)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}

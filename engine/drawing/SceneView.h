#pragma once
#include "engine/camera/Camera.h"
#include "engine/drawing/Figure.h"
#include "engine/drawing/Fingerprint.h"
#include "engine/drawing/Renderer.h"

// For the drawing code: what a camera sees, gathered before anything is drawn.
namespace Engine {

struct PictureVertex {
    Vec3 position;
    Vec2 uv;
    std::array<std::uint8_t, 4> colour;
};

/// A picture in the world, as its four corners.
struct PictureItem {
    const Texture* texture;
    PictureVertex corners[4];
    float distance;
    int queue, order;
};

/// One draw of a mesh with one material; of a figure, all slots without pictures at once.
struct Item {
    const Mesh* mesh;
    int slot;
    const Material* material;
    Mat4 toWorld;
    float distance;
    int queue;
    const Figure* figure;
    /// One bit for each.
    std::uint32_t slots;
};

/// A camera's view with everything in it, gathered before anything is drawn.
struct SceneView {
    Mat4 toView;
    Vec3 eye, top, horizon, mood, sunlight;
    Vec4 mist;
    float skyFoot, aspect, haze;
    CameraGround ground;
    Colour colour;
    Rect area;
    std::vector<Item> solids, clear;
    std::vector<PictureItem> pictures;
    std::vector<ShadeVertex> shade;
    std::vector<std::uint32_t> shadeTriangles;
    Fingerprint print;
};

/// What is in the camera's view, in the order in which it is drawn.
SceneView GatherView(Camera& camera);

/// How many pixels a metre covers so far away.
float DetailAt(const Camera& camera, float away);
/// What a material is multiplied with.
Colour TintOf(const Material& material);
/// The corners of a picture for whoever looks from this camera. None without a sprite.
std::optional<PictureItem> PlacePicture(SpriteRenderer& renderer, SceneObject& camera, float away);

}

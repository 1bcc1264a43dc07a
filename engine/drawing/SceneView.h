#pragma once
#include <map>

#include "engine/camera/Camera.h"
#include "engine/drawing/Fingerprint.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/WorldPictures.h"

namespace Engine {

class Figure;

/// One draw of a mesh with one material; of a figure, all slots without pictures at once.
struct Item {
    const Mesh* mesh;
    int slot;
    const Material* material;
    Mat4 toWorld;
    const Figure* figure;
    /// One bit for each.
    std::uint32_t slots;
};

/// What a camera sees, gathered before anything is drawn. Renderers add themselves:
///
///     void Ribbon::Show(SceneView& view, const Bounds& box) const {
///         view.AddPicture(*this, *texture, corners, view.Away(box.centre));
///     }
///
/// Layers are drawn one over the other. In each, what is solid comes first; then all that shines through or has an
/// order: by order, by queue, and from far to near.
class SceneView {
public:
    explicit SceneView(const Camera& camera);

    const Camera& camera;
    Mat4 toView;
    Vec3 eye, forward, top, horizon, mood, sunlight;
    Vec4 mist;
    float skyFoot, aspect, haze;
    CameraGround ground;
    Colour colour;
    Rect area;

    /// How far in front of the camera a place is.
    float Away(Vec3 place) const { return glm::dot(place - eye, forward); }
    void AddMesh(const Renderer& by, const Item& item, float away);
    /// Corners as PictureList takes them.
    void AddPicture(const Renderer& by, const Texture& texture, std::span<const PictureVertex> corners, float away,
                    std::span<const std::uint32_t> order = {});
    /// The soft shade on the ground: that of a mesh, and a round one.
    void AddShade(const Renderer& by, std::span<const ShadeVertex> corners, std::span<const std::uint32_t> triangles);
    void AddDisc(const Renderer& by, Vec3 centre, float radius, float strength);

    /// For the drawing code.
    struct Step {
        int order, queue;
        float away;
        bool isPicture, isClear;
        /// Among the items, or among the pictures in their order.
        std::uint32_t index;
    };
    struct Layer {
        std::vector<Step> solids, clear;
        std::vector<ShadeVertex> shade;
        std::vector<std::uint32_t> shadeTriangles;
    };
    std::map<int, Layer> layers;
    std::vector<Item> items;
    PictureList pictures;
    std::vector<std::uint32_t> pictureOrder;
    Fingerprint print;

private:
    void Gather();
    void Sort();
    void TakePrint();
};

/// The same with some depth along an axis whose scale is 0, in parts of the longest one.
Mat4 Thickened(Mat4 toWorld, float depth);
/// How many pixels a metre covers so far away.
float DetailAt(const Camera& camera, float away);
/// What a material is multiplied with.
Colour TintOf(const Material& material);
/// A colour as the shaders take it: multiplied by its alpha.
std::array<std::uint8_t, 4> Pack(Colour colour);

}

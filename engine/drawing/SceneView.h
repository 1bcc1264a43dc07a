#pragma once
#include <functional>
#include <map>
#include <unordered_map>

#include "engine/camera/Camera.h"
#include "engine/drawing/Fingerprint.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/WorldPictures.h"

namespace Engine {

class DrawGroup;
class Figure;
class Painter;

/// Materials in which this is 1 are lit by the portraits' own light, the same in every scene.
constexpr const char* portraitLight = "PORTRAIT_FIXED_LIGHTING";

/// One draw of a mesh with one material; of a figure, all slots without pictures at once.
struct Item {
    const Mesh* mesh;
    int slot;
    const Material* material;
    Mat4 toWorld;
    const Figure* figure;
    /// One bit for each.
    std::uint32_t slots;
    /// Of its object; some lamps choose by it.
    int layer = 0;
};

/// The lamps that shine on what is drawn, as the shaders take them.
struct LampItems {
    std::array<Vec4, 4> places{Vec4(1), Vec4(1), Vec4(1), Vec4(1)}, ways{};
    std::array<Vec3, 4> colours{};
    std::array<LayerMask, 4> layers{};
    int count = 0;
    /// Whether some shine on some layers only.
    int choose = 0;

    /// As they shine on one layer.
    std::array<Vec3, 4> ColoursOn(int layer) const {
        auto lit = colours;
        for (std::size_t i = 0; i < lit.size(); ++i)
            if (!layers[i].Has(layer)) lit[i] = Vec3(0);
        return lit;
    }
};

/// What a camera sees, gathered before anything is drawn. Renderers add themselves:
///
///     void Ribbon::Show(SceneView& view, const Bounds& box) const {
///         view.AddPicture(*this, *texture, corners, view.Away(box.centre));
///     }
///
/// Layers are drawn one over the other, a tree that fades by itself. In each, what is solid comes first; then all that
/// shines through or has an order: by order, by queue, and from far to near. What stays together (DrawGroup) counts as one.
class SceneView {
public:
    /// `scale`: what is drawn on may be smaller than the screen.
    SceneView(const Camera& camera, Painter& boards, Vec2 scale);

    const Camera& camera;
    Mat4 toView;
    Vec3 eye, forward, top, horizon, mood, sunlight, ambient;
    Vec4 mist;
    float skyFoot, aspect, haze;
    CameraGround ground;
    Colour colour;
    Rect area;
    LampItems lamps;
    /// 0 without water.
    float waterTime = 0;

    /// Whether it shows nothing but pictures, without perspective.
    bool IsFlat() const { return camera.orthographic && items.empty() && boards.empty(); }
    /// How far in front of the camera a place is.
    float Away(Vec3 place) const { return glm::dot(place - eye, forward); }
    void AddMesh(const Renderer& by, const Item& item, float away);
    /// Corners as PictureList takes them.
    void AddPicture(const Renderer& by, const Texture& texture, std::span<const PictureVertex> corners, float away,
                    std::span<const std::uint32_t> order = {});
    /// The soft shade on the ground: that of a mesh, and a round one.
    void AddShade(const Renderer& by, std::span<const ShadeVertex> corners, std::span<const std::uint32_t> triangles);
    void AddDisc(const Renderer& by, Vec3 centre, float radius, float strength);
    /// What `paint` paints, on a plane in the world.
    void AddBoard(const Renderer& by, float away, const std::function<void(Painter&)>& paint);

    /// For the drawing code.
    enum class Kind { Mesh, Picture, Board, Whole };
    struct Step {
        Kind kind;
        /// Whether it leaves the depth as it is.
        bool isClear;
        int order, queue;
        float away;
        /// Among all of its kind; pictures in their order.
        std::uint32_t index;
        /// Among the masks; 0 is none.
        std::uint32_t mask = 0;
        /// Between those that are alike so far: which came first, and the order inside what stays together.
        int turn = 0, part = 0, object = 0;
    };
    struct Layer {
        std::vector<Step> solids, clear;
        std::vector<ShadeVertex> shade;
        std::vector<std::uint32_t> shadeTriangles;
    };
    /// What fades as a whole.
    struct Whole {
        float opacity;
        Layer content;
    };
    /// What others are shown or hidden by.
    struct Mask {
        const Renderer *shownBy, *hiddenBy;
        Layer shows, hides;
    };
    /// What a canvas paints, from one of the painter's marks to another.
    struct Board {
        std::size_t from, to;
    };
    std::map<int, Layer> layers;
    std::vector<Whole> wholes;
    std::vector<Mask> masks{1};
    std::vector<Board> boards;
    /// Place and radius of things in the air whose shade lies on whatever is below.
    static constexpr std::size_t mostInAir = 8;
    std::vector<Vec4> air;
    std::vector<Item> items;
    PictureList pictures;
    std::vector<std::uint32_t> pictureOrder;
    Fingerprint print;

private:
    Painter& _painter;
    /// Where steps go while a tree that fades, or a mask, adds itself.
    Layer* _into = nullptr;
    float _opacity = 1;
    std::uint32_t _mask = 0;
    int _lastQueue = 0;
    /// What the renderer that adds itself stays together with.
    const DrawGroup* _together = nullptr;
    int _turn = 0, _turns = 0;
    std::unordered_map<const DrawGroup*, int> _turnOf;

    void GatherLamps(Vec3 subject);
    void Gather();
    void Add(const Renderer& by, Step step, bool solid = false);
    void Show(const Renderer& renderer, const Bounds& box, const DrawGroup* together);
    std::uint32_t MaskOf(const Renderer& by);
    struct Part {
        const Renderer* renderer;
        Bounds box;
        const DrawGroup* together;
    };
    void ShowWhole(const DrawGroup& group, std::span<const Part> parts);
    void Sort(Layer& layer);
    void PrintOf(const Layer& layer);
    void TakePrint();
};

/// The same with some depth along an axis whose scale is 0, in parts of the longest one.
Mat4 Thickened(Mat4 toWorld, float depth);
/// How many pixels a metre covers so far away.
float DetailAt(const Camera& camera, float away);
/// What a material is multiplied with, and what replaces its own colour as far as it is opaque.
Colour TintOf(const Material& material);
Colour PaintOf(const Material& material);
/// A colour as the shaders take it: multiplied by its alpha.
std::array<std::uint8_t, 4> Pack(Colour colour);

}

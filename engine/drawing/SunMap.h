#pragma once
#include "engine/drawing/SceneView.h"

namespace Engine {

/// What the sun sees of the place that a camera looks at. Renderers add what throws shadows.
struct SunView {
    const Camera* camera = nullptr;
    Vec3 towards{0, 1, 0};
    Mat4 toSun{1};
    /// The side of one of the map's pixels, in metres.
    float texel = 0;
    struct Thrower {
        const Renderer* who;
        const Mesh* mesh;
        Mat4 toWorld;
        const Figure* figure;
        std::uint64_t pose;
        bool operator==(const Thrower&) const = default;
    };
    std::vector<Thrower> throwers;
    PictureList pictures;
    std::uint64_t print = 0;
};

/// Where the sun reaches: a picture of everything as the sun sees it, by which sharp shadows fall. What has
/// stood still for a while is kept in a picture of its own, so that a moving ball does not cost the whole
/// scenery.
class SunMap {
public:
    static constexpr int size = 1024;

    SunMap();
    SunView Gather(Camera& camera, bool withThrowers);
    /// Draws the map, unless it shows just that.
    void Update(SunView& view, WorldPictures& pictures);
    unsigned Texture() const { return _map.texture; }

private:
    Vec3 Towards(Camera& camera);
    /// A depth picture and what draws on it.
    struct Sheet {
        unsigned texture = 0, target = 0;
        void Make();
        ~Sheet();
    };
    static void Clear(const Sheet& sheet);
    void Draw(const Sheet& on, const SunView& view, std::span<const SunView::Thrower> throwers);
    /// Sorts out those that have not moved for a while.
    std::vector<SunView::Thrower> TakeStill(std::vector<SunView::Thrower>& throwers);

    Gl::Program _shadows, _bentShadows, _cutouts;
    Sheet _map, _still;
    std::uint64_t _print = 0, _stillPrint = 0;
    /// Where each was seen last, and for how many pictures it has stood there.
    std::unordered_map<const Renderer*, std::pair<SunView::Thrower, int>> _seen;
    /// Where it stands, and in which scene.
    Vec3 _towards{0};
    std::string _scene;
};

}

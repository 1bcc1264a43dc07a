#pragma once
#include "engine/drawing/WorldPictures.h"

namespace Engine {

/// Where the sun reaches: a picture of everything as the sun sees it, by which sharp shadows fall.
class SunMap {
public:
    /// What the sun sees of the place that a camera looks at.
    struct View {
        Vec3 towards{0, 1, 0};
        Mat4 toSun{1};
        /// The side of one of the map's pixels, in metres.
        float texel = 0;
        struct Thrower {
            const Mesh* mesh;
            Mat4 toWorld;
        };
        std::vector<Thrower> throwers;
        std::vector<PictureItem> pictures;
        std::uint64_t print = 0;
    };
    static constexpr int size = 1024;

    SunMap();
    ~SunMap();
    View Gather(Camera& camera, bool withThrowers);
    /// Draws the map, unless it shows just that.
    void Update(const View& view, WorldPictures& pictures);
    unsigned Texture() const { return _texture; }

private:
    Vec3 Towards(Camera& camera);
    void Make();
    Gl::Program _shadows, _cutouts;
    unsigned _texture = 0, _target = 0;
    std::uint64_t _print = 0;
    /// Where it stands, and in which scene.
    Vec3 _towards{0};
    std::string _scene;
};

}

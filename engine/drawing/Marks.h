#pragma once
#include "engine/drawing/Renderer.h"

namespace Engine {

/// Flat pictures that stay where they hit something: splashes of paint on floor and walls, footprints, a ring under a
/// tile. When there are too many, the oldest ones go.
///
///     - {name: Paint, Marks: {most: 1000}}
///
///     if (auto hit = Solid::Ray(from, way, 3.5f)) _paint->Lay(splash, hit->point, hit->normal, 0.6f);
///
/// The shade of things in the air needs none: that is `shadesBelow`.
class Marks : public Renderer {
public:
    /// Below all other pictures.
    Marks() { drawOrder = -1; }
    int most = 1000;

    /// With its middle at that point, on a surface that faces along `normal`. Turned by so many degrees, the picture has
    /// that height in metres.
    void Lay(const AssetRef<Sprite>& sprite, Vec3 point, Vec3 normal, float height, float turn = 0, Colour colour = {});
    void Clear() { _laid.clear(), _next = 0, _box = {}; }
    int Count() const { return int(_laid.size()); }

    Bounds WorldBounds() const override { return _box; }
    void Show(SceneView& view, const Bounds& box) const override;
    DESCRIBE(Marks, (Renderer), most, Clear)

private:
    struct Mark {
        AssetRef<Sprite> sprite;
        std::array<Vec3, 4> corners;
        Colour colour;
    };
    /// A ring: the next one takes the place of the oldest.
    std::vector<Mark> _laid;
    std::size_t _next = 0;
    Bounds _box;
};

}

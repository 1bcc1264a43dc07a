#pragma once
#include <memory>
#include <span>

#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"

namespace Engine {

/// The looks of a soft plate: panels, buttons, chips, tiles, bars. Lengths in the units being painted in.
/// A plate's rectangle is its face with its lip; ring and shadow lie outside it.
struct PlateStyle {
    float radius = 24;
    /// The face, from its upper to its lower edge.
    Colour top, base;
    /// A lip below the face, as if it were thick.
    float lip = 0;
    Colour lipColour{0, 0, 0, 0};
    /// A half white light along the upper edge.
    float rim = 0;
    /// A frame of that width round the face.
    float frame = 0;
    Colour frameColour;
    /// A ring round the whole.
    float ring = 0;
    Colour ringColour;
    Colour shadow{0, 0, 0, 0};
    float shadowDown = 0, shadowSoftness = 0;

    BOOST_DESCRIBE_CLASS(PlateStyle, (),
                         (radius, top, base, lip, lipColour, rim, frame, frameColour, ring, ringColour,
                          shadow, shadowDown, shadowSoftness),
                         (), ())
};

struct PaintVertex {
    Vec2 at{0};
    /// In the texture.
    Vec2 uv{0};
    Colour colour;
};

/// Paints the interface: pictures, letters and plates, one over the other in the order of the calls.
///
///     painter.SetUnits(transform);                       // from the caller's units to pixels
///     painter.Plate({40, 40, 200, 88}, buttonStyle);
///     painter.Picture(*icon, {60, 60, 48, 48});
///     painter.Triangles(glyphAtlas, vertices, indices);  // letters
///
/// x points right and y up. Colours are given plain; their alpha is multiplied in here.
class Painter {
public:
    Painter();
    ~Painter();

    /// Directs what follows at the current drawing target of this size. `prepare` is called before the first
    /// of it is really painted.
    void Begin(Int2 size, std::function<void()> prepare = {});
    /// Whether all that is waiting was painted just so the last time.
    bool WouldRepeat() const;
    /// Whether something opaque hides whatever was there before: nobody need draw that.
    bool HidesAll() const;
    /// Paints what is still waiting, or forgets it.
    void End();
    void Drop();

    /// For what stands in a scene: the end of what waits so far; paints what waits between two such ends, hidden by
    /// what is before it, on an area with that corner; and tells whether all of it is as before.
    std::size_t Mark();
    void PaintInScene(std::size_t from, std::size_t to, Int2 corner);
    std::uint64_t Print() const;

    /// Turns the units of what follows into pixels of the target.
    void SetUnits(const Mat4& toPixels);
    /// Paints on a plane in the world: `toView` goes from the units to the camera's view (-1 to 1).
    void SetUnitsInView(const Mat4& toView);
    /// From the present units to the view, as `SetUnitsInView` takes it.
    const Mat4& View() const;
    /// Where a point lies in pixels of the target.
    Vec2 PixelOf(Vec2 point) const;
    /// Only what lies inside shows, until it is popped; clips narrow each other.
    void PushClip(const Rect& area);
    void PopClip();
    /// Multiplied into all that follows: the opacity of a group.
    void SetOpacity(float opacity) { _opacity = opacity; }
    /// Null for the plain one.
    void SetMaterial(const AssetRef<Material>& material);

    void Triangles(const AssetRef<Texture>& texture, std::span<const PaintVertex> vertices,
                   std::span<const std::uint32_t> indices);
    /// Stretched over the area, its border keeping `borderScale` units a texel.
    void Picture(const Sprite& sprite, const Rect& area, Colour tint = {}, float borderScale = 1);
    void Picture(const AssetRef<Texture>& texture, const Rect& area, Colour tint = {},
                 const Rect& part = {0, 0, 1, 1});
    void Plain(const Rect& area, Colour colour);
    void Plate(const Rect& area, const PlateStyle& style);

    /// What has been painted so far, small, softly blurred and a little whiter: the ground behind a panel. It
    /// costs a few frames' time, so take it once, when the panel opens, and paint it over the whole target.
    std::shared_ptr<Texture> BlurredCopy();

private:
    struct Work;
    std::unique_ptr<Work> _work;
    float _opacity = 1;
};

}

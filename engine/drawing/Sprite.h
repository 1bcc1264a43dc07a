#pragma once
#include "engine/describe/Type.h"
#include "engine/drawing/Texture.h"

namespace Engine {

/// A part of a texture that is drawn as one picture.
class Sprite : public Asset {
public:
    Sprite() = default;
    /// The whole texture.
    explicit Sprite(AssetRef<Texture> whole);

    AssetRef<Texture> texture;
    /// In texels from the texture's lower left corner.
    Rect area;
    /// The point that is placed, in parts of the area.
    Vec2 pivot{0.5f};
    /// Texels at the left, bottom, right and top that keep their size when the picture is stretched.
    Vec4 border{0};
    float texelsPerUnit = 100;

    Vec2 Size() const { return area.Size(); }
    /// The area in texture coordinates.
    Rect Coordinates() const;

    /// Goes round what is opaque, in texels like the area; the packer traces it.
    std::vector<Vec2> outline;

    DESCRIBE(Sprite, (), texture, area, pivot, border, texelsPerUnit, outline)
};

}

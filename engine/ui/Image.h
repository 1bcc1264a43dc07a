#pragma once
#include "engine/drawing/Painter.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

enum class FillMode { None, FromLeft, FromBottom, Round };
DESCRIBE_ENUM(FillMode, None, FromLeft, FromBottom, Round)

/// A sprite, stretched over its rectangle.
class Image : public Graphic, public ILayoutElement {
public:
    AssetRef<Sprite> GetSprite() const { return sprite; }
    void SetSprite(AssetRef<Sprite> value);
    /// Keeps the picture's proportions inside the rectangle.
    bool keepAspect = false;
    /// How much of it shows, from 0 to 1.
    FillMode fill = FillMode::None;
    float fillAmount = 1;
    /// Above 0 only pixels at least that opaque take pointers.
    float alphaThreshold = 0;

    Vec2 NaturalSize() const;

    void Paint(Painter& painter) override;
    bool IsHit(Vec2 point) const override;
    LayoutWish Measure(int axis) override;

private:
    /// Where the sprite lies, with its proportions if they are kept.
    Rect ShownArea() const;

    AssetRef<Sprite> sprite;
    /// The texture's pixels, read at the first pointer that needs them.
    mutable std::shared_ptr<const Picture> _pixels;
    DESCRIBE(Image, (Graphic), sprite, keepAspect, fill, fillAmount, alphaThreshold, SetSprite)
};

/// Any texture, such as what a camera sees.
class RawImage : public Graphic {
public:
    AssetRef<Texture> texture;
    /// The part of the texture that shows.
    Rect part{0, 0, 1, 1};
    void Paint(Painter& painter) override;
    DESCRIBE(RawImage, (Graphic), texture, part)
};

/// The looks of the app's plates, as content names them.
enum class PlateLook { Panel, Chip, Blue, Green, Yellow, White, Red, Off, Track, Custom };
DESCRIBE_ENUM(PlateLook, Panel, Chip, Blue, Green, Yellow, White, Red, Off, Track, Custom)

/// A soft panel, chip or button face, drawn from numbers.
class Plate : public Graphic {
public:
    PlateLook look = PlateLook::Panel;
    /// Below 0 the look's own; otherwise the corners' radius.
    float radius = -1;
    /// For the look Custom.
    PlateStyle style;
    /// 0 at rest to 1 fully pressed.
    float pressed = 0;
    Colour ringColour;
    float ring = 0;

    static PlateStyle StyleOf(PlateLook look);
    void SetLook(PlateLook value) { look = value; }
    /// How far the face, and what stands on it, has moved down.
    float FaceDown() const { return 6 * pressed; }
    void Paint(Painter& painter) override;
    DESCRIBE(Plate, (Graphic), look, radius, style, pressed, ringColour, ring, SetLook)
};

}

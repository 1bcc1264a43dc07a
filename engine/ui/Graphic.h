#pragma once
#include "engine/drawing/Material.h"
#include "engine/ui/Rectangle.h"

namespace Engine {

class Painter;

/// Something visible of the interface. Derive from it and paint into the rectangle's area:
///
///     class Dot : public Graphic {
///         void Paint(Painter& painter) override { painter.Plate(Area(), _style); }
///     };
class Graphic : public Component {
public:
    using Needs = Companions<Rectangle>;

    Colour GetColour() const { return colour; }
    void SetColour(Colour value) { colour = value; }
    /// The colour's alpha: Animate::Value(*image, &Graphic::Opacity, &Graphic::SetOpacity, 0, 0.3f)
    float Opacity() const { return colour.a; }
    void SetOpacity(float value) { colour.a = value; }
    /// Fades to a colour over real seconds; 0 takes it at once.
    void CrossFade(Colour to, float seconds);
    /// What `colour` is multiplied with; cross-fades change this one.
    Colour Tint() const;
    AssetRef<Material> GetMaterial() const { return material; }
    void SetMaterial(AssetRef<Material> value) { material = std::move(value); }
    /// Whether pointers end here instead of going on to what lies behind.
    bool takesPointers = true;

    virtual void Paint(Painter& painter) = 0;
    /// Whether a point inside the rectangle hits it.
    virtual bool IsHit(Vec2) const { return true; }

    Rectangle& Box() const { return *_rectangle; }
    Rect Area() const { return _rectangle->Area(); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    /// Colour and tint together.
    Colour Shown() const;

private:
    Colour colour;
    AssetRef<Material> material;
    Rectangle* _rectangle = nullptr;
    Colour _from, _to;
    double _fadeStart = 0;
    float _fadeSeconds = 0;
    DESCRIBE(Graphic, (Component), colour, material, takesPointers, SetColour)
};

/// Paints the graphic beside it once more, darker and a little aside.
class DropShadow : public Component {
public:
    using Needs = Companions<Rectangle>;
    /// To the right and up.
    Vec2 Offset() const { return offset; }
    void SetOffset(Vec2 value) { offset = value; }
    Colour GetColour() const { return colour; }
    void SetColour(Colour value);

    /// Sets the painter up for painting the shadow.
    void Begin(Painter& painter, const Mat4& units, float opacity);
    void OnEnabled() override { Rectangle::Of(Object())->shadow = this; }
    void OnDisabled() override { Rectangle::Of(Object())->shadow = nullptr; }

private:
    Vec2 offset{0, -4};
    Colour colour{0.23f, 0.18f, 0.34f, 0.3f};
    AssetRef<Material> _darkening;
    DESCRIBE(DropShadow, (Component), offset, colour, SetOffset, SetColour)
};

/// Hides what lies outside its rectangle, with its children's graphics.
class IClip {
public:
    virtual ~IClip() = default;
    virtual Rect ClipArea() const = 0;
};

class ClipToRectangle : public Component, public IClip {
public:
    using Needs = Companions<Rectangle>;
    Rect ClipArea() const override { return Rectangle::Of(Object())->Area(); }
    void OnEnabled() override { Rectangle::Of(Object())->clip = this; }
    void OnDisabled() override { Rectangle::Of(Object())->clip = nullptr; }
    DESCRIBE(ClipToRectangle, (Component))
};

}

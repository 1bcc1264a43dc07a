#pragma once
#include "engine/drawing/Renderer.h"

namespace Engine {

/// A flat strip with round ends that always turns to the viewer. `Line` and `Trail` tell where it goes.
class Ribbon : public Renderer {
public:
    /// At its beginning and at its end; between them it changes evenly.
    float width = 0.12f;
    std::optional<float> endWidth;
    Colour colour;
    std::optional<Colour> endColour;
    /// Draws dots so many metres apart instead of a strip.
    float dots = 0;

    struct Point {
        Vec3 place{0};
        /// How far along the ribbon, from 0 to 1.
        float part = 0;
    };
    /// In the world, from its beginning to its end.
    virtual std::vector<Point> Points() const = 0;

    /// A small white picture with a soft edge: dots are drawn with it, and its middle fills the strip.
    static const Sprite& Disc();
    Bounds WorldBounds() const override;
    void Show(SceneView& view, const Bounds& box) const override;

protected:
    DESCRIBE(Ribbon, (Renderer), width, endWidth, colour, endColour, dots)

private:
    /// Four corners for each face, as somebody at `eye` sees it.
    std::vector<PictureVertex> Dots(Vec3 eye) const;
    std::vector<PictureVertex> Strip(Vec3 eye) const;
    Colour ColourAt(float part) const;
    float HalfWidthAt(float part) const { return glm::mix(width, endWidth.value_or(width), part) / 2; }
};

/// A line through points, in its object's space or from thing to thing:
///
///     Line: {points: [[0, 0, 0], [0, .2, 3]], dots: .25, endWidth: .04}
///     Line: {things: [Rod, Hook], colour: FDFBFF}
class Line : public Ribbon {
public:
    std::vector<Vec3> points;
    std::vector<Ref<SceneObject>> things;

    std::vector<Point> Points() const override;
    DESCRIBE(Line, (Ribbon), points, things)
};

/// What a moving thing leaves behind for a moment:
///
///     Trail: {colour: FFCB3D, width: .3, life: .8}
class Trail : public Ribbon {
public:
    Trail();
    /// How long each part of it is seen, in seconds.
    float life = 0.6f;
    /// Off, it lays no more; what there is fades away.
    bool lays = true;

    void SetLays(bool value) { lays = value; }
    /// Forgets what there is: after the thing was put elsewhere.
    void Clear() { _left.clear(); }

    std::vector<Point> Points() const override;
    void OnLateFrame() override;
    DESCRIBE(Trail, (Ribbon), life, lays, SetLays, Clear)

protected:
    void OnDisabled() override;

private:
    /// From the oldest to the newest: where, and when.
    std::vector<std::pair<Vec3, double>> _left;
    bool _laid = false;
};

}

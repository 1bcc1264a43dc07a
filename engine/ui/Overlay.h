#pragma once
#include <string>

#include "engine/drawing/Painter.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// Plain labels, boxes and switches for tools, made anew each frame over everything else. Areas are in pixels from the
/// screen's upper left corner, y downwards.
///
///     class FrameRate : public Component, public IOverlayPainter {
///         void OnPaintOverlay(Overlay& overlay) override {
///             overlay.Label({10, 10, 200, 30}, std::to_string(_rate));
///             _slow = overlay.Toggle({10, 50, 200, 30}, _slow, "Slow motion");
///         }
///     };
class Overlay {
public:
    struct Style {
        float size = 18;
        Colour colour;
        /// Left, bottom, right, top.
        Vec4 padding{4};
    };

    explicit Overlay(Painter& painter);

    /// What the text takes, its padding included.
    Vec2 Measure(const std::string& text, const Style& style) const;
    void Label(const Rect& area, const std::string& text, const Style& style);
    void Label(const Rect& area, const std::string& text) { Label(area, text, Style()); }
    void Box(const Rect& area, Colour colour);
    /// Gives the value as it is after a click in this frame.
    bool Toggle(const Rect& area, bool value, const std::string& text);

private:
    TextLayout Set(std::string text, const Style& style) const;
    Rect FromTop(const Rect& area) const;
    Painter& _painter;
    float _height;
};

/// For components that paint on the overlay while they are live.
class IOverlayPainter {
public:
    IOverlayPainter();
    virtual ~IOverlayPainter();
    IOverlayPainter(const IOverlayPainter&) = delete;
    virtual void OnPaintOverlay(Overlay& overlay) = 0;

    /// Lets them all paint; part of `Ui::Paint`.
    static void PaintAll(Painter& painter);
};

}

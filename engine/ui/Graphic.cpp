#include "engine/ui/Graphic.h"

#include "engine/maths/Colours.h"
#include "engine/time/Time.h"

namespace Engine {

void Graphic::OnCreated() { _rectangle = Rectangle::Of(Object()); }
void Graphic::OnEnabled() { _rectangle->graphic = this; }
void Graphic::OnDisabled() { _rectangle->graphic = nullptr; }

void Graphic::CrossFade(Colour to, float seconds) {
    Fade();
    _from = _tint;
    _to = to;
    _fadeStart = Time::RealSeconds();
    _fadeSeconds = seconds;
    if (seconds <= 0) _tint = to;
}

void Graphic::Fade() {
    if (_fadeSeconds <= 0) return;
    float part = float((Time::RealSeconds() - _fadeStart) / _fadeSeconds);
    _tint = part >= 1 ? _to : Mix(_from, _to, part);
    if (part >= 1) _fadeSeconds = 0;
}

Colour Graphic::Shown() const {
    return {colour.r * _tint.r, colour.g * _tint.g, colour.b * _tint.b, colour.a * _tint.a};
}

void PaintGraphic(Graphic& graphic, Painter& painter) {
    graphic.Fade();
    graphic.Paint(painter);
}

REGISTER_TYPE(ClipToRectangle)

}

#include "engine/ui/Graphic.h"

#include "engine/maths/Colours.h"
#include "engine/drawing/Painter.h"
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

void DropShadow::SetColour(Colour value) {
    colour = value;
    _darkening = nullptr;
}

void DropShadow::Begin(Painter& painter, const Mat4& units, float opacity) {
    if (!_darkening) {
        auto darkening = std::make_shared<Material>();
        darkening->Set("_Color", Colour{colour.r, colour.g, colour.b, 1});
        _darkening = darkening;
    }
    painter.SetUnits(glm::translate(units, Vec3(offset, 0)));
    painter.SetOpacity(opacity * colour.a);
    painter.SetMaterial(_darkening);
}

REGISTER_TYPE(DropShadow)
REGISTER_TYPE(ClipToRectangle)

}

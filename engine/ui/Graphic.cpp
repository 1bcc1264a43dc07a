/*
 * Ties a graphic to the rectangle beside it while enabled, and works out its painted colour: its
 * own times a tint that cross-fades over real time. A shadow sets the painter up with a material
 * it builds on first use.
 */
#include "engine/ui/Graphic.h"

#include "engine/maths/Colours.h"
#include "engine/drawing/Painter.h"
#include "engine/time/Time.h"

namespace Engine {

void Graphic::OnCreated() { _rectangle = Rectangle::Of(Object()); }
void Graphic::OnEnabled() { _rectangle->graphic = this; }
void Graphic::OnDisabled() {
    if (_rectangle->graphic == this) _rectangle->graphic = nullptr;
}

void Graphic::CrossFade(Colour to, float seconds) {
    // Read before the rest changes, so a fade begun during another goes on from the mix now
    // showing.
    _from = Tint();
    _to = to;
    _fadeStart = Time::RealSeconds();
    _fadeSeconds = seconds;
}

Colour Graphic::Tint() const {
    double since = Time::RealSeconds() - _fadeStart;
    // A fade of 0 seconds ends here before the division.
    return since >= _fadeSeconds ? _to : Mix(_from, _to, float(since / _fadeSeconds));
}

Colour Graphic::Shown() const {
    auto tint = Tint();
    return {colour.r * tint.r, colour.g * tint.g, colour.b * tint.b, colour.a * tint.a};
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
    painter.SetUnitsInView(glm::translate(units, Vec3(offset, 0)));
    painter.SetOpacity(opacity * colour.a);
    painter.SetMaterial(_darkening);
}

REGISTER_TYPE(DropShadow)
REGISTER_TYPE(ClipToRectangle)

}

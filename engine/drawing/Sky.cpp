/*
 * Keeps lists of the skies, suns and lamps that are switched on, and works out the look and light
 * they give. The last sky or sun in its list counts, so switching it off hands the place back to
 * the one before. Skies share one fading look that passes between them, while suns and lamps hold
 * their own fades. OnFrame moves these on by the time step.
 */
#include "engine/drawing/Sky.h"

#include "engine/base/ProcessWide.h"
#include "engine/maths/Colours.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(Sky)
REGISTER_TYPE(Sun)
REGISTER_TYPE(Lamp)

namespace {

ProcessWide<std::vector<Sky*>> skies;
ProcessWide<Fading<SkyLook>> shownSky;
ProcessWide<std::vector<Sun*>> suns;
ProcessWide<std::vector<Lamp*>> lamps;

Vec3 Squared(Colour c) { return {c.r * c.r, c.g * c.g, c.b * c.b}; }

}

SkyLook SkyLook::Of(Mood mood) {
    auto look = [](Colour top, Colour horizon, Vec3 light, float haze = 1) {
        return SkyLook{Squared(top), Squared(horizon), light, Vec3(1), haze};
    };
    switch (mood) {
        // Day shares the return at the end, which also serves a value outside the enum.
        case Mood::Day:
            break;
        case Mood::Evening:
            return look(HexColour(0x7C6BEA), HexColour(0xFFD2B0), {1.06f, 0.90f, 0.86f});
        case Mood::UnderWater:
            return look(HexColour(0x1C7FD6), HexColour(0x8FE6F2), {0.72f, 0.98f, 1.10f});
        case Mood::Night:
            return look(HexColour(0x2A1F6B), HexColour(0x7A62D0), {0.60f, 0.60f, 0.98f}, 0);
        case Mood::Studio: {
            auto studio = look(HexColour(0x6FB4FF), HexColour(0xDCEBFF), Vec3(1));
            studio.skyFoot = 0, studio.mistStart = 1.1f, studio.mistGrowth = 1;
            return studio;
        }
    }
    return look(HexColour(0x5BB8F5), HexColour(0xD6EFFF), Vec3(1));
}

SkyLook Sky::Look() const {
    auto look = SkyLook::Of(mood);
    if (top) look.top = Squared(*top);
    if (horizon) look.horizon = Squared(*horizon);
    if (light) look.light = Squared(*light);
    if (haze) look.haze = *haze;
    look.ambient = Squared(ambient);
    return look;
}

// The one that came last counts.
Ref<Sky> Sky::Now() { return skies->empty() ? nullptr : skies->back(); }

SkyLook Sky::Shown() {
    auto now = Now();
    if (!now) return SkyLook::Of(Mood::Day);
    // With no fade under way the look is worked out afresh, so a changed field shows before the
    // next OnFrame.
    return now->fade > 0 && shownSky->IsUnderWay() ? shownSky->Now() : now->Look();
}

void Sky::OnFrame() {
    // Other skies must not touch the shared fade: they would pull it towards their own look and
    // step it again in the same frame.
    if (Now() == this) shownSky->Follow(Look(), fade, Time::Step());
}

void Sky::OnEnabled() {
    // The first one of a scene is there at once.
    if (skies->empty()) *shownSky = {};
    // Shown() has to be read before this sky joins the list, while the old one still counts. It is
    // the start from which the last call fades to the new look.
    shownSky->Follow(skies->empty() ? Look() : Shown(), 0, 0);
    skies->push_back(this);
    shownSky->Follow(Look(), fade, 0);
}
void Sky::OnDisabled() {
    // Read before the erase, since Now() may give another sky afterwards.
    auto shown = Shown();
    std::erase(*skies, this);
    if (skies->empty()) return;
    shownSky->Follow(shown, 0, 0);
    shownSky->Follow(skies->back()->Look(), skies->back()->fade, 0);
}

Ref<Sun> Sun::Now() { return suns->empty() ? nullptr : suns->back(); }
void Sun::OnEnabled() { suns->push_back(this); }
void Sun::OnDisabled() { std::erase(*suns, this); }
void Sun::OnFrame() { _light.Follow(Squared(colour) * intensity, fade, Time::Step()); }
Vec3 Sun::Light() const { return _light.IsUnderWay() ? _light.Now() : Squared(colour) * intensity; }

const std::vector<Lamp*>& Lamp::Live() { return *lamps; }
void Lamp::OnEnabled() {
    // Starts again from black, so that a lamp switched on a second time does not begin with its
    // last light.
    _light = {};
    _light.Follow(Vec3(0), 0, 0);
    _light.Follow(Squared(colour) * intensity, fade, 0);
    lamps->push_back(this);
}
void Lamp::OnDisabled() { std::erase(*lamps, this); }
void Lamp::OnFrame() { _light.Follow(Squared(colour) * intensity, fade, Time::Step()); }
Vec3 Lamp::Light() const { return _light.IsUnderWay() ? _light.Now() : Squared(colour) * intensity; }

}

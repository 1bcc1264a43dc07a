#pragma once
#include "engine/describe/Type.h"
#include "engine/drawing/Fading.h"
#include "engine/object/Layers.h"
#include "engine/object/Component.h"

namespace Engine {

enum class Mood { Day, Evening, UnderWater, Night, Studio };
DESCRIBE_ENUM(Mood, Day, Evening, UnderWater, Night, Studio)

/// All that a mood changes, as the shaders take it: colours are squared.
struct SkyLook {
    Vec3 top{0}, horizon{0}, light{1}, ambient{1};
    /// Of the sun, in the sky and before what is seen.
    float haze = 1;
    /// Where the sky's gradient begins, in screen heights above the horizon; where mist begins and how quickly it
    /// grows, both in distances of the subject.
    float skyFoot = -0.16f, mistStart = 1.15f, mistGrowth = 0.35f;

    static SkyLook Of(Mood mood);
    bool operator==(const SkyLook&) const = default;
    SkyLook operator*(float part) const {
        return {top * part,  horizon * part, light * part,     ambient * part,
                haze * part, skyFoot * part, mistStart * part, mistGrowth * part};
    }
    SkyLook operator+(const SkyLook& b) const {
        return {top + b.top,   horizon + b.horizon, light + b.light,         ambient + b.ambient,
                haze + b.haze, skyFoot + b.skyFoot, mistStart + b.mistStart, mistGrowth + b.mistGrowth};
    }
};

/// The sky over a scene and the mood of its light; without one it is day.
///
///     Sky: {mood: Evening, haze: 0}
///
/// With `fade` all changes are soft, also the change to another sky that is switched on and off again:
///
///     - {name: Sunset, active: false, Sky: {mood: Evening, fade: 4}}
class Sky : public Component {
public:
    Mood mood = Mood::Day;
    /// Instead of the mood's own: both colours, the tint of all light, and how much the sun blurs, from 0 to 1.
    std::optional<Colour> top, horizon, light;
    std::optional<float> haze;
    /// Colours the light that comes from all sides.
    Colour ambient;
    /// In how many seconds the picture follows a change.
    float fade = 0;

    /// For buttons and other events.
    void SetMood(Mood value) { mood = value; }
    SkyLook Look() const;

    static Ref<Sky> Now();
    /// What is seen now.
    static SkyLook Shown();
    void OnFrame() override;
    DESCRIBE(Sky, (Component), mood, top, horizon, light, haze, ambient, fade, SetMood)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// The sun: it shines along its object's forward axis. Without one it shines over the viewer's right
/// shoulder.
///
///     Sun: {area: 30}
class Sun : public Component {
public:
    Colour colour;
    float intensity = 1;
    /// How wide the place is, round what the camera looks at, in which things throw sharp shadows; in metres.
    float area = 14;
    /// Whether the object's own direction counts.
    bool aimed = false;
    /// In how many seconds its light follows a change.
    float fade = 0;

    void SetIntensity(float value) { intensity = value; }
    /// Its colour squared, times the intensity.
    Vec3 Light() const;

    static Ref<Sun> Now();
    void OnFrame() override;
    DESCRIBE(Sun, (Component), colour, intensity, area, aimed, fade, SetIntensity)

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Fading<Vec3> _light;
};

/// A lamp that lights what is near it, or a spotlight that shines along its object's forward axis. The four that
/// matter most to what the camera looks at are drawn; they throw no shadows.
///
///     - {name: Pink, at: {position: [0, 4, 0], turn: [90, 0, 0]}, Lamp: {colour: FF7FB0, angle: 40, reach: 8}}
class Lamp : public Component {
public:
    Colour colour;
    float intensity = 1;
    /// How far it shines, in metres.
    float reach = 5;
    /// How wide a spotlight's beam is, in degrees; 360 shines all round.
    float angle = 360;
    /// In how many seconds its light follows a change. One that is switched on fades in too.
    float fade = 0;
    /// What it shines on.
    LayerMask layers;

    void SetColour(Colour value) { colour = value; }
    void SetIntensity(float value) { intensity = value; }
    Vec3 Light() const;

    static const std::vector<Lamp*>& Live();
    void OnFrame() override;
    DESCRIBE(Lamp, (Component), colour, intensity, reach, angle, fade, layers, SetColour, SetIntensity)

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Fading<Vec3> _light;
};

}

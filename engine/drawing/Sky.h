#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Engine {

enum class Mood { Day, Evening, UnderWater, Night, Studio };
DESCRIBE_ENUM(Mood, Day, Evening, UnderWater, Night, Studio)

/// The sky over a scene and the mood of its light; without one it is day.
///
///     Sky: {mood: Evening}
class Sky : public Component {
public:
    Mood mood = Mood::Day;
    /// Instead of the mood's own.
    std::optional<Colour> top, horizon;
    /// Colours the light that comes from all sides.
    Colour ambient;

    static Ref<Sky> Now();
    DESCRIBE(Sky, (Component), mood, top, horizon, ambient)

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

    static Ref<Sun> Now();
    DESCRIBE(Sun, (Component), colour, intensity, area, aimed)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}

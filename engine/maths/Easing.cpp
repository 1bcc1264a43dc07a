/*
 * Computes easing curves from one beginning shape per family; the Out and InOut forms are that
 * shape turned round or joined in halves.
 */
#include "engine/maths/Easing.h"

#include <cmath>

namespace Engine {

namespace {

float FallAndBounce(float t) {
    struct Arc {
        float end, middle, height;
    };
    // Each arc is a parabola with its lowest point at middle / 11. The first reaches 1 at 4/11;
    // the next dips to 0.75 and is back at 1 at 8/11.
    for (auto arc : {Arc{4, 0, 0}, Arc{8, 6, 0.75f}, Arc{10, 9, 0.9375f}, Arc{12, 10.5f, 0.984375f}})
        if (t * 11 < arc.end) return 7.5625f * (t - arc.middle / 11) * (t - arc.middle / 11) + arc.height;
    return 1;
}

float ThereAndBackAndThere(float t) {
    float legs = 3 * t;
    return legs <= 1 ? legs : legs <= 2 ? 2 - legs : legs - 2;
}

/// How each family begins; its other forms are made of that.
float In(int family, float t) {
    // The cases follow the order of the families in Easing.
    switch (family) {
        case 0: return 1 - std::cos(t * 1.57079633f);
        case 1: return t * t;
        // The formula would give 2^-10 at 0, not 0.
        case 2: return t * t * t;
        case 3: return t <= 0 ? 0 : std::exp2(10 * (t - 1));
        // Dips below zero first: about -0.088 at 0.5.
        case 4: return t * t * (2.70158f * t - 1.70158f);
        case 5: return 1 - FallAndBounce(1 - t);
        default: return ThereAndBackAndThere(t * t);
    }
}

}

float Ease(Easing easing, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    if (easing == Easing::Linear) return t;
    if (easing == Easing::Flash) return ThereAndBackAndThere(t);
    // Works because each family lists In, Out and InOut in turn after Linear. InOutQuad is 6, so
    // family 1 and form 2.
    int family = (int(easing) - 1) / 3, form = (int(easing) - 1) % 3;
    if (form == 0) return In(family, t);
    if (form == 1) return 1 - In(family, 1 - t);
    // InOutQuad gives 0.125 at 0.25 and 0.875 at 0.75.
    return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
}

}

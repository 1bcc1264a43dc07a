#pragma once
#include "engine/describe/Type.h"

namespace Engine {

/// How a change gathers and loses speed: In begins gently, Out ends gently.
enum class Easing {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InExpo, OutExpo, InOutExpo,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
    InFlash, OutFlash, InOutFlash,
    Flash,
};
DESCRIBE_ENUM(Easing, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
              InExpo, OutExpo, InOutExpo, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, InFlash,
              OutFlash, InOutFlash, Flash)

/// From 0 at 0 to 1 at 1. Back goes a little beyond on the way, Flash there, back and there again.
float Ease(Easing easing, float t);

}

#include "core/effects/MotionEffects.h"

#include "engine/time/Time.h"

namespace Common::Components {

void ObjectWobbler::OnFrame() {
    if (Time::Scale() == 0) return;
    float s = float(std::sin(Time::Seconds()));
    Object().SetPosition(Object().Position() + s * Vec3(_xWobbleSpeed * _xWobbleDistance,
                                                        _yWobbleSpeed * _yWobbleDistance,
                                                        _zWobbleSpeed * _zWobbleDistance));
}

REGISTER_TYPE(ObjectWobbler)

}

namespace Kelvex::Common::Effects {

REGISTER_TYPE(ForcedFocus)

}

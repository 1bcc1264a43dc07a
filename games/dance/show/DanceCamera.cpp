#include "games/dance/show/DanceCamera.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::Dance {

namespace {
/// A metre a second.
Vec3 Approach(Vec3 from, Vec3 to) {
    float way = glm::distance(from, to), step = Time::Step();
    return way <= step ? to : from + (to - from) * (step / way);
}
}

void DanceCamera::SetFocus(SceneObject& dancer) {
    // It need not come out of the dancer first.
    if (!_dancer) _focus = TargetFocus(), _position = TargetPosition();
    _dancer = dancer;
}

void DanceCamera::OnLateFrame() {
    if (!_dancer) return;
    _focus = Approach(_focus, TargetFocus());
    _position = Approach(_position, TargetPosition());
    Object().SetPosition(_dancer->Position() + _position);
    Object().LookAt(_dancer->Position() + _focus);
}

REGISTER_TYPE(DanceCamera)

}

#include "games/dance/show/DanceCamera.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Dance {

void DanceCamera::SetFocus(SceneObject& dancer) {
    // It need not come out of the dancer first.
    if (!_dancer) _focus = TargetFocus(), _position = TargetPosition();
    _dancer = dancer;
}

void DanceCamera::OnLateFrame() {
    if (!_dancer) return;
    // A metre a second.
    _focus = MoveTowards(_focus, TargetFocus(), Time::Step());
    _position = MoveTowards(_position, TargetPosition(), Time::Step());
    Object().SetPosition(_dancer->Position() + _position);
    Object().LookAt(_dancer->Position() + _focus);
}

REGISTER_TYPE(DanceCamera)

}

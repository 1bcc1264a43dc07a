/*
 * Works out a wished place and a point to look at from the target, lets both trail softly, then
 * pulls the place in towards the target where a wall is in the way.
 */
#include "engine/camera/FollowCamera.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/physics/Questions.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(FollowCamera)

void FollowCamera::OnLateFrame() {
    if (!target) return;
    Vec3 ahead = target->Forward();
    // Level, so that a thing that tips up or down doesn't swing the camera over or under it.
    ahead.y = 0;
    Quat turn = turnsAlong && looks ? LookRotation(ahead) : Quat(1, 0, 0, 0);
    Vec3 place = target->Position() + turn * offset, seen = target->Position() + turn * looksAt;
    if (!std::exchange(_known, true)) {
        _place = place, _seen = seen, _share = 1;
        _speed = _seenSpeed = Vec3(0);
    } else if (Time::Step() > 0) {
        _place = Follow(_place, place, _speed, lag, Time::Step());
        _seen = Follow(_seen, seen, _seenSpeed, lag / 2, Time::Step());
    }
    if (!looks) return Object().SetPosition(_place);

    // In front of a wall at once, and back again softly.
    // What counts is the way from the thing itself, also when the camera looks past it.
    Vec3 from = _seen - turn * Vec3(looksAt.x, 0, looksAt.z), way = _place - from;
    float length = glm::length(way), share = 1;
    constexpr float room = 0.2f;
    if (length > 1e-3f) {
        auto wall = Solid::Ball(from, room, way / length, length, {.layers = walls, .except = target.Get()});
        // A wall 2 metres along a way of 5 gives 0.4; the floor of 0.05 keeps the eye off the
        // point it measures from.
        if (wall) share = std::max(wall->distance / length, 0.05f);
    }
    if (share < _share) _share = share, _shareSpeed = 0;
    else if (Time::Step() > 0) _share = Follow(_share, share, _shareSpeed, 0.3f, Time::Step());
    Object().SetPosition(from + way * _share);
    Object().LookAt(_seen);
}

}

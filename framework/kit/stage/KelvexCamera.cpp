/*
 * The camera is placed once a frame, after the other movement. OnLateFrame first swings the
 * direction behind the followed object, then shortens the distance if Hit finds something between,
 * then aims, and last pushes the camera out of nearby things.
 */
#include "framework/kit/stage/KelvexCamera.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "framework/kit/stage/Stage.h"

using namespace Engine;
using namespace Kelvex::GamesFramework::Stage;

REGISTER_TYPE(KelvexCamera)

namespace {
/// All but the layer that questions pass over.
const LayerMask solids = ~(1u << Layers::Unprobed);
}

void KelvexCamera::OnCreated() {
    _camera = Object().FindBelow<Camera>(Also::Inactive);
    // The child camera must exist by now, or the near plane stays at 0.
    if (_camera) _nearClipPlane = _camera->nearest;
}

Vec3 KelvexCamera::CameraLookAtPosition() const { return _following->Position() + Vec3(0, _cameraHeight, 0); }

std::optional<Hit> KelvexCamera::Hit() const {
    return Raycaster::ClosestObject(CameraLookAtPosition(), _cameraAngle, _cameraDist, solids, TriggerInteraction::Ignore);
}

Vec3 KelvexCamera::Swing(Vec3 direction, Vec3 towards) {
    // In even steps, so that it goes the same way on quick and on slow devices.
    constexpr float step = 1 / 30.0f;
    for (float left = Time::Step(); left > 1e-5f; left -= step) {
        Vec3 n = Normalise(direction);
        // The bracket is the sine of the angle between two level directions of length 1, and its
        // sign picks the shorter way round. The last step may be a part: 0.05 seconds make one
        // whole step and a half one.
        float turn = DAMPING * (n.z * towards.x - n.x * towards.z) * std::min(left / step, 1.0f);
        direction = glm::angleAxis(glm::radians(turn), Vec3(0, 1, 0)) * direction;
    }
    return direction;
}

void KelvexCamera::OnLateFrame() {
    if (!_following) return;
    _cameraAngle = Swing(_cameraAngle, -_following->Forward());
    Vec3 seen = CameraLookAtPosition();
    auto hit = Hit();
    // With a distance of 5 and a wall at 3, this is 5 - 3 + 0.1 = 2.1, which leaves the camera 2.9
    // away.
    float closer = hit ? _cameraDist - hit->distance + COLLISION_RADIUS : 0;
    closer = std::clamp(closer, 0.0f, std::max(_cameraDist - _nearClipPlane, 0.0f));
    Object().SetPosition(seen + Normalise(_cameraAngle) * (_cameraDist - closer));
    Object().LookAt(seen);
    // The pitch comes after LookAt, which sets the rotation anew.
    if (desiredPitch) Object().Turn({*desiredPitch, 0, 0});
    Vec3 place = Object().Position();
    // This moves the camera without aiming again, so its view shifts but does not turn.
    Object().SetPosition(place + KelvexPhysics::GetOffsetToAvoidCollisions(place, COLLISION_RADIUS, solids,
                                                                          TriggerInteraction::Ignore));
}

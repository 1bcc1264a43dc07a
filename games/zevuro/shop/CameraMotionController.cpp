/*
 * Places the camera behind the learner's trolley after everything else has moved. The start of a
 * question or of driving begins a glide to another distance, which OnLateFrame carries on for a
 * second; then it swings the angle round, shortens the distance where a ray meets something, and
 * looks at the trolley.
 */
#include "games/zevuro/shop/CameraMotionController.h"

#include "engine/camera/Camera.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Vectors.h"
#include "engine/physics/Questions.h"
#include "engine/time/Time.h"
#include "framework/kit/stage/KelvexCamera.h"
#include "games/zevuro/ZeVuroMultiplayer.h"

namespace Kelvex::Games::ZeVuro {

void CameraMotionController::Glide(float distance) {
    // Starts from where the camera is now, so a glide that begins during another doesn't jump.
    _from = CameraDist;
    _to = distance;
    _movementProgress = 0;
}

void CameraMotionController::OnLateFrame() {
    if (_movementProgress < 1) {
        _movementProgress += Time::Step();
        CameraDist = SmoothStep(_from, _to, _movementProgress);
    }
    if (!_multiplayer->MyCart) return;
    auto& trolley = _multiplayer->MyCart->Object();
    _cameraAngle = KelvexCamera::Swing(_cameraAngle, trolley.Forward());
    Vec3 from = trolley.Position() + Vec3(0, _cameraHeight, 0), along = Normalise(_cameraAngle);
    auto hit = Solid::Ray(from, along, CameraDist);
    Object().SetPosition(from + along * (hit ? hit->distance - KelvexCamera::COLLISION_RADIUS : CameraDist));
    Object().LookAt(trolley.Position() + Vec3(0, 1, 0));
    // For a question the eye sinks, and as it looks down, it goes backwards, too: not through a wall.
    Vec3 eye = Camera::Main()->Object().Position(), way = Normalise(eye - from);
    if (auto wall = Solid::Ray(from, way, glm::distance(eye, from)))
        Object().SetPosition(Object().Position() + wall->point - way * KelvexCamera::COLLISION_RADIUS - eye);
}

REGISTER_TYPE(CameraMotionController)

}

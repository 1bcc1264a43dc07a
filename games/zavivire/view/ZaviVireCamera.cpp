/*
 * After the frame's other movement, puts the camera on the ray from the tower's axis through the
 * drone, looking inwards.
 */
#include "games/zavivire/view/ZaviVireCamera.h"

namespace Kelvex::Games::ZaviVire {

void ZaviVireCamera::FollowTarget(SceneObject& target) {
    _protagonist = target;
    SetOn(true);
}

void ZaviVireCamera::OnLateFrame() {
    if (!_protagonist) return;
    Vec3 drone = _protagonist->Position();
    float height = drone.y + _heightOffset;
    Vec3 focus = ViewpointForObject(_focus->Position(), height), outward = ViewpointForObject(drone, height) - focus;
    // Straight above or below the focus there is no direction to normalise, so the camera stays
    // where it was.
    if (outward == Vec3(0)) return;
    Object().SetPosition(focus + glm::normalize(outward) * _distance);
    Object().LookAt(focus);
}

REGISTER_TYPE(ZaviVireCamera)

}

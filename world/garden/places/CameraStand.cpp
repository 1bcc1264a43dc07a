/*
 * Copies this object's position, rotation and lens values to its camera on enabling and in each
 * late frame, so changes made to the camera earlier are overwritten.
 */
#include "world/garden/places/CameraStand.h"

namespace Kelvex::Games::Garden {

void CameraStand::Hold() {
    if (!camera) return;
    camera->Object().SetPosition(Object().Position());
    camera->Object().SetRotation(Object().Rotation());
    camera->fieldOfView = fieldOfView;
    camera->portraitFieldOfView = portraitFieldOfView;
    camera->subjectDistance = subjectDistance;
}

REGISTER_TYPE(CameraStand)

}

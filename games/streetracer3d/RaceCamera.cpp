/*
 * Registers the camera that follows a car; the following is in the header.
 */
#include "games/streetracer3d/RaceCamera.h"

namespace Kelvex::Games::StreetRacer3D {
REGISTER_TYPE(RaceCamera)
}

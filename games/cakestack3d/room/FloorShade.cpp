/*
 * Late in each frame sets its object's height to the floor's, keeping x and z.
 */
#include "games/cakestack3d/room/FloorShade.h"

namespace Kelvex::Games::CakeStack3D {

void FloorShade::OnLateFrame() {
    Vec3 place = Object().Position();
    place.y = _borders->GetWorldFloorPoint(0, 0).y;
    Object().SetPosition(place);
}

REGISTER_TYPE(FloorShade)

}

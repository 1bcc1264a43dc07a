/*
 * Places and turns a line's object first, since its points are then worked out in its own space.
 */
#include "games/zirizizuri/board/BoardLine.h"

namespace Kelvex::Games::ZirizIzuri {

void ShowLine(Line& line, Vec3 from, Vec3 to) {
    auto& object = line.Object();
    object.SetPosition(from);
    object.LookAt(to);
    Vec3 end = object.PointToLocal(to);
    line.points = {Vec3(0), end * 0.1f, end * 0.8f, end};
    line.SetOn(true);
}

}

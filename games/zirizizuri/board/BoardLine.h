#pragma once
#include "engine/drawing/Ribbon.h"

namespace Kelvex::Games::ZirizIzuri {
using namespace Engine;

/// Lays a line from one point of the world to another and shows it.
void ShowLine(Line& line, Vec3 from, Vec3 to);

}

#pragma once
#include "engine/maths/Maths.h"

/// Where a finger, or the mouse, is in the kitchen. Pointers are numbered as in `PointerEvent`.
namespace Kelvex::Games::VazuRudode::MousePositionInWorld {

/// How far before the camera.
constexpr float MOUSE_END_POSITION = 30;

bool IsHeld(int pointer);
Engine::Vec3 GetWorldPosition(int pointer = -1);

}

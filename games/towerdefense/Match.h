#pragma once
#include "engine/routines/Routine.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

/// Whether other children's devices take part.
bool IsTogether();

/// Lets so many seconds of the match pass. Alone it stands still while the child pauses; with others it never does, however
/// slow a device is: `co_await Pass(0.5f)`.
Waits::Awaiter Pass(float seconds);

}

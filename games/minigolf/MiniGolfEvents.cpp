/*
 * Looks up the scene's event hub anew at each call, even if inactive.
 */
#include "games/minigolf/MiniGolfEvents.h"

#include "engine/object/World.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfEvents)

Ref<MiniGolfEvents> MiniGolfEvents::Instance() { return World::Now().Find<MiniGolfEvents>(Also::Inactive); }

}

/*
 * Hands out the BounceGameEvents that was created last; its OnCreated has to run before anyone can
 * subscribe.
 */
#include "games/davezuro/BounceGameEvents.h"

#include "engine/base/ProcessWide.h"

namespace Kelvex::Games::DaveZuro {

namespace {
ProcessWide<Ref<BounceGameEvents>> theEvents;
}

Ref<BounceGameEvents> BounceGameEvents::Instance() { return *theEvents; }
void BounceGameEvents::OnCreated() { *theEvents = this; }

REGISTER_TYPE(BounceGameEvents)

}

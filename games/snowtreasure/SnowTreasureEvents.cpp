/*
 * Keeps the events component created last where Instance finds it, so others must ask after its
 * OnCreated has run.
 */
#include "games/snowtreasure/SnowTreasureEvents.h"

#include "engine/base/ProcessWide.h"

namespace Kelvex::Games::SnowTreasure {

namespace {
ProcessWide<Ref<SnowTreasureEvents>> theEvents;
}

Ref<SnowTreasureEvents> SnowTreasureEvents::Instance() { return *theEvents; }
void SnowTreasureEvents::OnCreated() { *theEvents = this; }

REGISTER_TYPE(SnowTreasureEvents)

}

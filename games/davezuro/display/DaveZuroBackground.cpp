/*
 * Runs the inherited Setup whenever onLevelGenerated is raised, so the background fits the new
 * stalk.
 */
#include "games/davezuro/display/DaveZuroBackground.h"

#include "games/davezuro/BounceGameEvents.h"

namespace Kelvex::Games::DaveZuro {

void DaveZuroBackground::OnStarted() { BounceGameEvents::Instance()->onLevelGenerated.Add({this, &DaveZuroBackground::Setup}); }

REGISTER_TYPE(DaveZuroBackground)

}

/*
 * Passes clicks on its object's button on as onRefreshButtonPressed, so the button needn't know
 * who reacts.
 */
#include "games/davezuro/display/BounceRefreshButton.h"

#include "core/log/EditorDebug.h"
#include "games/davezuro/BounceGameEvents.h"

namespace Kelvex::Games::DaveZuro {

void BounceRefreshButton::OnCreated() {
    // Without a Button on the object, a warning is logged and nothing is hooked up.
    if (auto button = Object().Find<Button>()) button->onClick.Add({this, [] { BounceGameEvents::Instance()->onRefreshButtonPressed(); }});
    else ::Common::EditorDebug::LogWarning("Button component could not be found for BounceRefreshButton on " + Object().Name());
}

REGISTER_TYPE(BounceRefreshButton)

}

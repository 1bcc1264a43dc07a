#pragma once
#include "tools/pack/Expander.h"

namespace Pack {

/// Turns `at:` of the interface's objects into the fields of their rectangles. An object is one of the interface
/// when it has a component that needs a rectangle, stands below one that does, or says so with its `at:`.
void PlaceRectangles(Thing& thing, Faults& faults);

}

#pragma once
#include <string>

#include "engine/ui/Rectangle.h"

namespace Kelvex::Core::Input {

/// What was typed on the device's keyboard in this frame, for a part of the interface that answers to keys. It is nothing
/// while a message lies over that: keys reach no further than fingers do.
std::string TypedTextFor(const Engine::SceneObject& element);

}

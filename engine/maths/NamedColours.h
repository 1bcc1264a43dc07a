#pragma once
#include <map>
#include <string>

#include "engine/maths/Maths.h"

namespace Engine {

/// Colours that content may call by name: whoever decides on one adds it, before `main` begins.
std::map<std::string, Colour, std::less<>>& NamedColours();

}

#pragma once
#include <vector>

#include "engine/maths/Maths.h"

namespace Kelvex::Games {

/// Yellow, blue, violet and red: the same child has the same colour in the lobby, in every game and on the table at the
/// end. Players are counted from 0; content writes `colour: player 0`.
const std::vector<Engine::Colour>& PlayerColours();
Engine::Colour PlayerColour(int player);

}

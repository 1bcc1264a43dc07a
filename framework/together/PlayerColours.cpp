/*
 * Holds the players' colours and registers them by name at start-up.
 */
#include "framework/together/PlayerColours.h"

#include "engine/maths/Colours.h"
#include "engine/maths/NamedColours.h"

namespace Kelvex::Games {

using Engine::Colour, Engine::HexColour;

namespace {
const bool areNamed = [] {
    for (std::size_t i = 0; i < PlayerColours().size(); ++i) Engine::NamedColours()["player " + std::to_string(i)] = PlayerColours()[i];
    return true;
}();
}

const std::vector<Colour>& PlayerColours() {
    // Built on the first call, so it is ready when areNamed asks during start-up.
    static const std::vector<Colour> colours{HexColour(0xFFCB3D), HexColour(0x3E9DF5), HexColour(0x8A63E8), HexColour(0xF6455D)};
    return colours;
}

// Throws for numbers outside 0 to 3.
Colour PlayerColour(int player) { return PlayerColours().at(std::size_t(player)); }

}

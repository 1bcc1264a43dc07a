/*
 * Holds one shared table, built on first call so that static initialisers can fill it.
 */
#include "engine/maths/NamedColours.h"

namespace Engine {

std::map<std::string, Colour, std::less<>>& NamedColours() {
    static std::map<std::string, Colour, std::less<>> colours;
    return colours;
}

}

/*
 * Registers the types that tag scene objects, without behaviour of their own.
 */
#include "games/bubblegum3d/levels/LevelMarks.h"

namespace Kelvex::Games::Bubblegum3D {

REGISTER_TYPE(CandySpawner)
REGISTER_TYPE(CandyDestructionObject)
REGISTER_TYPE(LoadLevelButton)

}

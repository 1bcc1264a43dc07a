#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::SnowTreasure {
class Player;
}

namespace Kelvex::Games::SnowTreasure::InputModules {
using namespace Engine;

/// Says where a player wants to go.
class InputModule : public Component {
public:
    Ref<Player> player;
    /// -1 is towards the heap, 1 is home, 0 stays.
    int VerticalInput() const { return _verticalInput; }

protected:
    int _verticalInput = 0;
    DESCRIBE(InputModule, (Component))
};

/// For those whose steps come from another device.
class RemoteInputModule : public InputModule {
    DESCRIBE(RemoteInputModule, (InputModule))
};

}

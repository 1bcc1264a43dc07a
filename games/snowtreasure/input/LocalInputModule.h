#pragma once
#include "games/snowtreasure/input/InputModule.h"

namespace Kelvex::Games::SnowTreasure {
class SnowTreasureMouseInput;
}

namespace Kelvex::Games::SnowTreasure::InputModules {

/// The child on this device: by keys where there are some, else by holding a finger where it wants to go.
class LocalInputModule : public InputModule {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    int UserInput() const;
    Ref<SnowTreasureMouseInput> _mousePosInput;
    DESCRIBE(LocalInputModule, (InputModule))
};

}

#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// A picture for each shot that is left.
class ShotsAvailableCounter : public Component {
public:
    void DisplayShotsAvailable(int shots);

private:
    Ref<SceneObject> _shotVisualisation;
    std::vector<Ref<SceneObject>> _displayedShots;
    DESCRIBE(ShotsAvailableCounter, (Component), _shotVisualisation)
};

}

#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::BoatRace {
using namespace Engine;

/// For a scene that begins without asking whether the child is ready.
class LobbyDestroyer : public Component {
public:
    void OnStarted() override;
    DESCRIBE(LobbyDestroyer, (Component))
};

}

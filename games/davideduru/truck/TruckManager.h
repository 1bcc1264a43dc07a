#pragma once
#include "engine/drawing/Renderer.h"
#include "games/davideduru/truck/TruckMovement.h"

namespace Kelvex::Games::DavidEduru {

/// Sends the truck in again, in another colour and from either side, once it has left.
class TruckManager : public Component {
public:
    void InitializeTruck();
    /// Every frame of a play phase.
    void RespawnTruck();

private:
    Ref<TruckMovement> truck;
    /// What is painted.
    Ref<Renderer> truckRenderer;
    /// From edge to edge.
    Ref<BoxCollider> gameplayZone;
    std::vector<Colour> truckColors;
    DESCRIBE(TruckManager, (Component), truck, truckRenderer, gameplayZone, truckColors)
};

}

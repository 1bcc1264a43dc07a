/*
 * Places the truck on a random edge of the field, facing inwards and freshly painted, and does so
 * again once it has left.
 */
#include "games/davideduru/truck/TruckManager.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::DavidEduru {

void TruckManager::InitializeTruck() {
    if (!truckColors.empty())
        truckRenderer->OwnMaterial().Set("_Color",
                                         GamesFramework::Utils::RandomExtension::RandomItem(truckColors));
    auto zone = gameplayZone->WorldBounds();
    Vec3 position = truck->Object().Position();
    bool fromRight = Random::Float() < 0.5f;
    // From the right edge it drives with -1, from the left with 1, so it crosses the field.
    position.x = fromRight ? zone.Max().x : zone.Min().x;
    truck->SetPosition(position, fromRight ? -1 : 1);
}

void TruckManager::RespawnTruck() {
    auto zone = gameplayZone->WorldBounds();
    float x = truck->Object().Position().x;
    // The edge itself counts as inside, so a truck just placed there isn't placed again.
    if (x < zone.Min().x || x > zone.Max().x) InitializeTruck();
}

REGISTER_TYPE(TruckManager)

}

/*
 * Shuffles a copy of the places and fills the first _quantity with copies of random templates.
 */
#include "games/zevuro/shop/RandomSpawner.h"

#include "framework/game/Kit.h"

namespace Kelvex::Games::ZeVuro {

void RandomSpawner::OnStarted() {
    auto places = _spawns;
    Shuffle(places);
    // Less than 0 counts as 0, and too many as all places.
    places.resize(std::min(places.size(), std::size_t(std::max(_quantity, 0))));
    for (auto& place : places) {
        auto& thing = Copy(*RandomItem(_templates), place.Get());
        thing.SetLocalPosition(Vec3(0));
        thing.SetLocalRotation({1, 0, 0, 0});
    }
}

REGISTER_TYPE(RandomSpawner)

}

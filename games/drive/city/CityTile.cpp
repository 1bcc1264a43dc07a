#include "games/drive/city/CityTile.h"

#include "engine/random/Random.h"
#include "framework/kit/buildings/DrawAsOne.h"

namespace Kelvex::Games::Drive {

void CityTile::OnStarted() {
    if (Random::Float() < _furnishingProbability) Furnish();
    DrawAsOne(Object());
}

void CityTile::Furnish() {
    for (std::size_t i = 0; i < furniture.size() && i < slots.size(); ++i)
        if (Random::Float() < 1.0f / float(furniture.size())) Copy(*furniture[i], slots[i].Get());
}

REGISTER_TYPE(CityTile)
REGISTER_TYPE(CityRoad)

}

/*
 * Decides which sweets count towards a level's result, and gives some of them a random sprite on
 * creation.
 */
#include "games/bubblegum3d/sweets/CandyGameObject.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::Bubblegum3D {

bool CandyGameObject::IsDestructible() const {
    switch (CandyEnum) {
        case CandyObjectEnum::SolidCircle:
        case CandyObjectEnum::SolidRectangle:
        case CandyObjectEnum::SolidSquare:
        case CandyObjectEnum::Bomb: return false;
        // A new kind counts unless it is listed above.
        default: return true;
    }
}

void RandomColorCandyGameObject::OnCreated() {
    // Without a list the sprite from the template stays.
    if (!SpriteList.empty()) Object().Find<SpriteRenderer>()->sprite = GamesFramework::Utils::RandomExtension::RandomItem(SpriteList);
}

REGISTER_TYPE(CandyGameObject)
REGISTER_TYPE(RandomColorCandyGameObject)
REGISTER_TYPE(StripedCandy)
REGISTER_TYPE(DestructibleOnClick)

}

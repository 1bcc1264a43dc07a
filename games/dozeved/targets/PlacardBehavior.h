#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// On a placard: tells when a pod hits it.
class PlacardBehavior : public Component {
public:
    Event<> HitPlacard;
    void OnHitEnter() { HitPlacard(); }
    DESCRIBE(PlacardBehavior, (Component), HitPlacard, OnHitEnter)
};

}

#pragma once
#include "engine/drawing/DrawGroup.h"
#include "games/zavivire/drones/Drone.h"

namespace Kelvex::Games::ZaviVire {

/// On a drone: while it flies between the child and a window to choose, it fades.
class SeenThrough : public Component {
public:
    using Needs = Companions<Drone, DrawGroup>;
    void OnFrame() override;

private:
    bool IsInTheWay() const;

    Ref<ZaviVireGame> _game;
    /// What is left of it, from 0 to 1.
    float _opacity = 0.3f;
    /// In metres, pilot and all.
    float _radius = 1;

    float _speed = 0;
    DESCRIBE(SeenThrough, (Component), _game, _opacity, _radius)
};

}

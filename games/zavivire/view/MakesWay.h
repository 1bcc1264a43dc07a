#pragma once
#include "games/zavivire/drones/Drone.h"

namespace Kelvex::Games::ZaviVire {

/// On a drone: while it hides the child's own one or a window to choose, it gets small.
class MakesWay : public Component {
public:
    using Needs = Companions<Drone>;
    void OnFrame() override;

private:
    bool IsInTheWay() const;

    Ref<ZaviVireGame> _game;
    /// How small, from 0 to 1.
    float _scale = 0.3f;
    /// As far as it reaches with its pilot, in metres.
    float _radius = 1;

    float _speed = 0;
    DESCRIBE(MakesWay, (Component), _game, _scale, _radius)
};

}

#pragma once
#include "games/zirizizuri/tower/BuildableTower.h"

namespace Kelvex::Games::ZirizIzuri {

/// The land round the tower. It sinks as the tower grows, so that the top stays where it is seen.
class MatchTowerPlayField : public Component {
public:
    void OnFrame() override;

private:
    Ref<BuildableTower> Tower;
    /// It is nearly there after about twice as long.
    float SmoothTime = 1;

    Vec3 _velocity{0};
    DESCRIBE(MatchTowerPlayField, (Component), Tower, SmoothTime)
};

}

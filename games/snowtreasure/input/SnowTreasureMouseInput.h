#pragma once
#include "engine/camera/Camera.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

class Player;

/// Leads a child to the height on the screen at which a finger or the mouse is held.
class SnowTreasureMouseInput : public Component {
public:
    void SupplyPlayer(const Ref<Player>& player) { _player = player; }
    /// 1 is home, up the screen.
    int Vertical() const { return _vertical; }

    void OnFrame() override;

private:
    int Read(Vec2 pointer) const;

    /// The main camera, unless set.
    Ref<Camera> cam;
    /// Whether only what is on these layers can be held.
    bool useRaycast = false;
    LayerMask mask;
    Ref<Player> _player;
    int _vertical = 0;
    DESCRIBE(SnowTreasureMouseInput, (Component), cam, useRaycast, mask)
};

}

#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

class ShadowMonster;

/// Fills the first room and knows when the child goes.
class MazeStart : public Component {
public:
    void Activate() { activated = true; }

protected:
    bool activated = false;
    DESCRIBE(MazeStart, (Component))
};

/// The castle's: once for each time that the child begins there, the shadow sets out after it.
class ShadowMazeStart : public MazeStart, public ITriggerEnd {
public:
    void OnTriggerEnd(Contact& contact) override;

private:
    Ref<ShadowMonster> _monster;
    DESCRIBE(ShadowMazeStart, (MazeStart), _monster)
};

}

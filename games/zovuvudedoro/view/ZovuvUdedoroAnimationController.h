#pragma once
#include "engine/animation/Animator.h"

namespace Kelvex::Games::ZovuvUdedoro {
using namespace Engine;

class ZovuvUdedoroGame;
class ZovuvUdedoroTileInputController;

/// Those behind the bed jump at each of their plants, and cheer when they are across. Who has no avatar yet is passed over.
class ZovuvUdedoroAnimationController : public Component {
public:
    void Jump(int playerIndex);
    /// For the first one across, and for all others.
    void CelebrateVictory(int playerIndex);
    void CelebrateFinish(int playerIndex);
    void SadFace(const Ref<Animator>& animator);

    void OnCreated() override;

private:
    Ref<ZovuvUdedoroTileInputController> _tileInput;
    Ref<ZovuvUdedoroGame> _game;
    DESCRIBE(ZovuvUdedoroAnimationController, (Component), _tileInput, _game)
};

}

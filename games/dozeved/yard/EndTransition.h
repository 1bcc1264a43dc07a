#pragma once
#include "engine/drawing/ParticleSystem.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Fountains of flowers when the game is over.
class EndTransition : public Component {
public:
    void BeginEndTransition();

private:
    std::vector<Ref<ParticleSystem>> _flowerEmitters;
    DESCRIBE(EndTransition, (Component), _flowerEmitters)
};

}

#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// Gives a small ball that is always looked at a rounder outline than things of its size have.
class SmoothBall : public Component {
public:
    void OnCreated() override;
    DESCRIBE(SmoothBall, (Component))
};

}

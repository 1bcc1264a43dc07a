#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

class CakeStack;

/// A hand that shows how a slice is pulled out, to whoever has not found out after a while.
class PullHint : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<CakeStack> _cakeStack;
    /// In seconds: before it comes, for the way, and from one round to the next.
    float _delay = 3, _duration = 1.2f, _round = 2;
    Vec3 _way{2.6f, 0, 0};

    Ref<SpriteRenderer> _hand;
    Vec3 _start{0};
    float _waited = 0;
    DESCRIBE(PullHint, (Component), _cakeStack, _delay, _duration, _round, _way)
};

}

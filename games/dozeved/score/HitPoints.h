#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// The "+ 10" that rises from where a pod popped.
class HitPoints : public Component {
public:
    void SetPoints(int points);
    /// With its parent: at the end of its animation.
    void Destroy();

private:
    /// Half of what a pod can earn at most is an ordinary hit.
    static constexpr int MAX_SCORE = 10;

    Ref<Text> _textMesh;
    DESCRIBE(HitPoints, (Component), _textMesh, Destroy)
};

}

#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// A screen that takes no taps in its first moment: who taps twice does not mean what only the first tap has brought.
class FreshScreen : public Component {
public:
    using Needs = Companions<CanvasGroup>;
    bool IsFresh() const { return !Object().Find<CanvasGroup>()->blocksPointers; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void TakeTaps(bool taken) { Object().Find<CanvasGroup>()->blocksPointers = taken; }
    Animation _moment;
    DESCRIBE(FreshScreen, (Component))
};

}

#pragma once
#include "engine/ui/Layout.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// Lays out what a game counts along the upper edge, from the right, each as large as it is: beside the framework's
/// buttons, and what finds no room there in rows below. `framework/GameScene` has one; its children go there:
///
///     - use: framework/GameScene
///       children: [{name: Height, use: ui/Chip, picture: emoji/balloon, text: 0 m}, {name: Clock, use: core/Clock}]
class CounterRows : public LayoutGroup {
public:
    LayoutWish Measure(int) override { return {}; }
    void Arrange(int axis) override;

private:
    /// How much of the first row the buttons take, from the left.
    float buttons = 268;
    float rowHeight = 60;
    Vec2 spacing{12, 26};
    DESCRIBE(CounterRows, (LayoutGroup), buttons, rowHeight, spacing)
};

}

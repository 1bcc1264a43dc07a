/*
 * Sorts the children into rows by their width, then places each row from the right edge inwards,
 * one axis per call.
 */
#include "framework/game/CounterRows.h"

namespace Kelvex::Games::Common {

void CounterRows::Arrange(int axis) {
    auto size = Box().Size();
    std::vector<std::vector<Rectangle*>> rows(1);
    float room = size.x - buttons;
    for (auto* child : Layout::ChildrenOf(Box())) {
        float width = child->Size().x;
        // Only the first row may stay empty, when its first child doesn't fit beside the buttons.
        // At a width of 800 it has 800 - 268 = 532, so a child of 540 opens the second row and
        // stays there however wide it is.
        if (width > room && (rows.size() == 1 || !rows.back().empty())) {
            rows.emplace_back();
            room = size.x;
        }
        rows.back().push_back(child);
        room -= width + spacing.x;
    }
    float top = size.y;
    for (auto& row : rows) {
        float right = size.x;
        for (auto child = row.rbegin(); child != row.rend(); ++child) {
            auto own = (*child)->Size();
            Layout::Put(**child, axis, axis == 0 ? right - own.x : top - (rowHeight + own.y) / 2, own[axis]);
            right -= own.x + spacing.x;
        }
        top -= rowHeight + spacing.y;
    }
}

REGISTER_TYPE(CounterRows)

}

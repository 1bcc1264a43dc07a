#include "core/ui/lists/LongGrid.h"

namespace Kelvex::ListViews {

int LongGrid::PerLine() const {
    if (columns > 0) return columns;
    float cell = CellWidth(), room = LongList::Across(0).second;
    return std::max(1, int((room + spacing + 0.01f) / (cell + spacing)));
}

std::pair<float, float> LongGrid::Across(int index) const {
    auto [from, room] = LongList::Across(index);
    int perLine = PerLine(), place = index % perLine;
    float cell = CellWidth(), used = float(perLine) * (cell + spacing) - spacing;
    // Of a grid that goes across, the first one stands at the top.
    if (Axis() == 0) place = perLine - 1 - place;
    return {from + (room - used) / 2 + float(place) * (cell + spacing), cell};
}

}

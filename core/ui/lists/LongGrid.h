#pragma once
#include "core/ui/lists/LongList.h"

namespace Kelvex::ListViews {

/// A long list with several items side by side, such as clothes in a shop. All cells are as large as their template.
///
///     - {use: ui/LongList, Clothes: {row: Cell, spacing: 16}}   # as many a line as fit; `columns: 3` for so many
class LongGrid : public LongList {
public:
    /// Items a line; 0 takes as many as fit.
    int columns = 0;

protected:
    int PerLine() const override;
    /// The whole lot of them stands in the middle.
    std::pair<float, float> Across(int index) const override;

private:
    float CellWidth() const { return Rectangle::Of(TemplateFor(0))->SizeDelta()[1 - Axis()]; }
    DESCRIBE(LongGrid, (LongList), columns)
};

}

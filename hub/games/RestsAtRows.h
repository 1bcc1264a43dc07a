#pragma once
#include "engine/ui/ScrollView.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// A scroll view whose content is a grid: once a finger has let it go it glides on to where a row begins, so that none is
/// cut through at the upper edge.
class RestsAtRows : public Component {
public:
    using Needs = Companions<ScrollView>;
    void OnLateFrame() override;

private:
    void GlideToRow(ScrollView& view, float height, int lastRow) const;
    bool _wasDragged = false;
    DESCRIBE(RestsAtRows, (Component))
};

}

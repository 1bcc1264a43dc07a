/*
 * Each late frame, compares every cell's world corners with those of the viewport and switches the
 * cell's first child to match.
 */
#include "hub/games/OnlyInSight.h"

namespace Kelvex::Vovez {

void OnlyInSight::OnLateFrame() {
    auto view = Object().Find<ScrollView>();
    auto window = view->Viewport().WorldCorners();
    auto& cells = view->Content()->Object();
    for (int i = 0; i < cells.ChildCount(); ++i) {
        auto corners = Rectangle::Of(cells.Child(i))->WorldCorners();
        // From the lower left corner clockwise; a little earlier than needed.
        float early = corners[1].y - corners[0].y;
        bool isSeen = corners[1].y > window[0].y - early && corners[0].y < window[1].y + early;
        // The cell itself stays active, so its corners can still be measured.
        auto& inside = cells.Child(i).Child(0);
        if (inside.IsActive() != isSeen) inside.SetActive(isSeen);
    }
}

REGISTER_TYPE(OnlyInSight)

}

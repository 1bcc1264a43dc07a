#include "hub/games/RestsAtRows.h"

#include "engine/ui/Layout.h"

namespace Kelvex::Vovez {

void RestsAtRows::OnLateFrame() {
    auto view = Object().Find<ScrollView>();
    auto grid = view->Content()->Object().Find<GridGroup>();
    float height = grid->CellSize().y + grid->spacing.y;
    float hidden = std::max(0.0f, view->Content()->Size().y - view->Viewport().Size().y);
    // Room for the last rows to come up as well.
    int lastRow = int(std::ceil(hidden / height));
    view->SetRoom(1, {float(lastRow) * height - hidden, 0});
    if (std::exchange(_wasDragged, view->IsDragged()) && !view->IsDragged()) GlideToRow(*view, height, lastRow);
}

void RestsAtRows::GlideToRow(ScrollView& view, float height, int lastRow) const {
    // How far it would glide by itself, in parts of its speed; then how long it may take.
    constexpr float glide = 0.5f, shortest = 0.25f, longest = 1.2f;
    float from = view.Content()->AnchoredPosition().y, speed = view.Speed().y;
    float row = std::clamp(std::round((from + speed * glide) / height), 0.0f, float(lastRow));
    float way = row * height - from;
    // It goes on as quickly as the finger left it.
    float seconds = way * speed > 0 ? std::clamp(3 * way / speed, shortest, longest) : shortest;
    view.GlideTo([x = view.Content()->AnchoredPosition().x, y = row * height] { return Vec2(x, y); }, seconds);
}

REGISTER_TYPE(RestsAtRows)

}

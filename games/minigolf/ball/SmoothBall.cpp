/*
 * Swaps the mesh of the object's Shape, as soon as it is created, for one built at 3500 pixels a
 * metre and without shade.
 */
#include "games/minigolf/ball/SmoothBall.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(SmoothBall)

void SmoothBall::OnCreated() {
    auto shape = Object().Find<Shape>();
    if (!shape) return;
    constexpr float pixelsAMetre = 3500;
    const ShapePart* part = shape.Get();
    auto data = BuildShape({part, 1}, pixelsAMetre);
    // It would roll along with the ball.
    data.shade.clear();
    data.shadeTriangles.clear();
    shape->mesh = std::make_shared<Mesh>(std::move(data));
}

}

/*
 * Paints the sprite as 36 triangles round the centre, with nine points along each corner's arc;
 * without a sprite the plain image paints itself.
 */
#include "core/ui/RoundedImage.h"

#include <cmath>

namespace Kelvex::Core {

using namespace Engine;

void RoundedImage::Paint(Painter& painter) {
    auto picture = GetSprite();
    if (!picture) return Image::Paint(painter);
    auto area = Area(), part = picture->Coordinates();
    std::vector<PaintVertex> vertices;
    std::vector<std::uint32_t> indices;
    auto add = [&](Vec2 at) {
        Vec2 share = (at - Vec2(area.x, area.y)) / area.Size();
        vertices.push_back({at, Vec2(part.x, part.y) + share * part.Size(), Shown()});
    };
    // A fan round its middle.
    add(area.Centre());
    constexpr int steps = 8, corners = 4;
    // At most half the shorter side: a radius of 20 on an area of 30 by 60 becomes 15.
    float round = std::min({radius, area.width / 2, area.height / 2});
    Vec2 inner = area.Size() / 2.0f - round;
    for (int corner = 0; corner < corners; ++corner) {
        // The signs follow the quarter turn that the arc covers: corner 1 runs from 90 to 180
        // degrees, so x is negative and y positive.
        Vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
        for (int i = 0; i <= steps; ++i) {
            float angle = (float(corner) + float(i) / steps) * 1.5707963f;
            add(area.Centre() + side * inner + round * Vec2(std::cos(angle), std::sin(angle)));
        }
    }
    auto last = std::uint32_t(vertices.size() - 1);
    // The last point joins the first again, which closes the fan.
    for (std::uint32_t i = 1; i <= last; ++i) indices.insert(indices.end(), {0, i, i == last ? 1 : i + 1});
    painter.Triangles(picture->texture, vertices, indices);
}

REGISTER_TYPE(RoundedImage)

}

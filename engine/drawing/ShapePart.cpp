/*
 * Reads lists of points from JSON and writes them back, so that shapes can be described by plain
 * numbers.
 */
#include "engine/drawing/ShapePart.h"

namespace Engine {

REGISTER_TYPE(ShapePart)

std::string KindFor<ShapePoints>::Name() const { return "list of points [x, y] or [x, y, z]"; }

void KindFor<ShapePoints>::ReadValue(const Json& data, ShapePoints& points, const Reader& reader) const {
    if (!data.is_array()) Refuse(data);
    points.list.clear();
    for (auto& item : data) {
        Vec3 point(0);
        // Two numbers lie in the plane, with z = 0. They are written back as three: [1, 2] becomes
        // [1, 2, 0].
        if (item.is_array() && item.size() == 2) {
            Vec2 flat(0);
            KindOf<Vec2>().Read(item, &flat, reader);
            point = Vec3(flat, 0);
        } else {
            KindOf<Vec3>().Read(item, &point, reader);
        }
        points.list.push_back(point);
    }
}

Json KindFor<ShapePoints>::WriteValue(const ShapePoints& points, const Writer&) const {
    Json list = Json::array();
    for (Vec3 point : points.list) list.push_back({point.x, point.y, point.z});
    return list;
}

}

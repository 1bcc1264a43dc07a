/*
 * After each frame turns the place of the next roof into angles from the camera, scales them to
 * the interface and shows the compass there while the roof is off the picture or hidden; without a
 * goal the compass is off.
 */
#include "games/glider/flight/GoalPointer.h"

#include <algorithm>

#include "engine/drawing/Screen.h"
#include "engine/maths/Vectors.h"
#include "engine/physics/Questions.h"
#include "engine/ui/Canvas.h"
#include "games/glider/flight/GliderController.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(GoalPointer)

bool GoalPointer::IsClear(Vec3 point) const {
    Vec3 from = _camera->Object().Position(), way = point - from;
    return !Solid::Ray(from, Normalise(way), glm::length(way), {.layers = _walls});
}

void GoalPointer::OnLateFrame() {
    auto* roof = _flight->Goal();
    if (!roof) return _compass->SetActive(false);
    Vec3 goal = roof->At(float(roof->Height()) + _height), seen = _camera->Object().PointToLocal(goal);
    // As one would turn the head: also for what lies behind. Lengths are in units of the interface.
    Vec2 turn(std::atan2(seen.x, seen.z), std::atan2(seen.y, std::max(std::hypot(seen.x, seen.z), 0.1f)));
    Vec2 picture = Vec2(Screen::Now().Size()) / Canvas::PixelsAUnit() / 2.0f, room = Engine::Rectangle::Of(Object())->Size() / 2.0f;
    // Half the field of view reaches the upper edge: with 60 degrees and a half height of 300, 15
    // degrees give 150 units, and a goal straight behind gives 1800.
    Vec2 place = turn * picture.y / glm::radians(_camera->FieldOfView() / 2);
    bool isInPicture = std::abs(place.x) < picture.x && std::abs(place.y) < picture.y;
    _compass->SetActive(!isInPicture || !IsClear(goal));
    // Over a roof that a house hides it points down.
    Vec2 way = isInPicture ? Vec2(0, -1) : place;
    _compass->Needle->Object().SetLocalEuler({0, 0, glm::degrees(std::atan2(way.y, way.x))});
    // Both axes shrink by one factor, which keeps the direction: (1800, 0) in half a room of 400
    // by 300 becomes (400, 0).
    _compass->RectTransform->SetAnchoredPosition(place / std::max({1.0f, std::abs(place.x) / room.x, std::abs(place.y) / room.y}));
}

}

/*
 * Each frame eases the drone's opacity down while it is near the line from the camera to a
 * highlighted window, and otherwise back up.
 */
#include "games/zavivire/view/SeenThrough.h"

#include "engine/camera/Camera.h"
#include "games/zavivire/ZaviVireGame.h"

namespace Kelvex::Games::ZaviVire {

void SeenThrough::OnFrame() {
    auto& group = *Object().Find<DrawGroup>();
    group.opacity = Follow(group.opacity, IsInTheWay() ? _opacity : 1, _speed, 0.1f, Time::Step());
    // Ends the fade at exactly 1, so that the drone is not left almost opaque.
    if (group.opacity > 0.99f) group.opacity = 1;
}

bool SeenThrough::IsInTheWay() const {
    if (Object().Find<Drone>()->IsOwn()) return false;
    const Vec3 middle{0, 0.6f, 0};
    Vec3 eye = Camera::Main()->Object().Position(), drone = Object().Position() + middle - eye;
    return std::ranges::any_of(_game->Choice(), [&](const Ref<Window>& window) {
        Vec3 sight = window->Object().Position() + middle - eye;
        // Only the direction of sight is normalised, so the length of the product is in metres.
        return window->IsHighlighted() && glm::length(glm::cross(glm::normalize(sight), drone)) < _radius;
    });
}

REGISTER_TYPE(SeenThrough)

}

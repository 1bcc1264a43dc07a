/*
 * Each frame eases the drone's scale towards _scale while it covers the own drone or a highlighted
 * window, and otherwise back to 1.
 */
#include "games/zavivire/view/MakesWay.h"

#include "engine/camera/Camera.h"
#include "games/zavivire/ZaviVireGame.h"

namespace Kelvex::Games::ZaviVire {

void MakesWay::OnFrame() {
    constexpr float smoothTime = 0.12f;
    Object().SetLocalScale(Follow(Object().LocalScale().x, IsInTheWay() ? _scale : 1, _speed, smoothTime, Time::Step()));
}

bool MakesWay::IsInTheWay() const {
    // The own drone lies on its own line of sight, at distance 0, and would otherwise always
    // shrink.
    if (Object().Find<Drone>()->IsOwn()) return false;
    const Vec3 middle{0, 0.6f, 0};
    Vec3 eye = Camera::Main()->Object().Position(), drone = Object().Position() + middle - eye;
    auto hides = [&](const SceneObject& seen) {
        Vec3 sight = seen.Position() + middle - eye;
        // Distance of the drone from the line of sight: sight (0, 0, 1) and drone (0.5, 0, 8) give
        // 0.5, which is within a radius of 1.
        return glm::length(glm::cross(glm::normalize(sight), drone)) < _radius;
    };
    if (auto own = _game->OwnDrone(); own && hides(own->Object())) return true;
    return std::ranges::any_of(_game->Choice(), [&](const Ref<Window>& window) { return window->IsHighlighted() && hides(window->Object()); });
}

REGISTER_TYPE(MakesWay)

}

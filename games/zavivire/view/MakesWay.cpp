#include "games/zavivire/view/MakesWay.h"

#include "engine/camera/Camera.h"
#include "games/zavivire/ZaviVireGame.h"

namespace Kelvex::Games::ZaviVire {

void MakesWay::OnFrame() {
    constexpr float smoothTime = 0.12f;
    Object().SetLocalScale(Follow(Object().LocalScale().x, IsInTheWay() ? _scale : 1, _speed, smoothTime, Time::Step()));
}

bool MakesWay::IsInTheWay() const {
    if (Object().Find<Drone>()->IsOwn()) return false;
    const Vec3 middle{0, 0.6f, 0};
    Vec3 eye = Camera::Main()->Object().Position(), drone = Object().Position() + middle - eye;
    return std::ranges::any_of(_game->Choice(), [&](const Ref<Window>& window) {
        Vec3 sight = window->Object().Position() + middle - eye;
        return window->IsHighlighted() && glm::length(glm::cross(glm::normalize(sight), drone)) < _radius;
    });
}

REGISTER_TYPE(MakesWay)

}

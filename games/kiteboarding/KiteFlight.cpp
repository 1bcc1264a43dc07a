/*
 * Places the kite each late frame on a circle round the rider's hands, easing its angle towards
 * the side the rider heads for; at 55 degrees and 6 away it is 4.9 aside and 3.4 above them.
 */
#include "games/kiteboarding/KiteFlight.h"

namespace Kelvex::Games::Kiteboarding {

void KiteFlight::OnStarted() {
    _lines->things = {_oneEnd, _game->Rider()->Object().Below("Bar"), _otherEnd};
    _angle = _lean * _game->Direction();
}

void KiteFlight::OnLateFrame() {
    _angle = Follow(_angle, _lean * _game->Direction(), _angleSpeed, _swingTime, Time::Step());
    auto rider = _rider->Position();
    float angle = glm::radians(_angle), aside = std::sin(angle) * _length;
    Object().SetPosition({rider.x + aside, rider.y * _rises + _handHeight + std::cos(angle) * _length, Object().Position().z});
    Object().SetLocalEuler({0, 0, -_angle * 0.4f});
    auto view = _view->Position();
    _view->SetPosition({rider.x + aside / 2, view.y, view.z});
}

REGISTER_TYPE(KiteFlight)

}

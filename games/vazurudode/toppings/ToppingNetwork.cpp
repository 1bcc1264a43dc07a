/*
 * Puts a topping that the network has made on the cake. OnMade finds its data by the object's
 * name, hangs it on the cake and shakes it, and Land adds it to the cake once the shake is over.
 */
#include "games/vazurudode/toppings/ToppingNetwork.h"

#include "framework/game/Kit.h"
#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/cake/CakeController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(ToppingNetwork)

void ToppingNetwork::OnMade(const Network::Values& values) {
    _cake = World::Now().Find<CakeController>(Also::Inactive);
    _networkView = Object().Find<Network::NetworkView>();
    _toppingData = _cake->Game().GameConfiguration().ToppingMadeFrom(Object().Name());
    // Two may drop the last one at once: the cake is then done before the second one comes.
    auto meantFor = values.empty() ? std::nullopt : values[0].As<int>();
    // Values may be empty, and then the cake number isn't checked. A topping with no data, or with
    // another cake's number, is taken away.
    if (!_toppingData || (meantFor && *meantFor != _cake->CakeNumber())) return _cake->TakeAway(Object());
    Object().SetParent(&_cake->ToppingsAnchor());
    Object().SetLocalRotation({1, 0, 0, 0});
    // A colouring topping hides its first child but keeps its own object, which the shake and its
    // Land callback still need.
    if (_toppingData->IsColouring()) {
        Object().Child(0).SetActive(false);
        _cake->SetCakeColor(_toppingData->Color());
    }
    _audioSource->PlayOneShot(_toppingData->PlacementSFX());
    Animate::Shake(Object(), Animate::Of::Scale, Vec3(0.5f), 0.5f, 5, 90, {.onComplete = {this, &ToppingNetwork::Land}});
}

void ToppingNetwork::Land() {
    // Its cake may be gone by now.
    if (!Object().IsActive()) return;
    if (_networkView->Connection().IsMaster()) _networkView->Take();
    _cake->AddToppingToCake(_toppingData);
}

}

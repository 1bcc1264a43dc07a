#include "games/zevuro/things/CollectablesController.h"

#include "core/language/ScriptLocalization.h"
#include "engine/maths/Rotation.h"
#include "games/zevuro/ZeVuroMultiplayer.h"
#include "games/zevuro/trolley/CartObject.h"

namespace Kelvex::Games::ZeVuro {

void CollectablesController::Collect(CollectableObject& item) {
    if (item.GetState() != CollectableObject::State::Idle) return;
    auto& trolley = *_multiplayer->MyCart;
    if (++_totalCollected == TOTAL_COLLECTABLES) {
        OpenFlaps();
        Object().Find<Network::NetworkView>()->Call(Network::To::Others, "OpenFlaps");
        _checkoutText->SetActive(true);
        trolley.CanFinish = true;
    }
    trolley.SetFlagText(_totalCollected < TOTAL_COLLECTABLES ? SafeString::Format("{0}/{1}", _totalCollected, TOTAL_COLLECTABLES)
                                                             : ScriptLocalization::Games::zevuro_Checkout());
    item.Collect(trolley);
}

void CollectablesController::OnFrame() {
    if (_flapProgress <= 0) return;
    _flapProgress -= Time::Step();
    Quat open = glm::slerp(Quat(1, 0, 0, 0), FromEuler(FLAP_OPEN), std::clamp(1 - _flapProgress, 0.0f, 1.0f));
    for (auto& flap : _checkoutFlaps) flap->SetLocalRotation(open);
}

REGISTER_TYPE(CollectablesController)

}

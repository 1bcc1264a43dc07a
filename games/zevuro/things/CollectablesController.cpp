/*
 * Counts the collected items, writes the count on the trolley's flag and opens the checkout at the
 * twentieth. Collect starts the flaps here and on the other devices, and OnFrame then turns them.
 */
#include "games/zevuro/things/CollectablesController.h"

#include "core/language/ScriptLocalization.h"
#include "engine/language/Language.h"
#include "engine/maths/Rotation.h"
#include "games/zevuro/ZeVuroMultiplayer.h"
#include "games/zevuro/trolley/CartObject.h"

namespace Kelvex::Games::ZeVuro {

namespace {
std::string CountText(int count) { return SafeString::Format("{0}/{1}", count, CollectablesController::TOTAL_COLLECTABLES); }
}

bool CollectablesController::MayFlagSay(const std::string& text) {
    // Stops at 19/20, since with the twentieth item Collect puts the checkout text on the flag
    // instead.
    for (int count = 0; count < TOTAL_COLLECTABLES; ++count)
        if (text == CountText(count)) return true;
    for (auto* language : {"en-GB", "en-US", "cy"})
        if (text == Language::Now().Text("Games/zevuro_Checkout", language)) return true;
    return false;
}

void CollectablesController::Collect(CollectableObject& item) {
    // item.Collect would ignore a second touch as well, but the count would already have gone up.
    if (item.GetState() != CollectableObject::State::Idle) return;
    auto& trolley = *_multiplayer->MyCart;
    // Equality lets this happen once; the count itself goes on past 20.
    if (++_totalCollected == TOTAL_COLLECTABLES) {
        OpenFlaps();
        Object().Find<Network::NetworkView>()->Call(Network::To::Others, "OpenFlaps");
        _checkoutText->SetActive(true);
        trolley.CanFinish = true;
    }
    trolley.SetFlagText(_totalCollected < TOTAL_COLLECTABLES ? CountText(_totalCollected) : ScriptLocalization::Games::zevuro_Checkout());
    item.Collect(trolley);
}

void CollectablesController::OpenFlaps() {
    // Once: they would shut in the face of whoever is on the way through.
    if (!std::exchange(_flapsAreOpen, true)) _flapProgress = 1;
}

void CollectablesController::OnFrame() {
    if (_flapProgress <= 0) return;
    _flapProgress -= Time::Step();
    // With 0.25 left the flaps are three quarters open; the clamp makes the last step, which may
    // end below 0, exactly open.
    Quat open = glm::slerp(Quat(1, 0, 0, 0), FromEuler(FLAP_OPEN), std::clamp(1 - _flapProgress, 0.0f, 1.0f));
    for (auto& flap : _checkoutFlaps) flap->SetLocalRotation(open);
}

REGISTER_TYPE(CollectablesController)

}

/*
 * Listens for key messages while the component is enabled and flips the popup for each Escape
 * reported as Down.
 */
#include "world/garden/ExitPopupController.h"

#include "engine/input/Input.h"

namespace Kelvex::Games::Garden {

using namespace Core::Messaging;

void ExitPopupController::OnEnabled() { MessageBroker::Instance().SubscribeForMessage("Key Pressed", *this); }
void ExitPopupController::OnDisabled() { MessageBroker::Instance().UnsubscribeForMessage("Key Pressed", *this); }

void ExitPopupController::Receive(const Message& message) {
    // Messages of other types fail the cast and are ignored.
    if (auto* pressed = dynamic_cast<const KeyPressMessage*>(&message))
        for (auto& [key, state] : pressed->Keys)
            if (Key(key) == Key::Escape && state == Core::Input::KeyState::Down) TogglePopup(!IsVisible());
}

REGISTER_TYPE(ExitPopupController)

}

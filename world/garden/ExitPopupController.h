/*
 * Opens and closes one scene object as a popup, with that object's own active flag as the record
 * of whether it is open.
 */
#pragma once
#include "core/messaging/MessageBroker.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// Asks whether to leave, when Escape is pressed; pressed again, it goes on.
class ExitPopupController : public Component, public Core::Messaging::ISubscriber {
public:
    bool IsVisible() const { return _myExitPopup->IsActive(); }
    void TogglePopup(bool active) { _myExitPopup->SetActive(active); }

    // Closed from the start, so that the first toggle opens it.
    void OnCreated() override { TogglePopup(false); }
    void OnEnabled() override;
    void OnDisabled() override;
    void Receive(const Core::Messaging::Message& message) override;

private:
    Ref<SceneObject> _myExitPopup;
    DESCRIBE(ExitPopupController, (Component), _myExitPopup, TogglePopup)
};

}

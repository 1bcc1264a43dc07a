#pragma once
#include <memory>
#include <vector>

#include "core/messaging/MessageBroker.h"

namespace Kelvex::Core::Input {
using namespace Engine;

/// One kind of device that is looked at every frame.
class IController {
public:
    virtual ~IController() = default;
    virtual void Initialise(Messaging::MessageBroker& broker) = 0;
    virtual void Update() = 0;
};

/// Publishes what the pointer, the keys and the first finger do as messages, once a frame, so that several
/// components can follow the same input. Once asked for it goes on for the rest of the app's life.
///
///     InputManager::Instance();                                             // from now on
///     MessageBroker::Instance().SubscribeForMessage("Primary Input", *this);
class InputManager {
public:
    static InputManager& Instance();
    InputManager();
    ~InputManager();

private:
    void Update();
    std::vector<std::unique_ptr<IController>> _controllers;
    Ref<UpdateManager> _updates;
};

/// What the primary pointer does in this frame.
struct InputState {
    bool Started = false, Held = false, Released = false;
    static InputState Get();
};

namespace GraphicsRaycasts {

/// Whether a pixel of the screen lies on an element of the interface that takes pointers.
bool OverUI(Vec2 screenPosition);

}

}

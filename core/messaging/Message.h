#pragma once
#include <string>
#include <vector>

#include "core/input/KeyState.h"
#include "engine/maths/Maths.h"

namespace Kelvex::Core::Messaging {
using namespace Engine;

/// What publishers tell subscribers. Most game events carry nothing but their type:
///
///     MessageBroker::Instance().PublishMessage(Message("Game Finished"));
class Message {
public:
    explicit Message(std::string messageType) : MessageType(std::move(messageType)) {}
    virtual ~Message() = default;
    /// The text that subscribers register for, compared exactly.
    const std::string MessageType;
};

class IntegerMessage : public Message {
public:
    IntegerMessage(std::string messageType, int payload) : Message(std::move(messageType)), Payload(payload) {}
    int Payload;
};

/// The pointer or first finger: "Primary Input".
class PrimaryInputMessage : public Message {
public:
    PrimaryInputMessage(Input::KeyState keyState, Vec2 delta, bool overUI)
        : Message("Primary Input"), KeyState(keyState), Delta(delta), OverUI(overUI) {}
    Input::KeyState KeyState;
    /// Movement since the previous frame, as a fraction of the screen's width and height.
    Vec2 Delta;
    /// Whether the press began over an interface element.
    bool OverUI;
};

/// The watched keys that do something in this frame: "Key Pressed".
class KeyPressMessage : public Message {
public:
    /// A key's code and what it does.
    using Key = std::pair<int, Input::KeyState>;
    explicit KeyPressMessage(std::vector<Key> keys) : Message("Key Pressed"), Keys(std::move(keys)) {}
    std::vector<Key> Keys;
};

/// The on-screen direction pad: "DPad Input".
class DPadInputMessage : public Message {
public:
    explicit DPadInputMessage(Vec2 delta) : Message("DPad Input"), Delta(delta) {}
    Vec2 Delta;
};

}

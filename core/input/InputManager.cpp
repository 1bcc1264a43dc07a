/*
 * Turns the state of the mouse, the keys and the first finger into messages. The update manager
 * calls InputManager::Update, which runs the controllers in turn; each publishes at most one
 * message a frame through the broker it got in Initialise, so that call must come before the first
 * Update. Mouse and touch share a base that remembers the last position, for the delta, and
 * whether the press began over the interface. InputState::Get and OverUI work without the
 * controllers and answer from the present state.
 */
#include "core/input/InputManager.h"

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Core::Input {

namespace Device = Engine::Input;
using Messaging::MessageBroker;

namespace {

ProcessWide<InputManager> instance;

/// A pixel as parts of the screen, from its middle.
Vec2 GetNormalisedScreenPos(Vec2 pixel) { return pixel / Vec2(Engine::Screen::Now().Size()) - 0.5f; }

/// What the mouse and the finger have in common: they publish "Primary Input".
class PointerController : public IController {
public:
    // Only the address is kept, so the broker must outlive the controller.
    void Initialise(MessageBroker& broker) override { _messageBroker = &broker; }

protected:
    // Looked up once, at the press: a drag that later enters or leaves an element keeps its first
    // answer.
    void Begin(Vec2 position) { _overUI = GraphicsRaycasts::OverUI(position); }
    // The result is a share of the screen, with y measured by the height: 96 pixels on a width of
    // 1920 give 0.05.
    Vec2 Delta(Vec2 position) const {
        return GetNormalisedScreenPos(position) - GetNormalisedScreenPos(_previousPosition);
    }
    void Publish(KeyState state, Vec2 delta) {
        // Cleared before the message is built, so an Up is told as not over the interface even if
        // its press began there.
        if (state == KeyState::Up) _overUI = false;
        _messageBroker->PublishMessage(Messaging::PrimaryInputMessage(state, delta, _overUI));
    }
    Vec2 _previousPosition{0};

private:
    MessageBroker* _messageBroker = nullptr;
    /// The present press began over the interface.
    bool _overUI = false;
};

// Tells of a change of the button before anything else, so Down and Up carry a delta of 0 even if
// the pointer moved in that frame.
class MouseController : public PointerController {
public:
    static constexpr int LeftMouseButton = 0;

    void Update() override {
        if (!Device::HasMouse()) return;
        Vec2 position = Device::PointerPosition(), delta(0);
        KeyState state = KeyState::None;
        if (Device::ButtonWentDown(LeftMouseButton)) {
            Begin(position);
            state = KeyState::Down;
        } else if (Device::ButtonWentUp(LeftMouseButton)) {
            state = KeyState::Up;
        } else if (Device::ButtonIsDown(LeftMouseButton)) {
            delta = Delta(position);
            // There is no threshold: any movement at all makes it a drag.
            state = delta == Vec2(0) ? KeyState::Held : KeyState::Dragging;
        }
        // Kept up to date without a press too, so a delta covers the way since the last frame and
        // not since the last press.
        _previousPosition = position;
        if (state != KeyState::None) Publish(state, delta);
    }
};

// Follows the first entry in the list of touches; further fingers are not published.
class TouchController : public PointerController {
public:
    void Update() override {
        if (!Device::HasTouch() || Device::Touches().empty()) return;
        auto& touch = Device::Touches().front();
        Vec2 delta(0);
        KeyState state = KeyState::None;
        switch (touch.phase) {
            case TouchPhase::Began:
                Begin(touch.position);
                state = KeyState::Down;
                break;
            case TouchPhase::Ended: state = KeyState::Up; break;
            case TouchPhase::Stationary: state = KeyState::Held; break;
            case TouchPhase::Moved:
                delta = Delta(touch.position);
                state = KeyState::Dragging;
                break;
            // A cancelled touch ends without a message; the next Began looks up anew whether it is
            // over the interface.
            case TouchPhase::Cancelled: break;
        }
        // Stored at Began as well, so the first move is measured from where the finger landed.
        _previousPosition = touch.position;
        if (state != KeyState::None) Publish(state, delta);
    }
};

// Gathers the state of the keys in usedKeys into one message. A key gets at most one entry, in the
// order of that list, and a key that went down in this frame is Down rather than Held.
class KeyboardController : public IController {
public:
    void Initialise(MessageBroker& broker) override { _messageBroker = &broker; }
    void Update() override {
        // The release of the last key that is held is so never published: subscribers count on Down and Held.
        if (!Device::AnyKeyIsDown()) return;
        std::vector<Messaging::KeyPressMessage::Key> keys;
        for (Key key : usedKeys) {
            if (Device::KeyWentDown(key)) keys.emplace_back(int(key), KeyState::Down);
            else if (Device::KeyWentUp(key)) keys.emplace_back(int(key), KeyState::Up);
            else if (Device::KeyIsDown(key)) keys.emplace_back(int(key), KeyState::Held);
        }
        // The list is empty when the keys that are down are all outside usedKeys.
        if (!keys.empty()) _messageBroker->PublishMessage(Messaging::KeyPressMessage(std::move(keys)));
    }

private:
    static constexpr Key usedKeys[] = {Key::W, Key::A, Key::S, Key::D, Key::Left, Key::Right, Key::Up, Key::Down, Key::Escape};
    MessageBroker* _messageBroker = nullptr;
};

}

InputManager& InputManager::Instance() { return *instance; }

InputManager::InputManager() : _updates(UpdateManager::Instance()) {
    // The controllers run in this order, so within a frame the mouse's message precedes that of
    // the keys, and touch comes last.
    _controllers.push_back(std::make_unique<MouseController>());
    _controllers.push_back(std::make_unique<KeyboardController>());
    _controllers.push_back(std::make_unique<TouchController>());
    _updates->RegisterForUpdate({this, &InputManager::Update});
    for (auto& controller : _controllers) controller->Initialise(MessageBroker::Instance());
}

InputManager::~InputManager() {
    // The reference can be empty by now, hence the check. The pair of object and method must match
    // the one that was registered.
    if (_updates) _updates->UnregisterForUpdate({this, &InputManager::Update});
}

void InputManager::Update() {
    for (auto& controller : _controllers) controller->Update();
}

// Reads the devices directly, so it needs no InputManager. The left button and the first finger
// count alike, and a cancelled touch is a release here, although TouchController publishes nothing
// for it.
InputState InputState::Get() {
    auto& touches = Device::Touches();
    auto touched = [&](std::initializer_list<TouchPhase> phases) {
        return !touches.empty() && std::find(phases.begin(), phases.end(), touches.front().phase) != phases.end();
    };
    return {.Started = Device::ButtonWentDown(0) || touched({TouchPhase::Began}),
            .Held = Device::ButtonIsDown(0) || touched({TouchPhase::Moved, TouchPhase::Stationary}),
            .Released = Device::ButtonWentUp(0) || touched({TouchPhase::Ended, TouchPhase::Cancelled})};
}

bool GraphicsRaycasts::OverUI(Vec2 screenPosition) { return !Ui::ElementsAt(screenPosition).empty(); }

}

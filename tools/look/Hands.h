#pragma once
#include <map>
#include <string>

#include "engine/input/Input.h"

class Child;

/// A child's fingers and keys, each for itself: what one holds stays held while others move.
///
///     hands.Hold(1, child.PlaceOf("Ball"));
///     hands.Pull(1, {200, 300});
///     hands.LetGo(1);
///     hands.HoldKey("Up");
class Hands {
public:
    explicit Hands(Child& child) : _child(child) {}

    /// Fingers count from 1; places are pixels from the lower left corner.
    void Tap(int finger, Engine::Vec2 place);
    void Hold(int finger, Engine::Vec2 place);
    void Pull(int finger, Engine::Vec2 to, double seconds = 0.3);
    void LetGo(int finger);
    /// Where a finger that holds something is.
    Engine::Vec2 PlaceOf(int finger) const;

    /// A key by what stands on it: "a", "7", "Space", "Up".
    void PressKey(const std::string& name);
    void HoldKey(const std::string& name);
    void LetKeyGo(const std::string& name);

    /// The app was closed: nothing is held any more.
    void Rest() { _fingers.clear(); }

private:
    Child& _child;
    std::map<int, Engine::Vec2> _fingers;
};

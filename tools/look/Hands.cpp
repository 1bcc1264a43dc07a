/*
 * Turns what a child does with fingers and keys into input events, and lets time pass after them
 * so that the app can react. Fingers that are down are remembered with their places, which is what
 * Pull starts from and LetGo ends at; for keys, Input itself is asked. Misuse, such as letting go
 * of nothing, throws before an event is fed.
 */
#include "tools/look/Hands.h"

#include "tools/look/Child.h"

using namespace Engine;

namespace {

/// Long enough for the app to take notice of each step.
constexpr double twoFrames = 2.0 / Machine::framesPerSecond;

struct NamedKey {
    std::string_view name;
    Key key;
    /// What pressing it types.
    const char* text = "";
};
constexpr NamedKey namedKeys[] = {
    {"Space", Key::Space, " "}, {"Return", Key::Return, "\r"}, {"Enter", Key::KeypadEnter, "\r"}, {"Backspace", Key::Backspace, "\b"},
    {"Escape", Key::Escape},    {"Delete", Key::Delete},       {"Up", Key::Up},                   {"Down", Key::Down},
    {"Left", Key::Left},        {"Right", Key::Right},         {"Home", Key::Home},               {"End", Key::End},
    {"Shift", Key::LeftShift},  {"Tab", Key::Tab},
};

/// The key and what it types.
std::pair<Key, std::string> KeyNamed(const std::string& name) {
    for (auto& known : namedKeys)
        if (known.name == name) return {known.key, known.text};
    if (name.size() != 1) throw PlayError("there is no key \"" + name + "\"");
    // The key is the same for both cases, the text is not: "A" presses the key a and types "A".
    return {Key(std::tolower(static_cast<unsigned char>(name[0]))), name};
}

}

void Hands::Tap(int finger, Vec2 place) {
    Hold(finger, place);
    LetGo(finger);
}

void Hands::Hold(int finger, Vec2 place) {
    if (!_fingers.emplace(finger, place).second) throw PlayError("this finger holds something already");
    // Fingers count from 1 in a play and from 0 in Input.
    Input::FeedTouch({finger - 1, TouchPhase::Began, place});
    _child.Wait(twoFrames);
}

void Hands::Pull(int finger, Vec2 to, double seconds) {
    Vec2 from = PlaceOf(finger);
    // At least two steps, so that even a pull of 0 seconds passes through the middle before it
    // arrives.
    int steps = std::max(2, int(seconds * Machine::framesPerSecond));
    for (int i = 1; i <= steps; ++i) {
        Input::FeedTouch({finger - 1, TouchPhase::Moved, from + (to - from) * (float(i) / float(steps))});
        _child.Wait(1.0 / Machine::framesPerSecond);
    }
    // Kept only at the end, as the steps above are all measured from the starting place.
    _fingers[finger] = to;
}

void Hands::LetGo(int finger) {
    Input::FeedTouch({finger - 1, TouchPhase::Ended, PlaceOf(finger)});
    _fingers.erase(finger);
    _child.Wait(twoFrames);
}

Vec2 Hands::PlaceOf(int finger) const {
    auto held = _fingers.find(finger);
    if (held == _fingers.end()) throw PlayError("this finger holds nothing");
    return held->second;
}

void Hands::PressKey(const std::string& name) {
    HoldKey(name);
    LetKeyGo(name);
}

void Hands::HoldKey(const std::string& name) {
    auto [key, text] = KeyNamed(name);
    Input::FeedKey(key, true);
    Input::FeedText(text);
    // One frame here and one in LetKeyGo, so PressKey takes two altogether.
    _child.Wait(twoFrames / 2);
}

void Hands::LetKeyGo(const std::string& name) {
    auto key = KeyNamed(name).first;
    if (!Input::KeyIsDown(key)) throw PlayError("the key \"" + name + "\" is not held");
    Input::FeedKey(key, false);
    _child.Wait(twoFrames / 2);
}

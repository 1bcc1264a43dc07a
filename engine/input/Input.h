#pragma once
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

/// What the user's hands do: polled once a frame. Tests and plays feed it like the system does.
///
///     if (Input::KeyWentDown(Key::Escape)) Close();
namespace Engine {

/// Keys by code; letters are their lower-case character.
enum class Key {
    Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32, A = 97, D = 100, O = 111, R = 114, S = 115, W = 119,
    Delete = 127, KeypadEnter = 271, Up = 273, Down = 274, Right = 275, Left = 276, Home = 278, End = 279,
    RightShift = 303, LeftShift = 304
};

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };
struct Touch {
    int finger = 0;
    TouchPhase phase = TouchPhase::Began;
    Vec2 position{0};
};

namespace Input {

/// In pixels from the lower left corner. The first finger moves it too.
Vec2 PointerPosition();
/// A way on the screen in units of the interface (see `Canvas`), which are as long on every device. What
/// turns or steers counts in them.
Vec2 ToUnits(Vec2 pixels);
/// 0 left, 1 right, 2 middle; the first finger counts as the left one.
bool ButtonIsDown(int button);
bool ButtonWentDown(int button);
bool ButtonWentUp(int button);
const std::vector<Touch>& Touches();
bool HasTouch();
/// False on a device that can only be touched, and elsewhere from a touch until the mouse is used again: what a finger
/// does never counts twice.
bool HasMouse();

bool AnyKeyIsDown();
bool KeyIsDown(Key key);
bool KeyWentDown(Key key);
bool KeyWentUp(Key key);
/// Went down, or is held and repeats, as keys do while one writes.
bool KeyWasTyped(Key key);
/// Return, keypad Enter or space.
bool SubmitWentDown();
/// Typed in this frame; a backspace is '\b', Return '\r'.
const std::string& TypedText();

/// Opens the on-screen keyboard, where the device has one, beside this area of the screen.
void BeginTyping(const Rect& area);
void EndTyping();
/// Whether the user has put the on-screen keyboard away.
bool KeyboardWasClosed();

// Fed by the window's events, and by tests.
void FeedPointer(Vec2 position);
void FeedButton(int button, bool down);
void FeedTouch(Touch touch);
void FeedKey(Key key, bool down);
void FeedRepeat(Key key);
void FeedText(const std::string& text);
void FeedWheel(Vec2 movement);
Vec2 Wheel();
/// Whether the device is one without a mouse.
void SetTouchOnly(bool touchOnly);

/// Takes the window's events, then lets what was fed since the last frame count. For the frame loop.
void BeginFrame();

}

}

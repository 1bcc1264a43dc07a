/*
 * Turns window events and fed input into a state that stays the same for a whole frame. The Feed
 * functions collect into the `next` fields, and SDL's events go through the same functions by way
 * of `Take`. `BeginFrame` then moves what was collected into the fields that the queries read, and
 * puts off changes that would hide an earlier one of the same finger, button or key. Touches are
 * settled before buttons, because the first finger also moves the pointer and presses button 0.
 * Heights count from the bottom here, so SDL's are turned round on the way in.
 */
#include "engine/input/Input.h"

#include <SDL.h>

#include <set>

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Machine.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

/// Something was pressed or let go, and where the pointer was then.
template <class Which>
struct Change {
    Which which;
    bool pressed;
    // Filled for buttons only; key changes leave it at zero.
    Vec2 at{0};
};

struct State {
    Vec2 pointer{0}, wheel{0};
    std::set<int> buttons, buttonsDown, buttonsUp;
    std::set<Key> keys, keysDown, keysUp;
    std::vector<Touch> touches;
    std::string text;
    bool touchOnly = false, hasTouch = false, keyboardWasShown = false;
    /// The mouse was used since the last touch.
    bool mouseIsInUse = true;

    // The index is our number for a finger; an empty place is free for the next one that comes
    // down.
    std::vector<std::optional<SDL_FingerID>> fingers;

    // Fed since the last frame began.
    Vec2 nextPointer{0}, nextWheel{0};
    // Lists and not sets, as the order matters and one button may change several times in a frame.
    std::vector<Change<int>> nextButtons;
    std::vector<Change<Key>> nextKeys;
    // Several repeats of a key within a frame count once.
    std::set<Key> repeats, nextRepeats;
    std::vector<Touch> nextTouches;
    std::string nextText;
};
ProcessWide<State> state;

// Keys with a character have it as their code and pass unchanged, so SDL's 97 is `Key::A`. Keys
// without one carry SDL's scancode bit: those listed are translated, the others become `Key(0)`.
Key KeyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_KP_ENTER: return Key::KeypadEnter;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_LSHIFT: return Key::LeftShift;
        case SDLK_RSHIFT: return Key::RightShift;
        // The back button of Android devices works like Escape.
        case SDLK_AC_BACK: return Key::Escape;
        default: return code & SDLK_SCANCODE_MASK ? Key(0) : Key(code);
    }
}

// Relies on the order of `TouchPhase`: Ended and Cancelled must stay last. Touches fed since the
// frame began don't count yet.
bool IsTouched() {
    return std::any_of(state->touches.begin(), state->touches.end(), [](auto& touch) { return touch.phase < TouchPhase::Ended; });
}

/// The system's number for each finger on the screen, by ours: the first one down is 0.
int FingerOf(SDL_FingerID id, bool lifts) {
    // Looks for the finger itself, then for a free place, then adds one. If fingers 0 and 1 are
    // down and 0 lifts, the next to come is 0 again while 1 keeps its number. A lift still returns
    // the number it frees.
    auto& fingers = state->fingers;
    auto known = std::find(fingers.begin(), fingers.end(), std::optional(id));
    if (known == fingers.end()) known = std::find(fingers.begin(), fingers.end(), std::nullopt);
    if (known == fingers.end()) known = fingers.insert(known, std::nullopt);
    *known = lifts ? std::nullopt : std::optional(id);
    return int(known - fingers.begin());
}

/// Pixels a point of the window: a scaled display counts windows in larger points.
Vec2 ScaleOf(SDL_Window* window) {
    // A window 800 points wide on a screen of 1600 pixels gives 2. Without a window, or with an
    // empty one, the scale is 1, which avoids a division by zero.
    Int2 points(0);
    if (window) SDL_GetWindowSize(window, &points.x, &points.y);
    return points.x > 0 && points.y > 0 ? Vec2(Screen::Now().Size()) / Vec2(points) : Vec2(1);
}

// With scale 2 and a screen 1200 pixels high, y = 100 becomes pixel 200 from the top and so 1000
// from the bottom.
Vec2 FromWindow(Uint32 window, int x, int y) {
    auto pixel = Vec2(x, y) * ScaleOf(SDL_GetWindowFromID(window));
    return {pixel.x, float(Screen::Now().Size().y) - pixel.y};
}

void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: return Machine::Quit();
        case SDL_MOUSEMOTION:
            // SDL also reports fingers as a mouse with this number; taken here, they would count
            // twice.
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                Input::FeedPointer(FromWindow(event.motion.windowID, event.motion.x, event.motion.y));
            return;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            if (event.button.which == SDL_TOUCH_MOUSEID) return;
            // The pointer has to be fed first, because `FeedButton` notes the place it finds
            // there.
            Input::FeedPointer(FromWindow(event.button.windowID, event.button.x, event.button.y));
            // Any button besides left and right counts as the middle one, the extra ones of some
            // mice too.
            int button = event.button.button == SDL_BUTTON_LEFT ? 0 : event.button.button == SDL_BUTTON_RIGHT ? 1 : 2;
            return Input::FeedButton(button, event.type == SDL_MOUSEBUTTONDOWN);
        }
        case SDL_MOUSEWHEEL: return Input::FeedWheel({event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            // SDL gives fingers as fractions of the window from its top left: (0.25, 0.25) on 1000
            // by 800 pixels becomes (250, 600).
            Vec2 size = Screen::Now().Size();
            auto phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
                         : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                                      : TouchPhase::Moved;
            return Input::FeedTouch({FingerOf(event.tfinger.fingerId, phase == TouchPhase::Ended), phase,
                                     Vec2(event.tfinger.x, 1 - event.tfinger.y) * size});
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // Repeats go their own way, so a held key doesn't seem to go down again.
            if (event.key.repeat) Input::FeedRepeat(KeyOf(event.key.keysym.sym));
            else Input::FeedKey(KeyOf(event.key.keysym.sym), event.type == SDL_KEYDOWN);
            // SDL's text events don't bring Backspace or Return, so they are added here. Key
            // repeats pass here too, so a held Backspace goes on deleting.
            if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_BACKSPACE) Input::FeedText("\b");
            if (event.type == SDL_KEYDOWN && (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER))
                Input::FeedText("\r");
            return;
        case SDL_TEXTINPUT: return Input::FeedText(event.text.text);
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) TellAppFocus(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) TellAppFocus(false);
            return;
        case SDL_APP_WILLENTERBACKGROUND: return TellAppPause(true);
        case SDL_APP_DIDENTERFOREGROUND: return TellAppPause(false);
    }
}

}

void Input::BeginFrame() {
    // Without video there are no events to ask for, and only what was fed counts.
    if (SDL_WasInit(SDL_INIT_VIDEO)) {
        SDL_Event event;
        while (SDL_PollEvent(&event)) Take(event);
    }
    auto& s = *state;
    s.wheel = std::exchange(s.nextWheel, Vec2(0));
    s.text = std::exchange(s.nextText, {});

    // Touches that ended were seen for one frame and go now. The others rest unless news of them
    // follows.
    std::erase_if(s.touches, [](auto& touch) { return touch.phase >= TouchPhase::Ended; });
    for (auto& touch : s.touches) touch.phase = TouchPhase::Stationary;
    std::vector<Touch> later;
    std::set<int> changed;
    for (auto& touch : s.nextTouches) {
        auto known = std::find_if(s.touches.begin(), s.touches.end(), [&](auto& t) { return t.finger == touch.finger; });
        if (known == s.touches.end()) {
            // A move or lift of a finger whose beginning was not seen is dropped.
            if (touch.phase != TouchPhase::Began) continue;
            s.touches.push_back(touch);
            changed.insert(touch.finger);
        } else if (changed.contains(touch.finger)) {
            // A tap shorter than a frame lasts one, and a stroke begins where the finger came down: the rest is for the next.
            later.push_back(touch);
        } else if (touch.phase == TouchPhase::Moved) {
            // Moves within a frame melt into the last one. They don't enter `changed`, so a lift
            // may still follow in the same frame.
            known->position = touch.position;
            known->phase = TouchPhase::Moved;
        } else {
            *known = touch;
            // After a lift the finger's number may begin anew in the same frame; that beginning
            // waits until the ended touch is gone.
            changed.insert(touch.finger);
        }
    }
    s.nextTouches = std::move(later);
    if (!s.touches.empty()) {
        // When the first finger lifts, the next in the list leads the pointer from the following
        // frame, but without a press. Its own lift is then dropped below, as button 0 is no longer
        // held.
        auto& first = s.touches.front();
        s.nextPointer = first.position;
        if (first.phase == TouchPhase::Began) s.nextButtons.push_back({0, true, first.position});
        if (first.phase >= TouchPhase::Ended) s.nextButtons.push_back({0, false, first.position});
    }

    // Of a press and release within one frame, each gets a frame of its own.
    auto apply = [](auto& next, auto& held, auto& down, auto& up) {
        down.clear();
        up.clear();
        std::remove_reference_t<decltype(next)> rest;
        for (auto& change : next) {
            // Press, release and press of one key within a frame become down, up and down in three
            // frames. Once one change is put off, later ones of that key follow it, so their order
            // holds. A press of what is held and a release of what is not are dropped.
            if (down.contains(change.which) || up.contains(change.which)) {
                rest.push_back(change);
            } else if (change.pressed && held.insert(change.which).second) {
                down.insert(change.which);
            } else if (!change.pressed && held.erase(change.which)) {
                up.insert(change.which);
            }
        }
        next = std::move(rest);
    };
    // A press counts where it was made, though the mouse has gone on since.
    auto first = s.nextButtons.empty() ? std::nullopt : std::optional(s.nextButtons.front().at);
    // A change that was put off brings its own place along, so in its frame the pointer is where
    // it happened.
    s.pointer = first.value_or(s.nextPointer);
    apply(s.nextButtons, s.buttons, s.buttonsDown, s.buttonsUp);
    apply(s.nextKeys, s.keys, s.keysDown, s.keysUp);
    s.repeats = std::exchange(s.nextRepeats, {});
}

Vec2 Input::ToUnits(Vec2 pixels) {
    return pixels / Canvas::PixelsAUnit();
}

Vec2 Input::PointerPosition() { return state->pointer; }
bool Input::ButtonIsDown(int button) { return state->buttons.contains(button); }
bool Input::ButtonWentDown(int button) { return state->buttonsDown.contains(button); }
bool Input::ButtonWentUp(int button) { return state->buttonsUp.contains(button); }
const std::vector<Touch>& Input::Touches() { return state->touches; }
bool Input::HasTouch() { return state->hasTouch || state->touchOnly || SDL_GetNumTouchDevices() > 0; }
bool Input::HasMouse() { return !state->touchOnly && state->mouseIsInUse; }
bool Input::AnyKeyIsDown() { return !state->keys.empty() || !state->buttons.empty(); }
bool Input::KeyIsDown(Key key) { return state->keys.contains(key); }
bool Input::KeyWentDown(Key key) { return state->keysDown.contains(key); }
bool Input::KeyWasTyped(Key key) { return KeyWentDown(key) || state->repeats.contains(key); }
bool Input::KeyWentUp(Key key) { return state->keysUp.contains(key); }
bool Input::SubmitWentDown() {
    return KeyWentDown(Key::Return) || KeyWentDown(Key::KeypadEnter) || KeyWentDown(Key::Space);
}
const std::string& Input::TypedText() { return state->text; }

void Input::BeginTyping(const Rect& area) {
    // Otherwise the keyboard of an earlier typing would count as just closed.
    state->keyboardWasShown = false;
    if (!SDL_HasScreenKeyboardSupport()) return;
    auto scale = ScaleOf(SDL_GetKeyboardFocus());
    // Back to window points from the top: with scale 2 and a height of 1200, a top edge at 1000
    // becomes 100.
    Vec2 corner = Vec2(area.x, float(Screen::Now().Size().y) - area.Top()) / scale, size = area.Size() / scale;
    SDL_Rect place{int(corner.x), int(corner.y), int(size.x), int(size.y)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

/// Typing on a real keyboard is never switched off: questions are answered with it at any time.
void Input::EndTyping() {
    if (SDL_HasScreenKeyboardSupport()) SDL_StopTextInput();
}

// Has to be asked again and again while typing: it learns that the keyboard came up only by seeing
// it, and until then a hidden one counts as not yet open.
bool Input::KeyboardWasClosed() {
    auto* window = SDL_GetKeyboardFocus();
    if (!SDL_HasScreenKeyboardSupport() || !window) return false;
    bool isShown = SDL_IsScreenKeyboardShown(window);
    state->keyboardWasShown |= isShown;
    return state->keyboardWasShown && !isShown;
}

Vec2 Input::Wheel() { return state->wheel; }

void Input::FeedPointer(Vec2 position) {
    // A hand on the touch pad while a finger is on the screen means nothing.
    if (IsTouched()) return;
    state->nextPointer = position;
    state->mouseIsInUse = true;
}
void Input::FeedButton(int button, bool down) {
    // Releases pass even during a touch, or a button pressed before it would stay held.
    if (down && IsTouched()) return;
    state->nextButtons.push_back({button, down, state->nextPointer});
    state->mouseIsInUse |= !IsTouched();
}
void Input::FeedTouch(Touch touch) {
    state->hasTouch = true;
    // Holds at once, not from the next frame.
    state->mouseIsInUse = false;
    state->nextTouches.push_back(touch);
}
void Input::FeedKey(Key key, bool down) { state->nextKeys.push_back({key, down}); }
void Input::FeedRepeat(Key key) { state->nextRepeats.insert(key); }
void Input::FeedText(const std::string& text) { state->nextText += text; }
void Input::FeedWheel(Vec2 movement) { state->nextWheel += movement; }
void Input::SetTouchOnly(bool touchOnly) { state->touchOnly = touchOnly; }

}

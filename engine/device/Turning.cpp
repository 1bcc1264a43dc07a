/*
 * Decides which way up the screen is shown, from how the device is held and what the app asks for.
 * One state for the whole process keeps both: `Hold` records each turn but shows it only while
 * automatic turning is on and that way is allowed. `Set` ends automatic turning, and
 * `SetAutomatic` resumes it.
 */
#include "engine/device/Turning.h"

#include <SDL.h>

#include <string>

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Screen.h"

namespace Engine {

namespace {

struct State {
    Turning::Ways allowed{true, true, true, true};
    WayUp held = WayUp::LandscapeLeft, shown = WayUp::LandscapeLeft;
    bool automatic = true;
    State() {
        auto size = Screen::Now().Size();
        if (size.y > size.x) held = shown = WayUp::Portrait;
    }
};
ProcessWide<State> state;

bool IsAllowed(WayUp way) {
    auto& allowed = state->allowed;
    switch (way) {
        case WayUp::Portrait: return allowed.portrait;
        case WayUp::PortraitUpsideDown: return allowed.portraitUpsideDown;
        case WayUp::LandscapeLeft: return allowed.landscapeLeft;
        default: return allowed.landscapeRight;
    }
}

void Show(WayUp way) {
    state->shown = way;
    auto size = Screen::Now().Size();
    // Swapping the sides is enough: 1280 by 720 becomes 720 by 1280 for an upright way, and stays
    // for the other upright one.
    bool upright = way == WayUp::Portrait || way == WayUp::PortraitUpsideDown;
    // A window on a desk keeps the shape that its user gave it.
    if (upright != (size.y > size.x) && Screen::Now().IsHidden()) Screen::Now().Resize({size.y, size.x});
}

}

void Turning::Allow(const Ways& ways) {
    state->allowed = ways;
    std::string hint;
    for (auto [on, name] : {std::pair(ways.landscapeLeft, "LandscapeLeft "), {ways.landscapeRight, "LandscapeRight "},
                            {ways.portrait, "Portrait "}, {ways.portraitUpsideDown, "PortraitUpsideDown "}})
        if (on) hint += name;
    // SDL takes the names as one list parted by spaces.
    SDL_SetHint(SDL_HINT_ORIENTATIONS, hint.c_str());
}

void Turning::Set(WayUp way) {
    state->automatic = false;
    Show(way);
}

void Turning::SetAutomatic() {
    state->automatic = true;
    // Catches up with turns that were recorded but not shown in the meantime.
    if (IsAllowed(state->held)) Show(state->held);
}

WayUp Turning::Held() { return state->held; }

void Turning::Hold(WayUp way) {
    state->held = way;
    if (state->automatic && IsAllowed(way)) Show(way);
}

}

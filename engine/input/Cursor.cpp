/*
 * Keeps a usual look and one that goes before it, and rebuilds the SDL cursor at each change from
 * the one that counts, or returns to the system's arrow if that has no picture.
 */
#include "engine/input/Cursor.h"

#include <SDL.h>

#include "engine/base/ProcessWide.h"

namespace Engine {

namespace {

struct Look {
    AssetRef<Texture> picture;
    Vec2 hotSpot{0};
};

struct State {
    Look usual, over;
    SDL_Cursor* made = nullptr;

    ~State() { Free(); }
    void Free() {
        if (made) SDL_FreeCursor(std::exchange(made, nullptr));
    }
    const Look& Now() const { return over.picture ? over : usual; }
    void Apply() {
        // Before video starts the look is only stored; a later call applies it.
        if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
        auto* before = std::exchange(made, nullptr);
        if (auto& look = Now(); look.picture) {
            // The system counts rows from the top.
            Picture picture = look.picture->Read(), turned(picture.Size());
            auto size = picture.Size();
            // Of 32 rows, row 0 goes to row 31; a pixel has four bytes.
            for (int y = 0; y < size.y; ++y) std::copy_n(picture.Row(y), size.x * 4, turned.Row(size.y - 1 - y));
            if (auto* surface = SDL_CreateRGBSurfaceWithFormatFrom(turned.Row(0), size.x, size.y, 32, size.x * 4,
                                                                   SDL_PIXELFORMAT_RGBA32)) {
                made = SDL_CreateColorCursor(surface, int(look.hotSpot.x), int(look.hotSpot.y));
                SDL_FreeSurface(surface);
            }
        }
        SDL_SetCursor(made ? made : SDL_GetDefaultCursor());
        // Freed only now that another cursor is set, so the one in use is never pulled away.
        if (before) SDL_FreeCursor(before);
    }
};
ProcessWide<State> state;

}

void Cursor::Show(const AssetRef<Texture>& picture, Vec2 hotSpot) {
    state->usual = {picture, hotSpot};
    state->Apply();
}

void Cursor::ShowOver(const AssetRef<Texture>& picture, Vec2 hotSpot) {
    state->over = {picture, hotSpot};
    state->Apply();
}

AssetRef<Texture> Cursor::Shown() { return state->Now().picture; }

}

/*
 * Turns a held pointer into a direction towards its height on the screen. OnFrame stores the
 * result of Read, and LocalInputModule fetches it through Vertical.
 */
#include "games/snowtreasure/input/SnowTreasureMouseInput.h"

#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "framework/kit/stage/Stage.h"
#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure {

void SnowTreasureMouseInput::OnFrame() {
    if (!cam) cam = Camera::Main();
    bool isHeld = Input::ButtonIsDown(0) && Pointers::BeganInScene();
    _vertical = isHeld && cam && _player && !_player->Spotted() ? Read(Input::PointerPosition()) : 0;
}

int SnowTreasureMouseInput::Read(Vec2 pointer) const {
    using namespace GamesFramework::Stage;
    if (useRaycast) {
        auto ray = cam->RayThrough(pointer);
        if (!Raycaster::ClosestHit(ray.from, ray.along, cam->farthest, mask, TriggerInteraction::Collide)) return 0;
    }
    auto& places = _player->PositionIncrements();
    int at = _player->CurrentIncrementIndex(), last = int(places.size()) - 1;
    auto heightOf = [&](int place) { return cam->WorldToScreen(places[std::size_t(place)]).y; };
    float height = cam->WorldToScreen(_player->Object().Position()).y;
    if (at == 0 && pointer.y > height) return 1;
    if (at == last && pointer.y < height) return -1;
    float here = heightOf(at), away = std::abs(here - pointer.y);
    // Say this place is at height 300 and the next one nearer home at 400. A pointer at 360 is 60
    // from here and 40 from there, so the answer is 1; at 340 it is 0. The end checks come first
    // and keep the index in range.
    if (pointer.y > here) return at == 0 || away > std::abs(heightOf(at - 1) - pointer.y) ? 1 : 0;
    return at == last || away > std::abs(heightOf(at + 1) - pointer.y) ? -1 : 0;
}

REGISTER_TYPE(SnowTreasureMouseInput)

}

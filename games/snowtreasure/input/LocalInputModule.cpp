/*
 * Turns keys or a held pointer into the local player's direction, afresh each frame. OnStarted
 * looks up the pointer reader and gives it the player. OnFrame then sets 0 when the game says to
 * stop, and otherwise asks UserInput.
 */
#include "games/snowtreasure/input/LocalInputModule.h"

#include "core/build/MobilePlatformDetector.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "framework/exit/MayPlay.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/input/SnowTreasureMouseInput.h"
#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure::InputModules {

void LocalInputModule::OnStarted() {
    _mousePosInput = World::Now().Find<SnowTreasureMouseInput>(Also::Inactive);
    if (_mousePosInput) _mousePosInput->SupplyPlayer(player);
}

int LocalInputModule::UserInput() const {
    if (!Kelvex::Utils::MobilePlatformDetector::IsMobilePlatform()) {
        auto held = [](Key arrow, Key letter) { return Input::KeyIsDown(arrow) || Input::KeyIsDown(letter); };
        // Up alone gives 1 - 0 = 1; both directions held give 0, which falls through to the
        // pointer.
        if (int keys = held(Key::Up, Key::W) - held(Key::Down, Key::S)) return keys;
    }
    return _mousePosInput ? _mousePosInput->Vertical() : 0;
}

void LocalInputModule::OnFrame() {
    bool stops = SnowTreasureSingleton::Instance()->LocalPlayerShouldStop() || !GamesFramework::MayPlay();
    _verticalInput = stops ? 0 : UserInput();
}

REGISTER_TYPE(LocalInputModule)

}

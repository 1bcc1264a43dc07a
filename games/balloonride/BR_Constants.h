#pragma once
#include "games/balloonride/sky/SortingLayer.h"

/// Numbers and names that all of the balloon ride goes by.
namespace Kelvex::Games::BalloonRide::BR_Constants {

namespace Config {
/// In seconds.
constexpr float STANDARD_REFUEL_DURATION = 1, PENALTY_DROP_DURATION = 2;
/// Right answers that end the game.
constexpr int TOTAL_GAME_QUESTIONS = 25;
}

/// What the animators of balloon and birds are told.
namespace Animations {
constexpr const char *LOOP_DE_LOOP = "LoopDeLoop", *SPEED = "Speed";
namespace Balloon {
constexpr const char *ASCEND = "GoUp", *DESCEND = "GoDown", *WAVE = "HandWave", *SKIN = "Skin", *COMBO = "Combo", *FLAME = "Flame";
}
}

/// Birds fly behind the balloon or before it.
namespace Layers::Birds {
constexpr SortingLayer FOREGROUND = SortingLayer::Game, BACKGROUND = SortingLayer::Midground;
}

}

#pragma once
#include "engine/maths/Maths.h"

/// What several parts of the game have to agree on.
namespace Kelvex::Games::DaveZuro::BounceGameConstants {

namespace Config {
constexpr Engine::Vec3 GRAVITY{0, -20, 0};
/// In seconds, as all that follow.
constexpr float FIXED_DELTA_TIME = 0.01f;
constexpr float TAP_TO_RETRY_DELAY = 1, TAP_TO_CONTINUE_DELAY = 2, AUTO_PROCEED_DELAY = 10;
}

namespace Layers {
/// The tag of what the bean can land on.
inline constexpr const char* PLATFORM = "Platform";
}

/// Names of the scene's messages.
namespace Messages {
inline constexpr const char *HOLD_TO_ROTATE = "Rotate Instructions", *TAP_TO_CONTINUE = "Tap to Continue", *TAP_TO_RETRY = "Tap to Retry",
                            *LEVEL_DONE = "Level Done", *OUT_OF_TIME = "Out of Time", *OUT_OF_LIVES = "Out of Lives";
}

namespace Sounds {
inline constexpr const char *LEVEL_COMPLETED = "Level Completed", *GAME_COMPLETED = "Game Completed", *PLAYER_FALL = "Fall",
                            *PLAYER_BACK_FLIP = "Backflip", *LIFE_LOST = "Life Lost", *BOUNCE_PAD = "Bounce Pad", *LEAF_BREAK = "Break Leaf",
                            *LEAF_GROW = "Grow Back Leaf";
}

namespace Animations {
inline constexpr const char* PLAYER_BACK_FLIP = "Backflip";
}

}

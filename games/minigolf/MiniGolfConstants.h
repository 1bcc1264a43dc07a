#pragma once

/// What all parts of the game go by.
namespace Kelvex::Games::MiniGolf::MiniGolfConstants {

namespace Config {
/// On one hole.
constexpr int MAX_COURSE_SHOTS = 8;
}
namespace Timings {
/// How long a hole's result stays on the screen.
constexpr float SHOW_COURSE_MESSAGE_DURATION = 5;
/// From the end of a hole to what comes next.
constexpr float COURSE_OVER_DELAY = 5.5f;
}
namespace Tags {
/// Of the ball: triggers look for it.
constexpr const char* PLAYER = "Player";
}

}

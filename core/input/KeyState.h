#pragma once

namespace Kelvex::Core::Input {

/// What a pointer or key does in this frame.
enum class KeyState { None = 0, Down = 1, Held = 2, Dragging = 3, Up = 4 };

}

#pragma once
#include "engine/drawing/Sprite.h"

namespace Engine::Sheets {

/// Puts the picture of a file beside others on a common texture, so that thousands of sprites go in one draw. What is
/// large gets a texture of its own. A sheet lasts as long as one of its sprites, and the same file gets its old place on it.
Sprite Place(std::span<const std::uint8_t> file);

}

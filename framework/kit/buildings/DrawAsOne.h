#pragma once
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Drive {

/// Draws all shapes of an object and of those below it as one, which is much quicker: for houses and other things whose
/// parts stay where they are. What has materials of its own is left alone. The whole throws a shadow if all of it did.
void DrawAsOne(Engine::SceneObject& whole);

}

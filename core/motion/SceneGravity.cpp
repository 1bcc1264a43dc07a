/*
 * Swaps in its own gravity when created and puts the former one back when destroyed.
 */
#include "core/motion/SceneGravity.h"

namespace Kelvex::GamesFramework::Utils {

void SceneGravity::OnCreated() { _originalGravity = std::exchange(Physics::Now().gravity, _gravity); }
void SceneGravity::OnDestroyed() { Physics::Now().gravity = _originalGravity; }

REGISTER_TYPE(SceneGravity)

}

#pragma once
#include "engine/ui/Rectangle.h"

/// Where elements of the interface lie to each other.
namespace UIExtensions {

/// The upright box, in the target's space, that holds an element; empty for none.
Engine::Bounds TransformBoundsTo(const Engine::Ref<Engine::Rectangle>& source, const Engine::SceneObject& target);

}

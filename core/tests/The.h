#pragma once
#include "engine/object/World.h"

/// The scene's one component of a class, also while it is hidden:
///
///     The<Cannon>().Enable();
template <class T>
T& The() {
    auto shown = Engine::World::Now().Find<T>();
    return shown ? *shown : *Engine::World::Now().Find<T>(Engine::Also::Inactive);
}

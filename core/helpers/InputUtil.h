#pragma once
#include "engine/object/SceneObject.h"

namespace Kelvex::GamesFramework::Utils::InputUtil {

/// The point under the pointer that is as deep in the world as the object: where it would be dragged to.
Engine::Vec3 MouseWorldPosition(const Engine::SceneObject& object);
/// The same under one finger, wherever that is on the screen.
Engine::Vec3 WorldPositionUnder(Engine::Vec2 pixel, const Engine::SceneObject& object);

}

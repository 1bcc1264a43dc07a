#pragma once
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::DavidEduru {
using namespace Engine;

/// Copies single components, with all that content can set of them.
namespace CopyComponentExtensions {

/// A new one of the same class, on another object.
Component& AddComponent(SceneObject& object, const Component& toAdd);
/// Gives the component the other one's values; none when they aren't of the same class.
Component* GetCopyOf(Component& component, const Component& other);

}

}

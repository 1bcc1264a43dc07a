#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/object/SceneObject.h"
#include "engine/routines/Routine.h"
#include "engine/scenes/Spline.h"

/// Small operations on scene objects.
namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// What is destroyed stays until the end of the frame, so that children can be walked by index meanwhile.
namespace TransformExtensions {

/// Of the direct children, those that are active in the scene.
int ActiveChildCount(const SceneObject& parent);
/// By name or path: a direct child if there is one, else the first one found below a child.
Ref<SceneObject> FindDeepChild(const SceneObject& parent, std::string_view name);
void DestroyChildren(const SceneObject& parent);
void DestroyChildrenExcept(const SceneObject& parent, std::string_view survivor);
void DestroyChildrenExcept(const SceneObject& parent, std::span<const std::string> survivors);
/// Adds everything below an object to the list, level by level.
std::vector<Ref<SceneObject>> GetAllChildren(const SceneObject& parent, std::vector<Ref<SceneObject>> list = {});

}

namespace SceneObjectExtension {

template <class T>
T& GetOrAddComponent(SceneObject& object) {
    auto found = object.Find<T>();
    return found ? *found : object.Add<T>();
}
Component& GetOrAddComponent(SceneObject& object, const Type& type);

}

namespace DelayedCallExtensions {

/// Calls the action after so many game seconds, unless the object is deactivated or destroyed first.
RunningRoutine Invoke(Component& component, std::function<void()> action, float seconds);

}

namespace BezierKnotExtensions {

/// Where a knot lies when the spline hangs on this object.
inline Vec3 WorldPosition(const BezierKnot& knot, const SceneObject& parent) {
    return parent.PointToWorld(knot.position);
}

}

}

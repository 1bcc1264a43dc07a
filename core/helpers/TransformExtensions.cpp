/*
 * Walks, searches and clears the tree of scene objects, finds or adds components by type, and
 * starts delayed calls as routines. The functions that destroy children all end in the one that
 * takes a span of names.
 */
#include "core/helpers/TransformExtensions.h"

#include "core/collections/CollectionExtensions.h"
#include "engine/describe/Type.h"

namespace Kelvex::GamesFramework::Utils {

namespace TransformExtensions {

int ActiveChildCount(const SceneObject& parent) {
    int count = 0;
    for (int i = 0; i < parent.ChildCount(); ++i) count += parent.Child(i).IsActiveInScene();
    return count;
}

Ref<SceneObject> FindDeepChild(const SceneObject& parent, std::string_view name) {
    auto found = parent.Child(name);
    // Goes depth first: the whole branch of one child is searched before the next child is looked
    // at.
    for (int i = 0; !found && i < parent.ChildCount(); ++i) found = FindDeepChild(parent.Child(i), name);
    return found;
}

void DestroyChildren(const SceneObject& parent) { DestroyChildrenExcept(parent, std::span<const std::string>()); }

void DestroyChildrenExcept(const SceneObject& parent, std::string_view survivor) {
    DestroyChildrenExcept(parent, std::array{std::string(survivor)});
}

void DestroyChildrenExcept(const SceneObject& parent, std::span<const std::string> survivors) {
    for (int i = 0; i < parent.ChildCount(); ++i)
        if (!ArrayContains(survivors, parent.Child(i).Name())) Destroy(parent.Child(i));
}

std::vector<Ref<SceneObject>> GetAllChildren(const SceneObject& parent, std::vector<Ref<SceneObject>> list) {
    // Starting at the old end leaves entries that the caller passed in unexpanded. From there on
    // the list is also the queue of objects whose children are still to be added.
    std::size_t next = list.size();
    auto append = [&](const SceneObject& object) {
        for (int i = 0; i < object.ChildCount(); ++i) list.push_back(object.Child(i));
    };
    append(parent);
    while (next < list.size()) append(*Ref(list[next++]));
    return list;
}

}

Component& SceneObjectExtension::GetOrAddComponent(SceneObject& object, const Type& type) {
    for (auto& component : object.FindAll<Component>())
        if (type.FromTracked(*component)) return *component;
    return object.Add(type);
}

namespace {

Routine CallLater(std::function<void()> action, float seconds) {
    // The action is a parameter by value, so the routine keeps its own copy during the wait.
    co_await Seconds(seconds);
    action();
}

}

RunningRoutine DelayedCallExtensions::Invoke(Component& component, std::function<void()> action, float seconds) {
    return StartRoutine(component, CallLater(std::move(action), seconds));
}

}

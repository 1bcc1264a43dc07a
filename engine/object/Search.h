/*
 * Looks through an object's components, and the trees around it, by trying a dynamic_cast on each
 * one. What is already marked for destruction is passed over, so a search stops seeing it before
 * it is gone. Walk is the recursive core: the searches below an object give it a visitor that
 * returns true to stop at the first match or false to go on collecting.
 */
#pragma once
// The searches of SceneObject and World: base classes and interfaces count.
#include "engine/object/SceneObject.h"

namespace Engine {

// An object that already has a component derived from T gets no second one, since Find matches it
// too.
template <class... T>
void Companions<T...>::AddTo(SceneObject& object) {
    ((object.Find<T>() ? void() : void(object.Add<T>())), ...);
}

template <class T>
Ref<T> SceneObject::Find() const {
    for (auto& component : _components)
        if (!component->_doomed)
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
    return {};
}

template <class T>
std::vector<Ref<T>> SceneObject::FindAll() const {
    std::vector<Ref<T>> all;
    for (auto& component : _components)
        if (!component->_doomed)
            if (auto* found = dynamic_cast<T*>(component.get())) all.push_back(found);
    return all;
}

template <class T>
Ref<T> SceneObject::FindInParents(Also also) const {
    for (auto* object = this; object; object = object->_parent)
        if (also == Also::Inactive || object->_activeInScene)
            if (auto found = object->Find<T>()) return found;
    return {};
}

/// Visits what matches on this object and below, depth first, until the visitor returns true. One that was itself asked
/// to go still finds what it has; it passes over such objects below.
template <class T, class Visit>
bool SceneObject::Walk(Also also, const Visit& visit) const {
    // The object's own flag is enough here: FindBelow and FindAllBelow have tested _activeInScene
    // at the start, which covers the parents.
    if (also == Also::ActiveOnly && !_active) return false;
    for (auto& component : _components)
        if (!component->_doomed)
            if (auto* found = dynamic_cast<T*>(component.get()); found && visit(found)) return true;
    for (auto& child : _children)
        if (!child->_doomed && child->Walk<T>(also, visit)) return true;
    return false;
}

template <class T>
Ref<T> SceneObject::FindBelow(Also also) const {
    Ref<T> first;
    if (also == Also::Inactive || _activeInScene)
        Walk<T>(also, [&](T* found) { return first = found, true; });
    return first;
}

template <class T>
std::vector<Ref<T>> SceneObject::FindAllBelow(Also also) const {
    std::vector<Ref<T>> all;
    if (also == Also::Inactive || _activeInScene)
        Walk<T>(also, [&](T* found) { return all.push_back(found), false; });
    return all;
}

template <class T, class... Where>
T& Copy(const Ref<T>& original, Where&&... where) {
    const SceneObject& from = original->Object();
    // Relies on the copy having its components in the same order. The loop ends only at a match,
    // so the original must still be among its object's components.
    int index = 0;
    while (dynamic_cast<T*>(&from.ComponentAt(index)) != original.Get()) ++index;
    return dynamic_cast<T&>(Copy(from, std::forward<Where>(where)...).ComponentAt(index));
}

}

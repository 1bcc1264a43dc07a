#pragma once
#include "engine/describe/Type.h"
#include "engine/object/World.h"

/// Sets a component's fields as content does; references name objects of the open scenes, active or not.
inline void SetFields(Engine::Component& component, const Engine::Json& fields) {
    struct ByName : Engine::Reader {
        static Engine::SceneObject* Search(Engine::SceneObject& object, const std::string& name) {
            if (object.Name() == name && !object.IsDoomed()) return &object;
            for (int i = 0; i < object.ChildCount(); ++i)
                if (auto* found = Search(object.Child(i), name)) return found;
            return nullptr;
        }
        Engine::SceneObject* FindObject(const std::string& name) const override {
            for (auto& scene : Engine::World::Now().Scenes())
                for (int i = 0; i < scene->RootCount(); ++i)
                    if (auto* found = Search(scene->Root(i), name)) return found;
            return nullptr;
        }
    };
    auto* type = Engine::Type::Of(component);
    type->Read(fields, type->FromTracked(component), ByName());
}

/// Adds a component that comes to life with these fields.
template <class T>
T& AddWith(Engine::SceneObject& object, const Engine::Json& fields) {
    object.SetActive(false);
    T& added = object.Add<T>();
    SetFields(added, fields);
    object.SetActive(true);
    return added;
}

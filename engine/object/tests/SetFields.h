#pragma once
#include "engine/describe/Type.h"
#include "engine/object/World.h"

/// Sets a component's fields as content does; references name active objects of the open scenes.
inline void SetFields(Engine::Component& component, const Engine::Json& fields) {
    struct ByName : Engine::Reader {
        Engine::SceneObject* FindObject(const std::string& name) const override {
            return Engine::World::Now().Find(name).Get();
        }
    };
    auto* type = Engine::Type::Of(component);
    type->Read(fields, type->FromTracked(component), ByName());
}

#pragma once
#include <string>

#include "engine/object/SceneObject.h"

namespace Engine {

/// An object's name behind those of its parents, for the log: "Interface/Panel/Title".
inline std::string PathOf(const SceneObject& object) {
    auto parent = object.Parent();
    return parent ? PathOf(*parent) + "/" + object.Name() : object.Name();
}

}

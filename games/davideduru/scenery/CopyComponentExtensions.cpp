/*
 * Copies a component field by field through its type description, so what the description leaves
 * out keeps the new component's own values.
 */
#include "games/davideduru/scenery/CopyComponentExtensions.h"

#include "engine/describe/Type.h"

namespace Kelvex::Games::DavidEduru {

Component& CopyComponentExtensions::AddComponent(SceneObject& object, const Component& toAdd) {
    // GetCopyOf can't give null here, as the new component was made from the very type of the
    // other.
    return *GetCopyOf(object.Add(*Type::Of(toAdd)), toAdd);
}

Component* CopyComponentExtensions::GetCopyOf(Component& component, const Component& other) {
    // The exact class counts, so a derived one is refused as well.
    if (typeid(component) != typeid(other)) return nullptr;
    auto* type = Type::Of(other);
    void *from = type->FromTracked(const_cast<Component&>(other)), *to = type->FromTracked(component);
    for (auto& field : type->fields) field.kind->Copy(field.at(from), field.at(to));
    return &component;
}

}

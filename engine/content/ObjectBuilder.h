#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// Makes the objects of a packed scene or template. No hook runs meanwhile.
///
/// The document lists classes and then all objects, parents first:
///
///     {"types": ["Engine.AudioSource"],
///      "objects": [[name, number of children, parts, {"tag":, "layer":, "off":, "at":, "turn":, "scale":}]]}
///
/// A part is [class, {field: value}, {reference: what it means}, on]; the last two may be left out.
class ObjectBuilder {
public:
    /// `owner` is named in log lines.
    ObjectBuilder(Json document, std::string owner);
    /// The objects at the top, still without their fields.
    std::vector<std::unique_ptr<SceneObject>> TakeRoots() { return std::move(_roots); }
    /// Sets the fields. Apart from the making, because templates may refer to each other in a circle.
    void ReadFields();
    /// The same in small pieces: sets those of one more component and says how much is done, from 0 to 1.
    float ReadNext();

    /// The n-th component of exactly that class: what others need beside them may be there already.
    static Component& FindOrAdd(SceneObject& object, const Type& type, int number);

private:
    std::unique_ptr<SceneObject> MakeNext(int depth = 0);

    Json _document;
    std::string _owner;
    std::vector<const Type*> _types;
    std::vector<std::unique_ptr<SceneObject>> _roots;
    std::vector<SceneObject*> _objects;
    struct Part {
        SceneObject* object;
        Component* component;
        const Type* type;
        const Json* data;
    };
    std::vector<Part> _parts;
    std::size_t _read = 0;
};

}

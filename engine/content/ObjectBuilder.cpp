/*
 * Builds trees of objects from a packed document in two passes. The constructor walks the records
 * once, makes the objects and components and notes each part; ReadNext() then fills the fields of
 * one noted part per call. References are numbers of objects, so all objects must exist before the
 * first field is read. The noted parts point into the document and to the objects, so the objects
 * must stay alive until the reading is done.
 */
#include "engine/content/ObjectBuilder.h"

#include "engine/content/ContentReader.h"
#include "engine/log/Log.h"
#include "engine/object/Layers.h"
#include "engine/object/Path.h"

namespace Engine {

namespace {

constexpr int deepest = 200;

Vec3 ReadVector(const Json& numbers) {
    Vec3 vector;
    KindOf<Vec3>().Read(numbers, &vector, Reader());
    return vector;
}

void SetExtras(SceneObject& object, const Json& extras) {
    for (auto& [key, value] : extras.items()) {
        if (key == "tag") object.SetTag(value);
        if (key == "layer") object.SetLayer(Layers::Use(value));
        // The key alone switches the object off; its value is not looked at.
        if (key == "off") object.SetActive(false);
        if (key == "at") object.SetLocalPosition(ReadVector(value));
        if (key == "turn") object.SetLocalEuler(ReadVector(value));
        if (key == "scale") object.SetLocalScale(ReadVector(value));
    }
}

}

ObjectBuilder::ObjectBuilder(Json document, std::string owner)
    : _document(std::move(document)), _owner(std::move(owner)) {
    for (auto& name : _document.at("types")) {
        _types.push_back(Type::Named(name.get<std::string>()));
        if (!_types.back() || !_types.back()->make) {
            Log::Fault(_owner + ": this app has no component " + name.get<std::string>());
            // The empty place stays, because parts name their class by its position in this list.
            _types.back() = nullptr;
        }
    }
    auto& objects = _document.at("objects");
    _objects.reserve(objects.size());
    while (_objects.size() < objects.size()) _roots.push_back(MakeNext());
}

std::unique_ptr<SceneObject> ObjectBuilder::MakeNext(int depth) {
    if (depth > deepest) throw ReadError("the objects lie too deep in each other");
    // The count of objects made so far is the position of the next record. If A has 2 children,
    // the records A, B, C get the numbers 0, 1, 2, and A adopts B and C.
    auto& data = _document.at("objects").at(_objects.size());
    auto object = SceneObject::Make(data.at(0));
    _objects.push_back(object.get());
    if (data.size() > 3) SetExtras(*object, data[3]);
    std::vector<const Type*> seen;
    for (auto& part : data.at(2)) {
        auto* type = _types.at(part.at(0));
        if (!type) continue;
        // The second part of one class asks for number 1, so it doesn't get the component of the
        // first. A component that came along with another is reused.
        auto& component = FindOrAdd(*object, *type, int(std::count(seen.begin(), seen.end(), type)));
        seen.push_back(type);
        if (part.size() > 3) component.SetOn(part[3]);
        _parts.push_back({object.get(), &component, type, &part});
    }
    for (int children = data.at(1); children > 0; --children) object->Adopt(MakeNext(depth + 1));
    return object;
}

void ObjectBuilder::ReadFields() {
    while (ReadNext() < 1) {
    }
}

float ObjectBuilder::ReadNext() {
    if (_read == _parts.size()) return 1;
    // Counted before the reading, so that a part that throws is not tried again.
    auto& part = _parts[_read++];
    auto& data = *part.data;
    ContentReader reader(_owner, &_objects);
    reader.Begin(PathOf(*part.object) + ": " + part.type->name, data.size() > 2 ? &data[2] : nullptr);
    part.type->Read(data.at(1), part.type->FromTracked(*part.component), reader);
    // The last of 4 parts gives 4 / 4, exactly 1, which ends the loop in ReadFields().
    return float(_read) / float(_parts.size());
}

Component& ObjectBuilder::FindOrAdd(SceneObject& object, const Type& type, int number) {
    // The number counts down only at components of exactly this class, since && skips it for the
    // others.
    for (int i = 0; i < object.ComponentCount(); ++i)
        if (typeid(object.ComponentAt(i)) == *type.id && number-- == 0) return object.ComponentAt(i);
    return object.Add(type);
}

}

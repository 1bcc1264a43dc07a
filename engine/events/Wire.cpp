/*
 * Turns a line of content such as "Door.Open" into a call on a live object. Reading resolves the
 * text once to a target, an operation and any bracketed values, and throws a ReadError when that
 * fails. Expect then checks the operation's parameters against the types an event gives, and Call
 * repeats the same matching with real values when the event fires. Redirect moves a copied wire
 * onto other objects.
 */
#include "engine/events/Wire.h"

#include <boost/core/demangle.hpp>

#include "engine/describe/Type.h"
#include "engine/log/Log.h"
#include "engine/object/SceneObject.h"

namespace Engine {

namespace {

struct Found {
    Tracked* target = nullptr;
    const Operation* operation = nullptr;
};

/// The operation on the object itself or on the first of its components (of that class, if one is named).
Found FindOperation(SceneObject& object, std::string_view name, std::string_view className = {}) {
    if (className.empty())
        if (auto* operation = Type::Of(object)->FindOperation(name)) return {&object, operation};
    for (int i = 0; i < object.ComponentCount(); ++i) {
        auto& component = object.ComponentAt(i);
        auto* type = Type::Of(component);
        if (!type || (!className.empty() && type->name != className)) continue;
        if (auto* operation = type->FindOperation(name)) return {&component, operation};
    }
    return {};
}

}

Wire Wire::Read(const std::string& text, const Reader& reader) {
    // The bracket is cut off before the last dot is sought, so a dot inside an argument, as in
    // "Lamp.Dim(0.5)", doesn't split the path.
    auto bracket = text.find('(');
    std::string path = text.substr(0, bracket);
    auto dot = path.rfind('.');
    if (dot == path.npos) throw ReadError("expected Object.Operation, found '" + text + "'");
    std::string name = path.substr(dot + 1), owner = path.substr(0, dot);

    Found found;
    // The whole owner is tried as an object first. For "Door.Lock.Open" an object "Door.Lock"
    // wins; failing that, "Lock" is taken as a component class on "Door".
    if (auto* object = reader.FindObject(owner)) {
        found = FindOperation(*object, name);
    } else if (auto inner = owner.rfind('.'); inner != owner.npos) {
        if (auto* object = reader.FindObject(owner.substr(0, inner)))
            found = FindOperation(*object, name, owner.substr(inner + 1));
    } else {
        throw ReadError("no object is called '" + owner + "'");
    }
    if (!found.operation) throw ReadError("'" + owner + "' has no operation " + name);

    Wire wire;
    wire.target = found.target;
    wire.operation = found.operation;
    wire.text = text;
    if (bracket == text.npos) return wire;
    auto inside = text.substr(bracket + 1, text.rfind(')') - bracket - 1);
    Json values = Json::parse("[" + inside + "]", nullptr, false);
    // Text that doesn't parse as JSON becomes a single string, so (hello there) gives one value,
    // while () gives none.
    if (values.is_discarded()) values = Json::array({inside});
    // Brackets must supply every argument; they can't be mixed with the event's values.
    if (values.size() != wire.operation->arguments.size())
        throw ReadError(text + ": " + name + " takes " + std::to_string(wire.operation->arguments.size()) + " values");
    for (std::size_t i = 0; i < values.size(); ++i) {
        auto* kind = wire.operation->arguments[i];
        wire.fixed.push_back(kind->Make());
        kind->Read(values[i], wire.fixed.back().get(), reader);
    }
    return wire;
}

// Types must match exactly and in order, though the event's surplus values are skipped: given int
// and string, an operation taking a string passes, but one taking string then int throws.
void Wire::Expect(std::initializer_list<const std::type_info*> given) const {
    auto next = given.begin();
    for (std::size_t i = fixed.size(); i < operation->arguments.size(); ++i) {
        while (next != given.end() && **next != operation->arguments[i]->Id()) ++next;
        if (next == given.end())
            throw ReadError(text + ": " + operation->name + " needs a " + operation->arguments[i]->Name() + " in brackets");
        ++next;
    }
}

void Wire::Redirect(const Redirection& to) {
    target = to(target.Get());
    for (std::size_t i = 0; i < fixed.size(); ++i) {
        auto* kind = operation->arguments[i];
        // Copied wires share their fixed values through the shared_ptr, so each is cloned before
        // redirecting; otherwise the source wire would change too.
        auto own = kind->Make();
        kind->Copy(fixed[i].get(), own.get());
        kind->Redirect(own.get(), to);
        fixed[i] = std::move(own);
    }
}

void Wire::Call(std::initializer_list<EventValue> values) const {
    auto* object = target.Get();
    if (!object) return;
    std::vector<void*> given;
    for (auto& value : fixed) given.push_back(value.get());
    auto next = values.begin();
    while (given.size() < operation->arguments.size()) {
        auto& wanted = operation->arguments[given.size()]->Id();
        while (next != values.end() && *next->type != wanted) ++next;
        if (next == values.end()) {
            Log::Fault("The event has no value for " + text);
            return;
        }
        // Only the address is passed on, so the event's values must outlive the call.
        given.push_back(const_cast<void*>((next++)->value));
    }
    operation->call(Type::Of(*object)->FromTracked(*object), given.data());
}

}

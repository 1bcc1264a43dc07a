#pragma once
#include <initializer_list>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/object/Ref.h"

namespace Engine {

class Reader;
struct Operation;

/// One value that an event hands to its listeners.
struct EventValue {
    const std::type_info* type;
    const void* value;
};

/// A listener that content names: an operation of an object or of one of its components.
class Wire {
public:
    /// Reads "Path.Operation", "Path.Component.Operation" or either with "(arguments)".
    /// Throws a ReadError that says what is wrong.
    static Wire Read(const std::string& text, const Reader& reader);
    void Call(std::initializer_list<EventValue> values) const;
    /// Points the target and fixed arguments into the copied tree.
    /// Refuses an operation that needs more than these values of the event.
    void Expect(std::initializer_list<const std::type_info*> given) const;
    void Redirect(const class Redirection& to);

    Ref<Tracked> target;
    const Operation* operation = nullptr;
    std::vector<std::shared_ptr<void>> fixed;
    std::string text;
};

}

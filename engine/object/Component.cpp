/*
 * Keeps all components in one linked list in the order of their making, passes changes of their
 * switch on to the World, and words the place of a caught error for the log.
 */
#include "engine/object/Component.h"

#include <boost/core/demangle.hpp>

#include "engine/describe/Type.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/Path.h"
#include "engine/object/World.h"

namespace Engine {

Component* Component::_first = nullptr;
Component* Component::_last = nullptr;

// Appends at the end; in an empty list the new one becomes the first too.
Component::Component() : _previous(_last) { (_last ? _last->_next : _first) = this; _last = this; }

Component::~Component() {
    (_previous ? _previous->_next : _first) = _next;
    (_next ? _next->_previous : _last) = _previous;
}

void Component::SetOn(bool on) {
    if (_on == on) return;
    _on = on;
    // Without an object yet, the switch is just remembered.
    if (_object) World::Now().UpdateLive(*this);
}

void ReportCaught(std::string_view what, const Tracked* of) {
    std::string where(what);
    if (auto* component = dynamic_cast<const Component*>(of))
        where += " of " + PathOf(component->Object()) + " (" + boost::core::demangle(typeid(*component).name()) + ")";
    else if (auto* object = dynamic_cast<const SceneObject*>(of))
        where += " of " + PathOf(*object);
    Log::CaughtCurrent(where);
}

REGISTER_TYPE(Component)

}

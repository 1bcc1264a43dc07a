#include "engine/object/Ref.h"

#include <boost/core/demangle.hpp>

namespace Engine {

NoneError::NoneError(const std::type_info& type)
    : std::logic_error("there is no " + boost::core::demangle(type.name()) + " here") {}

void RefBase::ThrowNone(const std::type_info& type) { throw NoneError(type); }

Tracked::~Tracked() {
    _life->over = true;
    if (--_life->holders == 0) delete _life;
}

}

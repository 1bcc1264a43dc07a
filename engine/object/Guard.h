#pragma once
#include <string_view>

#include "engine/object/Ref.h"

namespace Engine {

/// Logs the error being handled, with the hook or callback and the object that it belongs to.
void ReportCaught(std::string_view what, const Tracked* of);

/// The edge of a hook or callback: an error in it is logged and goes no further. False after an error.
///
///     Guard("clicked", this, [&] { onClick(); });
template <class Action>
bool Guard(std::string_view what, const Tracked* of, const Action& action) {
    try {
        action();
        return true;
    } catch (...) {
        ReportCaught(what, of);
        return false;
    }
}

}

/*
 * Holds the functions that empty process-wide values and runs them from the back until none is
 * left.
 */
#include "engine/base/ProcessWide.h"

#include <vector>

namespace Engine {

namespace {
std::vector<std::function<void()>>& Values() {
    static std::vector<std::function<void()>> values;
    return values;
}
}

void ProcessWideValues::Remember(std::function<void()> empty) { Values().push_back(std::move(empty)); }

void ProcessWideValues::EmptyAll() {
    while (!Values().empty()) {
        // Taken off the list before it runs, because running it may add others.
        auto empty = std::move(Values().back());
        Values().pop_back();
        empty();
    }
}

}

#include "engine/object/Layers.h"

#include <array>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"

namespace Engine::Layers {

namespace {

struct Names {
    std::array<std::string, 32> byNumber;
    Names() {
        byNumber[Default] = "Default";
        byNumber[Unprobed] = "Unprobed";
        byNumber[Interface] = "Interface";
        // Some content goes by these numbers; what looks for a name that nothing uses ends up in 31.
        byNumber[8] = "8";
        byNumber[10] = "10";
        byNumber[31] = "31";
    }
};
ProcessWide<Names> names;

}

int Find(const std::string& name) {
    if (name.empty()) return -1;
    for (int i = 0; i < 32; ++i)
        if (names->byNumber[i] == name) return i;
    return -1;
}

int Use(const std::string& name) {
    if (int known = Find(name); known >= 0) return known;
    for (auto& free : names->byNumber)
        if (free.empty() && !name.empty()) {
            free = name;
            return int(&free - names->byNumber.data());
        }
    Log::Fault("There is no layer left for " + name);
    return Default;
}

unsigned Mask(const std::vector<std::string>& of) {
    unsigned mask = 0;
    for (auto& name : of) mask |= 1u << Use(name);
    return mask;
}

}

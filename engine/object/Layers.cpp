/*
 * Keeps one table of 32 layer names for the process and reads and writes layer masks with it. Find
 * only looks a name up, while Use also claims a number for a new one. Masks read from a list go
 * through Use, so merely naming a layer in content can claim a number.
 */
#include "engine/object/Layers.h"

#include <array>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"

namespace Engine {

namespace {

struct Names {
    std::array<std::string, 32> byNumber;
    /// When each was last asked for.
    std::array<int, 32> used{};
    // Goes up by one whenever Use hands out a number, so a smaller entry in `used` means longer
    // out of use.
    int now = 0;
    Names() {
        byNumber[Layers::Default] = "Default";
        byNumber[Layers::Unprobed] = "Unprobed";
        byNumber[Layers::Interface] = "Interface";
        // Some content goes by these numbers; what looks for a name that nothing uses ends up in 31.
        byNumber[8] = "8";
        byNumber[10] = "10";
        byNumber[31] = "31";
    }
    // These must be the numbers that the constructor names; one left out here could be given to
    // another name.
    bool IsFixed(int i) const { return i == 0 || i == 2 || i == 5 || i == 8 || i == 10 || i == 31; }

    /// A number without a name, or else the one that has been out of use for longest; -1 when all are in use.
    int FindFree() const {
        unsigned taken = 0;
        for (auto& component : World::Now().FindInMemory<Component>()) taken |= 1u << component->Object().Layer();
        int free = -1;
        // A nameless number wins at once, so the first new name gets 1 and the next 3. Otherwise,
        // if 12 was last used at 40 and 13 at 25, and neither is taken, 13 is chosen.
        for (int i = 0; i < 32; ++i) {
            if (byNumber[i].empty()) return i;
            if (!IsFixed(i) && !(taken >> i & 1) && (free < 0 || used[i] < used[free])) free = i;
        }
        return free;
    }
};
ProcessWide<Names> names;

}

int Layers::Find(const std::string& name) {
    // Numbers without a name hold an empty string, which an empty name would match.
    if (name.empty()) return -1;
    for (int i = 0; i < 32; ++i)
        if (names->byNumber[i] == name) return i;
    return -1;
}

int Layers::Use(const std::string& name) {
    int number = Find(name);
    if (number < 0) number = name.empty() ? 0 : names->FindFree();
    if (number < 0) {
        Log::Fault("There is no layer left for " + name);
        return Default;
    }
    // This replaces the former name of a reused number, so Find no longer knows that one.
    if (!name.empty()) names->byNumber[number] = name;
    names->used[number] = ++names->now;
    return number;
}

std::string KindFor<LayerMask>::Name() const { return "all, a list of layers or {allBut: a list of layers}"; }
void KindFor<LayerMask>::ReadValue(const Json& data, LayerMask& value, const Reader& reader) const {
    if (data == "all") {
        value = {};
    } else if (data.is_number_unsigned()) {
        value = data.get<unsigned>();
    } else if (data.is_object() && data.size() == 1 && data.contains("allBut")) {
        // The inner value may take any form that is read here. For [Interface] it is 1 << 5 =
        // 0x20, which turns into 0xFFFFFFDF.
        ReadValue(data["allBut"], value, reader);
        value.bits = ~value.bits;
    } else {
        std::vector<std::string> layers;
        if (!data.is_array()) Refuse(data);
        KindOf<std::vector<std::string>>().Read(data, &layers, reader);
        value.bits = 0;
        for (auto& layer : layers) value.bits |= 1u << Layers::Use(layer);
    }
}
Json KindFor<LayerMask>::WriteValue(const LayerMask& value, const Writer&) const { return value.bits; }

}

#pragma once
#include <string>
#include <vector>

#include "engine/describe/Kinds.h"

/// The names of the layers 0 to 31, by which cameras, lights and rays choose objects. A name gets a free
/// number when content or code first uses it. When all are taken, one that no object has any more is used anew.
///
///     object.SetLayerOfTree(Layers::Use("Balls"));
namespace Engine::Layers {

constexpr int Default = 0, Unprobed = 2, Interface = 5;

/// The layer's number, or -1 when nothing uses the name.
int Find(const std::string& name);
int Use(const std::string& name);

}

namespace Engine {

/// Some of the layers, a bit each. Content names them: all, [Default, Balls] or {allBut: [Interface]}.
struct LayerMask {
    unsigned bits = ~0u;
    LayerMask() = default;
    LayerMask(unsigned b) : bits(b) {}
    operator unsigned() const { return bits; }
    bool Has(int layer) const { return (bits >> layer & 1) != 0; }
};
ENGINE_KIND(LayerMask)

}

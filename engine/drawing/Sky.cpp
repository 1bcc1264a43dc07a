#include "engine/drawing/Sky.h"

#include "engine/base/ProcessWide.h"

namespace Engine {

REGISTER_TYPE(Sky)
REGISTER_TYPE(Sun)

namespace {
ProcessWide<std::vector<Sky*>> skies;
ProcessWide<std::vector<Sun*>> suns;
}

// The one that came last counts.
Ref<Sky> Sky::Now() { return skies->empty() ? nullptr : skies->back(); }
void Sky::OnEnabled() { skies->push_back(this); }
void Sky::OnDisabled() { std::erase(*skies, this); }

Ref<Sun> Sun::Now() { return suns->empty() ? nullptr : suns->back(); }
void Sun::OnEnabled() { suns->push_back(this); }
void Sun::OnDisabled() { std::erase(*suns, this); }

}

#include "engine/drawing/DrawGroup.h"

#include "engine/base/ProcessWide.h"
#include "engine/object/SceneObject.h"

namespace Engine {

REGISTER_TYPE(DrawGroup)

namespace {
ProcessWide<std::vector<DrawGroup*>> live;
}

const std::vector<DrawGroup*>& DrawGroup::Live() { return *live; }
const DrawGroup* DrawGroup::Over(const SceneObject& object) {
    const DrawGroup* nearest = nullptr;
    if (live->empty()) return nullptr;
    for (auto* at = &object; at; at = at->Parent().Get())
        for (auto* group : *live) {
            if (&group->Object() != at) continue;
            if (group->IsHidden()) return group;
            if (!nearest && group->opacity < 1) nearest = group;
        }
    return nearest;
}

void DrawGroup::OnEnabled() { live->push_back(this); }
void DrawGroup::OnDisabled() { std::erase(*live, this); }

}

/*
 * Keeps the enabled groups in a list and by their object, so that `Over` can climb from any object
 * to its root and find the groups that affect it.
 */
#include "engine/drawing/DrawGroup.h"

#include <unordered_map>

#include "engine/base/ProcessWide.h"
#include "engine/object/SceneObject.h"

namespace Engine {

REGISTER_TYPE(DrawGroup)

namespace {
ProcessWide<std::vector<DrawGroup*>> live;
ProcessWide<std::unordered_map<const SceneObject*, DrawGroup*>> byObject;
}

const std::vector<DrawGroup*>& DrawGroup::Live() { return *live; }

DrawGroup::Groups DrawGroup::Over(const SceneObject& object) {
    Groups groups;
    if (live->empty()) return groups;
    for (auto* at = &object; at; at = at->Parent().Get()) {
        auto found = byObject->find(at);
        if (found == byObject->end()) continue;
        auto* group = found->second;
        // Overwritten on the way up, so the outermost wins.
        if (group->together) groups.together = group;
        // A hidden group further up beats a nearer one that only fades.
        if (group->IsHidden()) return {group, groups.together};
        if (!groups.fading && group->opacity < 1) groups.fading = group;
    }
    return groups;
}

void DrawGroup::OnEnabled() {
    live->push_back(this);
    (*byObject)[&Object()] = this;
}
void DrawGroup::OnDisabled() {
    std::erase(*live, this);
    // The entry may already belong to another group on the same object.
    if (auto found = byObject->find(&Object()); found != byObject->end() && found->second == this) byObject->erase(found);
}

}

/*
 * Finds the picture for a kind of activity, searching from the back so that the later of two equal
 * kinds wins; with no mappings it gives null.
 */
#include "hub/past/ActivityIconContainer.h"

#include <ranges>

namespace Kelvex::Core::Achievements::Progress {

AssetRef<Sprite> ActivityIconContainer::GetIconForActivityType(ActivityType type) const {
    for (auto& mapping : std::views::reverse(_activityTypeIcons))
        if (mapping.activityType == type) return mapping.icon;
    return _activityTypeIcons.empty() ? nullptr : _activityTypeIcons.front().icon;
}

REGISTER_TYPE(ActivityTypeMapping)
REGISTER_TYPE(ActivityIconContainer)

}

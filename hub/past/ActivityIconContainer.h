#pragma once
#include "engine/drawing/Sprite.h"
#include "online/records/AchievementRecords.h"

namespace Kelvex::Core::Achievements::Progress {
using namespace Engine;
using Kelvex::Achievements::PastActivitiesData;
using ActivityType = Kelvex::Achievements::PastActivityType;

struct ActivityTypeMapping {
    ActivityType activityType = ActivityType::Unknown;
    AssetRef<Sprite> icon;
    DESCRIBE(ActivityTypeMapping, (), activityType, icon)
};

/// A picture for each kind of activity. The first one stands for all others too.
class ActivityIconContainer : public DataAsset {
public:
    AssetRef<Sprite> GetIconForActivityType(ActivityType type) const;

private:
    std::vector<ActivityTypeMapping> _activityTypeIcons;
    DESCRIBE(ActivityIconContainer, (), _activityTypeIcons)
};

}

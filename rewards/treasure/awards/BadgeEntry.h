#pragma once
#include "engine/ui/Text.h"
#include "online/records/AchievementRecords.h"

namespace Kelvex::Core::Achievements {
using namespace Engine;
using Kelvex::Achievements::BadgeData;

/// A badge on the awards page: its medal, grey until it is earned, and what for.
class BadgeEntry : public Component {
public:
    void SetUp(const BadgeData& badge, const SceneObject& medal);
    void MarkAsSeen() { redDot->SetActive(false); }
    const Ref<Text>& Title() const { return title; }

private:
    Ref<SceneObject> visualsParent, redDot;
    Ref<Text> title, date;
    AssetRef<Material> grayscaleMaterial;
    DESCRIBE(BadgeEntry, (Component), visualsParent, title, date, grayscaleMaterial, redDot)
};

}

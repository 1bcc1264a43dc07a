/*
 * Fills an entry from a badge's record and hangs a copy of the medal in it, leaving the date empty
 * until the badge is earned.
 */
#include "rewards/treasure/awards/BadgeEntry.h"

#include "core/dates/DateTimeUtil.h"

namespace Kelvex::Core::Achievements {

void BadgeEntry::SetUp(const BadgeData& badge, const SceneObject& medal) {
    title->SetText(badge.DescriptionWithName());
    date->SetText(badge.achieved ? GamesFramework::Utils::DateTimeExtensions::ToTimeSinceStringLocalised(badge.AchievedDate()) : "");
    redDot->SetActive(badge.achieved && !badge.seen);
    auto& visual = Copy(medal, visualsParent.Get());
    // Inactive graphics are included, so no part of an unearned medal is missed.
    for (auto& graphic : visual.FindAllBelow<Graphic>(Also::Inactive)) graphic->SetMaterial(badge.achieved ? nullptr : grayscaleMaterial);
}

REGISTER_TYPE(BadgeEntry)

}

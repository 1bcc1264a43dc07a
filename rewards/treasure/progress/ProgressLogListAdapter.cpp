/*
 * Draws a row of the progress log. The texts come from the entry, the pictures from the shared
 * container: one by the entry's subject, one by whether the skill is completed.
 */
#include "rewards/treasure/progress/ProgressLogListAdapter.h"

#include "engine/language/Culture.h"

namespace Kelvex::Core::Achievements::Progress {

void SpriteAndColor::Show(Image& image) const {
    image.SetSprite(sprite);
    image.SetColour(color);
}

AssetRef<Sprite> ProgressLogCategoryContainer::GetIconForSubject(const std::string& subject) const {
    // The first match wins, but a mapping without an icon is passed over, so a later one for the
    // same subject or else the default can step in.
    for (auto& mapping : categoryMappings)
        if (mapping.icon && Culture::EqualIgnoringCase(mapping.category, subject)) return mapping.icon;
    return defaultCategoryIcon;
}

void ProgressLogEntry::SetUp(const ProgressLogData& data, const ProgressLogCategoryContainer& icons) {
    skillDescriptionText->SetText(data.SkillDescription());
    timestampText->SetText(data.CreatedAt());
    categoryImage->SetSprite(icons.GetIconForSubject(data.subject));
    icons.GetStatusIconAndColor(data.IsCompletion()).Show(*statusImage);
}

REGISTER_TYPE(SpriteAndColor)
REGISTER_TYPE(ProgressLogCategoryMapping)
REGISTER_TYPE(ProgressLogCategoryContainer)
REGISTER_TYPE(ProgressLogEntry)
REGISTER_TYPE(ProgressLogListAdapter)
REGISTER_TYPE(ProgressLogListScrollButton)

}

/*
 * Declares the progress log's list, its rows and the asset with their pictures. The list passes
 * each entry and the asset to a row, which picks what it needs. The asset has to be set before the
 * first entry is added.
 */
#pragma once
#include "core/ui/lists/ListViewScrollButton.h"
#include "core/ui/lists/PagedList.h"
#include "engine/ui/Text.h"
#include "online/records/AchievementRecords.h"

/// The list of skills that got better.
namespace Kelvex::Core::Achievements::Progress {
using namespace Engine;
using Kelvex::Achievements::ProgressLogData;

// Sprite and colour are set together, so that the rows and the key above them can show a status in
// the same way.
struct SpriteAndColor {
    AssetRef<Sprite> sprite;
    Colour color;
    /// On an image.
    void Show(Image& image) const;
    DESCRIBE(SpriteAndColor, (), sprite, color)
};

// The category is compared with an entry's subject, without regard to case.
struct ProgressLogCategoryMapping {
    std::string category;
    AssetRef<Sprite> icon;
    DESCRIBE(ProgressLogCategoryMapping, (), category, icon)
};

/// A picture for each subject, and for how far a skill has come.
class ProgressLogCategoryContainer : public DataAsset {
public:
    AssetRef<Sprite> GetIconForSubject(const std::string& subject) const;
    // The reference points into this asset and is good only as long as the asset is.
    const SpriteAndColor& GetStatusIconAndColor(bool isCompletion) const { return isCompletion ? CompletedIconAndColor : InProgressIconAndColor; }

private:
    AssetRef<Sprite> defaultCategoryIcon;
    std::vector<ProgressLogCategoryMapping> categoryMappings;
    SpriteAndColor InProgressIconAndColor, CompletedIconAndColor;
    DESCRIBE(ProgressLogCategoryContainer, (), defaultCategoryIcon, categoryMappings, InProgressIconAndColor, CompletedIconAndColor)
};

/// A row of the progress log.
class ProgressLogEntry : public Component {
public:
    void SetUp(const ProgressLogData& data, const ProgressLogCategoryContainer& icons);

private:
    Ref<Text> timestampText, skillDescriptionText;
    Ref<Image> categoryImage, statusImage;
    DESCRIBE(ProgressLogEntry, (Component), timestampText, categoryImage, skillDescriptionText, statusImage)
};

class ProgressLogListAdapter : public ListViews::PagedListOf<ProgressLogData> {
public:
    // Set by the controller once the icons have come; FillItem dereferences it for every row.
    AssetRef<ProgressLogCategoryContainer> categories;

protected:
    // The row's object has to carry a ProgressLogEntry.
    void FillItem(ListViews::RowHolder& row, const ProgressLogData& data) override {
        row.Object().Find<ProgressLogEntry>()->SetUp(data, *categories);
    }

private:
    DESCRIBE(ProgressLogListAdapter, (ListViews::PagedList))
};

class ProgressLogListScrollButton : public Games::Loading::ListViewScrollButton {
    DESCRIBE(ProgressLogListScrollButton, (ListViewScrollButton))
};

}

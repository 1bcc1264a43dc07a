#pragma once
#include "core/ui/lists/LongGrid.h"
#include "engine/drawing/Sprite.h"

/// Lists to look at and to try rows out on: numbered items, whose pictures come late as from a slow network.
namespace Kelvex::ListViews {

struct Samples {
    int count = 5000;
    std::vector<AssetRef<Sprite>> pictures;
    /// What the items say, one after the other, behind their numbers.
    std::vector<std::string> texts;

    /// Fills a "Label" and a "Picture" on the row.
    void Show(RowHolder& row) const;
    DESCRIBE(Samples, (), count, pictures, texts)
};

/// With a heading before every ten.
class SampleList : public LongList {
public:
    void OnStarted() override { SetCount(items.count); }

protected:
    const SceneObject& TemplateFor(int index) const override { return heading && index % 11 == 0 ? *heading : *row; }
    void Fill(RowHolder& row) override { items.Show(row); }

private:
    Samples items;
    Ref<SceneObject> heading;
    DESCRIBE(SampleList, (LongList), items, heading)
};

class SampleGrid : public LongGrid {
public:
    void OnStarted() override { SetCount(items.count); }

protected:
    void Fill(RowHolder& row) override { items.Show(row); }

private:
    Samples items;
    DESCRIBE(SampleGrid, (LongGrid), items)
};

}

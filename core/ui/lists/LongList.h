#pragma once
#include <map>

#include "core/ui/lists/IListScrollTarget.h"
#include "core/ui/lists/RowHolder.h"
#include "engine/ui/ScrollView.h"

namespace Kelvex::ListViews {

/// A list of any length. It makes only the rows that are in sight and hands them other items while it scrolls: 5,000
/// friends are as smooth as five.
///
///     class Scores : public LongList {                          // in C++
///     public:
///         ItemList<Score> Data{*this};                          // Data.Reset(scores) shows them
///     protected:
///         void Fill(RowHolder& row) override {
///             row.Object().Find<ScoreRow>()->Show(Data[row.Index()]);
///         }
///     private:
///         DESCRIBE(Scores, (LongList))
///     };
///
///     - {use: ui/LongList, Scores: {row: ScoreRow}}             # in content: ScoreRow is a template
///
/// It runs along its scroll view. A row is as wide as the list, and as high as its template, unless a `ContentFitter`
/// on its root or `RowHolder::UpdateSize` says otherwise; it may change later, and nothing in sight jumps. `LongGrid`
/// puts several items side by side, a `PickerWheel` beside it brings one to the middle.
class LongList : public Component, public IRectangleSize, public Games::Loading::IListScrollTarget {
public:
    using Needs = Companions<ScrollView>;
    /// After the scroll view has moved.
    static constexpr int order = 100;

    /// What its rows are copies of.
    Ref<SceneObject> row;
    float spacing = 0;
    /// Left, bottom, right, top.
    Vec4 padding{0};

    int Count() const { return _count; }
    /// Other items altogether, so many. An `ItemList` calls it, as `Change`.
    void SetCount(int count);
    /// From one item on so many have gone, and so many have come in their place.
    void Change(int at, int removed, int added);
    /// Fills all rows anew: what the items show has changed.
    void Refresh() { Change(0, _count, _count); }

    /// Brings a point of an item to a point of the view; both go from 0, the start, to 1. A finger ends the way there.
    void ScrollTo(int index, float place = 0, float itemPoint = 0, float seconds = 0);
    void ScrollByAbstractDelta(float units) override;
    /// The row that shows an item, or null while it is out of sight.
    RowHolder* RowOf(int index) const;
    /// The item at a point of the view; -1 in an empty list.
    int ItemAt(float place) const;

    void OnCreated() override;
    void OnLateFrame() override;
    void OnRectangleSize() override;

protected:
    /// Shows the item `row.Index()` on a row.
    virtual void Fill(RowHolder& row) = 0;
    /// For rows of several kinds.
    virtual const SceneObject& TemplateFor(int index) const;
    /// Whether a row that showed another item may show this one.
    virtual bool Suits(const RowHolder& row, int index) const;
    virtual std::unique_ptr<RowHolder> NewHolder() const { return std::make_unique<RowHolder>(); }

    // A line is a row of a list, and several cells of a grid.
    virtual int PerLine() const { return 1; }
    /// What a line takes before it has been seen.
    virtual float ExpectedSize(int line) const;
    /// Where an item lies across the list: its start and its size.
    virtual std::pair<float, float> Across(int index) const;

    /// 0 for a list that goes across, 1 for one that goes down.
    int Axis() const { return _scroll && _scroll->vertical ? 1 : 0; }
    Rectangle& Content() const { return *_scroll->Content(); }

private:
    friend class RowWatch;
    int LineCount() const { return int(_sizes.size()); }
    double StartOf(int line) const;
    int LineAt(double place) const;
    double Length() const;
    double Offset() const;
    void SetOffset(double offset);
    /// Moves the content without anybody noticing.
    void ShiftBy(double way);
    double Within(double offset) const;
    double OffsetFor(int index, float place, float itemPoint) const;
    float ViewLength() const { return _scroll->Viewport().Size()[Axis()]; }

    void MakeLines();
    /// Brings the rows in line with what is in sight.
    void Update();
    std::unique_ptr<RowHolder> Make(const SceneObject& original);
    RowHolder& Take(int index);
    void Free(int from, int to);
    void PlaceAcross(RowHolder& holder);
    void PlaceRows();
    void Measure(int line);
    void RowResized(const Rectangle& root);

    Ref<ScrollView> _scroll;
    int _count = 0, _perLine = 1;
    /// Of each line, as it was measured last or is expected.
    std::vector<float> _sizes;
    double _sum = 0;
    /// The line whose start was asked for last, and that start.
    mutable int _known = 0;
    mutable double _knownStart = 0;
    std::map<int, std::unique_ptr<RowHolder>> _rows;
    std::vector<std::unique_ptr<RowHolder>> _spare;
    bool _isBusy = false;
    DESCRIBE(LongList, (Component), row, spacing, padding, Refresh)
};

}

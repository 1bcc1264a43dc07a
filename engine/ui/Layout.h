#pragma once
#include "engine/ui/Rectangle.h"

/// Sizes that follow from content. Widths are measured from the leaves upwards and applied downwards, then heights:
/// a text may need more height where it got less width.
///
/// An element tells how large it wants to be; a group places its children:
///
///     - name: Buttons
///       HorizontalGroup: {spacing: 24, padding: [20, 20, 20, 20]}
///       ContentFitter: {horizontal: Preferred}
///
/// Any change of size, children or content marks what needs it, and it is done once before the frame is painted.
namespace Engine {

/// Along one axis (0 across, 1 up). Below 0 means no opinion.
struct LayoutWish {
    float min = -1, preferred = -1, flexible = -1;
};

/// A component that has an opinion on its rectangle's size.
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;
    /// Called after the children have been measured; heights come when widths are settled.
    virtual LayoutWish Measure(int axis) = 0;
    /// Of several opinions on one object the one of the highest priority counts, then the largest.
    virtual int LayoutPriority() const { return 0; }
};

/// Places its children along an axis.
class ILayoutGroup {
public:
    virtual ~ILayoutGroup() = default;
    virtual void Arrange(int axis) = 0;
};

/// Sizes its own rectangle along an axis, before its children are placed.
class ILayoutSelf {
public:
    virtual ~ILayoutSelf() = default;
    virtual void ArrangeSelf(int axis) = 0;
};

namespace Layout {

/// What a rectangle wants, as measured last.
LayoutWish WishOf(const Rectangle& rect, int axis);
/// Has what depends on it laid out before the next painting. Call it after a change of something that counts when it is
/// measured or when it places its children.
void Mark(Rectangle& rect);
void Mark(const SceneObject& object);
/// For the rectangle itself: the layout's own doing needs no further one.
void MarkResized(Rectangle& rect);
/// Lays out a part of the interface at once, wherever it is called.
void Rebuild(Rectangle& rect);
/// Lays out all that was marked.
void Run();
/// The children that take part, in order.
std::vector<Rectangle*> ChildrenOf(const Rectangle& rect);
/// Puts a child's lower or left edge at a distance from its parent's.
void Put(Rectangle& child, int axis, float from, float size);

}

enum class FitMode { Off, Minimum, Preferred };
DESCRIBE_ENUM(FitMode, Off, Minimum, Preferred)

/// Overrides what an element wants; -1 leaves it.
class LayoutElement : public Component, public ILayoutElement {
public:
    using Needs = Companions<Rectangle>;
    bool ignoreLayout = false;
    float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;
    int priority = 1;

    LayoutWish Measure(int axis) override;
    int LayoutPriority() const override { return priority; }
    void OnEnabled() override { Layout::Mark(Object()); }
    DESCRIBE(LayoutElement, (Component), ignoreLayout, minWidth, minHeight, preferredWidth, preferredHeight,
             flexibleWidth, flexibleHeight, priority)
};

/// What rows, columns and grids share.
class LayoutGroup : public Component, public ILayoutGroup, public ILayoutElement {
public:
    using Needs = Companions<Rectangle>;
    /// Left, bottom, right, top.
    Vec4 padding{0};
    /// Where the children stand when there is room left: 0 is left or below, 1 right or above.
    Vec2 alignment{0.5f, 0.5f};

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Rectangle& Box() const { return *Rectangle::Of(Object()); }
    float PaddingAlong(int axis) const { return padding[axis] + padding[axis + 2]; }

private:
    DESCRIBE(LayoutGroup, (Component), padding, alignment)
};

/// A row or a column. Children get their preferred size; spare room goes to the flexible ones, and where there is too
/// little all shrink towards their minimum.
class LineGroup : public LayoutGroup {
public:
    float spacing = 0;
    /// Whether children fill the group across its line.
    bool stretch = false;

    LayoutWish Measure(int axis) override;
    void Arrange(int axis) override;

protected:
    explicit LineGroup(int along) : _along(along) {}

private:
    void ArrangeLine(std::vector<Rectangle*> children);
    int _along;
    DESCRIBE(LineGroup, (LayoutGroup), spacing, stretch)
};

class HorizontalGroup : public LineGroup {
public:
    HorizontalGroup() : LineGroup(0) {}
    DESCRIBE(HorizontalGroup, (LineGroup))
};
/// From top to bottom.
class VerticalGroup : public LineGroup {
public:
    VerticalGroup() : LineGroup(1) {}
    DESCRIBE(VerticalGroup, (LineGroup))
};

/// Cells of one size, row by row from the upper left.
class GridGroup : public LayoutGroup {
public:
    Vec2 spacing{0};
    /// Cells a row; 0 takes as many as fit.
    int columns = 0;
    /// In their stead: how many rows there are to be.
    int rows = 0;

    Vec2 CellSize() const { return cellSize; }
    void SetCellSize(Vec2 size);
    /// The fixed number of columns or rows, or 0.
    int FixedCount() const { return rows > 0 ? rows : columns; }

    LayoutWish Measure(int axis) override;
    void Arrange(int axis) override;

protected:
    Vec2 cellSize{100};

private:
    int ColumnsFor(float width, int count) const;
    DESCRIBE(GridGroup, (LayoutGroup), cellSize, spacing, columns, rows)
};

/// A component that sizes its own rectangle.
class LayoutSelf : public Component, public ILayoutSelf {
public:
    using Needs = Companions<Rectangle>;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Rectangle& Box() const { return *Rectangle::Of(Object()); }

private:
    DESCRIBE(LayoutSelf, (Component))
};

/// Gives its rectangle the size that its content wants.
class ContentFitter : public LayoutSelf {
public:
    FitMode horizontal = FitMode::Off, vertical = FitMode::Off;
    void ArrangeSelf(int axis) override;
    DESCRIBE(ContentFitter, (LayoutSelf), horizontal, vertical)
};

/// Keeps width and height in proportion: fits into its parent, or covers it.
class AspectFitter : public LayoutSelf {
public:
    /// Width by height.
    float aspect = 1;
    bool cover = false;
    void ArrangeSelf(int axis) override;
    DESCRIBE(AspectFitter, (LayoutSelf), aspect, cover)
};

}

/*
 * Collects rectangles whose layout is out of date and brings them up to date in Run. From each
 * mark it climbs to the highest group or self-sizing rectangle that depends on it, and lays these
 * out from the outside inwards. Widths are measured and applied before heights, which may depend
 * on them. Groups read the measured wishes of their children and place them through Put. Marks
 * made meanwhile wait for the next round.
 */
#include "engine/ui/Layout.h"

#include "engine/base/ProcessWide.h"
#include "engine/object/Guard.h"

namespace Engine {

namespace {

struct State {
    std::vector<Ref<Rectangle>> marked;
    bool rebuilding = false;
};
ProcessWide<State> state;

/// A change that itself asks for changes is followed this far within one frame.
constexpr int mostRounds = 8;

template <class Visit>
void ForEachElement(const Rectangle& rect, const Visit& visit) {
    auto& object = rect.Object();
    for (int i = 0; i < object.ComponentCount(); ++i)
        if (auto& component = object.ComponentAt(i); component.IsLive())
            if (auto* element = dynamic_cast<ILayoutElement*>(&component)) visit(*element);
}

bool TakesPart(const Rectangle& rect) {
    auto& object = rect.Object();
    if (!object.IsActiveInScene() || object.IsDoomed()) return false;
    auto element = object.Find<LayoutElement>();
    return !element || !element->IsLive() || !element->ignoreLayout;
}

// Merges the opinions of all live elements, in whatever order they stand. A picture with preferred
// 100 at priority 0 and a LayoutElement with 40 at priority 1 give 40 either way; what the higher
// one leaves below 0 still comes from the lower.
void MeasureOwn(Rectangle& rect, int axis) {
    LayoutWish all;
    int priority = INT32_MIN;
    ForEachElement(rect, [&](ILayoutElement& element) {
        LayoutWish wish = element.Measure(axis);
        bool outranks = element.LayoutPriority() > priority;
        if (element.LayoutPriority() < priority) {
            // A lower rank only fills in what nobody above has an opinion on.
            if (all.min < 0) all.min = wish.min;
            if (all.preferred < 0) all.preferred = wish.preferred;
            if (all.flexible < 0) all.flexible = wish.flexible;
            return;
        }
        auto merge = [&](float& into, float value) {
            if (value >= 0) into = outranks ? value : std::max(into, value);
        };
        merge(all.min, wish.min);
        merge(all.preferred, wish.preferred);
        merge(all.flexible, wish.flexible);
        priority = element.LayoutPriority();
    });
    rect.wishes[axis] = {all.min, all.preferred, all.flexible};
}

/// Measures what is out of date, or all of it. Heights are also out of date where the width has changed.
void MeasureTree(Rectangle& rect, int axis, bool all) {
    bool otherWidth = axis == 1 && rect.measuredWidth != rect.Size().x;
    // The walk ends at a rectangle that is up to date, so one below it is reached only if all
    // between are out of date; TopFor marks the parents for that.
    if (!all && !rect.isStale && !otherWidth) return;
    auto& object = rect.Object();
    for (int i = 0; i < object.ChildCount(); ++i)
        if (auto* child = Rectangle::Of(object.Child(i)); child && child->Object().IsActiveInScene())
            MeasureTree(*child, axis, all);
    if (axis == 1) {
        // Cleared only in the height pass, which still needs the flag that the width pass went by.
        rect.isStale = false;
        rect.measuredWidth = rect.Size().x;
    }
    // Last, because a group's Measure reads the wishes its children have just got.
    MeasureOwn(rect, axis);
}

void ArrangeTree(Rectangle& rect, int axis) {
    // Its own size comes first, since the group then places the children within it.
    if (rect.layoutSelf) Guard("layout", &rect, [&] { rect.layoutSelf->ArrangeSelf(axis); });
    if (rect.layoutGroup) Guard("layout", &rect, [&] { rect.layoutGroup->Arrange(axis); });
    auto& object = rect.Object();
    for (int i = 0; i < object.ChildCount(); ++i)
        if (auto* child = Rectangle::Of(object.Child(i)); child && child->Object().IsActiveInScene())
            ArrangeTree(*child, axis);
}

}

LayoutWish Layout::WishOf(const Rectangle& rect, int axis) {
    auto& wish = rect.wishes[axis];
    return {wish[0], wish[1], wish[2]};
}

void Layout::Mark(const SceneObject& object) {
    if (auto* rect = Rectangle::Of(object)) Mark(*rect);
}

void Layout::Mark(Rectangle& rect) {
    // isStale asks for measuring, while isMarked says that it is queued already, so many changes
    // make one entry.
    rect.isStale = true;
    if (!std::exchange(rect.isMarked, true)) state->marked.push_back(rect);
}

void Layout::MarkResized(Rectangle& rect) {
    if (!state->rebuilding) Mark(rect);
}

namespace {

/// The highest group whose layout depends on a rectangle, or null. All up to there becomes stale.
Rectangle* TopFor(Rectangle& rect) {
    // A text in a row in a column in a plain panel leads to the column: the climb ends at the
    // first parent that neither is a group nor sizes itself. Null means that nothing here needs
    // arranging, and Run drops the mark.
    Rectangle* top = rect.layoutGroup || rect.layoutSelf ? &rect : nullptr;
    for (auto parent = rect.Object().Parent(); parent; parent = parent->Parent()) {
        auto* above = Rectangle::Of(*parent);
        if (!above || (!above->layoutGroup && !above->layoutSelf)) break;
        above->isStale = true;
        top = above;
    }
    return top;
}

void LayOut(Rectangle& rect, bool all) {
    // The former value is put back at the end, so a Rebuild from within a running layout leaves
    // the outer one still marked as rebuilding.
    bool outer = std::exchange(state->rebuilding, true);
    for (int axis : {0, 1}) {
        Guard("layout", &rect, [&] { MeasureTree(rect, axis, all); });
        ArrangeTree(rect, axis);
    }
    state->rebuilding = outer;
}

int DepthOf(const SceneObject& object) {
    int depth = 0;
    for (auto parent = object.Parent(); parent; parent = parent->Parent()) ++depth;
    return depth;
}

}

void Layout::Rebuild(Rectangle& rect) { LayOut(rect, true); }

void Layout::Run() {
    // Marks left after the last round stay queued for the next Run.
    for (int round = 0; round < mostRounds && !state->marked.empty(); ++round) {
        std::vector<std::pair<int, Ref<Rectangle>>> tops;
        // The list is swapped for an empty one, so that marks made during the layout form the next
        // round.
        for (auto& rect : std::exchange(state->marked, {})) {
            if (!rect) continue;
            rect->isMarked = false;
            if (!rect->isStale || !rect->Object().IsActiveInScene()) continue;
            auto* top = TopFor(*rect);
            if (top && std::none_of(tops.begin(), tops.end(), [&](auto& t) { return t.second == top; }))
                tops.emplace_back(DepthOf(top->Object()), top);
        }
        // From the outside inwards: what an outer one has brought up to date is passed over.
        std::stable_sort(tops.begin(), tops.end(), [](auto& a, auto& b) { return a.first < b.first; });
        for (auto& [depth, top] : tops)
            if (top && top->isStale && top->Object().IsActiveInScene()) LayOut(*top, false);
    }
}

std::vector<Rectangle*> Layout::ChildrenOf(const Rectangle& rect) {
    std::vector<Rectangle*> children;
    auto& object = rect.Object();
    for (int i = 0; i < object.ChildCount(); ++i)
        if (auto* child = Rectangle::Of(object.Child(i)); child && TakesPart(*child)) children.push_back(child);
    return children;
}

LayoutWish LayoutElement::Measure(int axis) {
    return axis == 0 ? LayoutWish{minWidth, preferredWidth, flexibleWidth}
                     : LayoutWish{minHeight, preferredHeight, flexibleHeight};
}

// Groups

void LayoutGroup::OnEnabled() {
    Box().layoutGroup = this;
    Layout::Mark(Box());
}
void LayoutGroup::OnDisabled() {
    // This only queues the rectangle; Run comes later, finds it without this group and looks to
    // what lies above.
    Layout::Mark(Box());
    Box().layoutGroup = nullptr;
}

// With both anchors at 0 the size delta is the size itself and the position is that of the pivot:
// from 20, size 100 and pivot 0.5 give 70. The setters are called only where a value differs.
void Layout::Put(Rectangle& child, int axis, float from, float size) {
    auto min = child.AnchorMin(), max = child.AnchorMax();
    if (min[axis] != 0 || max[axis] != 0) {
        min[axis] = max[axis] = 0;
        child.SetAnchors(min, max);
    }
    auto delta = child.SizeDelta();
    auto at = child.AnchoredPosition();
    float wanted = from + size * child.Pivot()[axis];
    if (delta[axis] != size) {
        delta[axis] = size;
        child.SetSizeDelta(delta);
    }
    if (at[axis] != wanted) {
        at[axis] = wanted;
        child.SetAnchoredPosition(at);
    }
}

namespace {

float Preferred(const LayoutWish& wish) { return std::max({wish.min, wish.preferred, 0.0f}); }

/// What a child has without any opinion: its present size.
LayoutWish ChildWish(const Rectangle& child, int axis) {
    auto wish = Layout::WishOf(child, axis);
    if (wish.min < 0 && wish.preferred < 0 && wish.flexible < 0) wish.min = wish.preferred = child.Size()[axis];
    return wish;
}

}

// Along the line sizes add up, across it the largest counts. Three children of 100 with spacing 24
// and padding 20 at both ends want 300 + 48 + 40 = 388.
LayoutWish LineGroup::Measure(int axis) {
    LayoutWish all{0, 0, -1};
    auto children = Layout::ChildrenOf(Box());
    for (auto* child : children) {
        auto wish = ChildWish(*child, axis);
        float min = std::max(wish.min, 0.0f), preferred = Preferred(wish);
        if (axis == _along) {
            all.min += min;
            all.preferred += preferred;
            if (wish.flexible > 0) all.flexible = std::max(all.flexible, 0.0f) + wish.flexible;
        } else {
            all.min = std::max(all.min, min);
            all.preferred = std::max(all.preferred, preferred);
        }
    }
    float extra = PaddingAlong(axis) + (axis == _along && !children.empty() ? spacing * float(children.size() - 1) : 0);
    all.min += extra;
    all.preferred += extra;
    return all;
}

void LineGroup::Arrange(int axis) {
    auto children = Layout::ChildrenOf(Box());
    if (axis == _along) return ArrangeLine(std::move(children));
    float room = Box().Size()[axis] - PaddingAlong(axis);
    for (auto* child : children) {
        auto wish = ChildWish(*child, axis);
        // Held to the room but not below the minimum: preferred 200 and minimum 80 give 150 in a
        // room of 150, and 80 in one of 50.
        float size = stretch || wish.flexible > 0 ? room : std::min(Preferred(wish), std::max(room, wish.min));
        Layout::Put(*child, axis, padding[axis] + (room - size) * alignment[axis], size);
    }
}

void LineGroup::ArrangeLine(std::vector<Rectangle*> children) {
    if (children.empty()) return;
    float room = Box().Size()[_along] - PaddingAlong(_along) - spacing * float(children.size() - 1);
    float least = 0, wanted = 0, flexible = 0;
    for (auto* child : children) {
        auto wish = ChildWish(*child, _along);
        least += std::max(wish.min, 0.0f);
        wanted += Preferred(wish);
        flexible += std::max(wish.flexible, 0.0f);
    }
    float spare = std::max(room - wanted, 0.0f);
    // How far all go from preferred to minimum. Preferred 200 and 100, minimum 100 each and room
    // 250 give (300 - 250) / (300 - 200) = 0.5, so 150 and 100. With less room than the minimums
    // the share stays 1 and the line overflows. Equal sums are caught first, as they would divide
    // by 0.
    float shrink = room >= wanted || wanted <= least ? 0 : std::min((wanted - room) / (wanted - least), 1.0f);
    float at = padding[_along] + (flexible > 0 ? 0 : spare * alignment[_along]);
    // A column runs from the top, and its rectangles are placed from below.
    if (_along == 1) std::reverse(children.begin(), children.end());
    for (auto* child : children) {
        auto wish = ChildWish(*child, _along);
        float size = Preferred(wish) - shrink * (Preferred(wish) - std::max(wish.min, 0.0f));
        // Spare room of 60 between flexible 1 and 2 is dealt out as 20 and 40.
        if (flexible > 0 && wish.flexible > 0) size += spare * wish.flexible / flexible;
        Layout::Put(*child, _along, at, size);
        at += size + spacing;
    }
}

void GridGroup::SetCellSize(Vec2 size) {
    if (cellSize == size) return;
    cellSize = size;
    Layout::Mark(Object());
}

int GridGroup::ColumnsFor(float width, int count) const {
    if (rows > 0) return std::max(1, (count + rows - 1) / rows);
    if (columns > 0) return columns;
    // A row of n cells has n - 1 gaps, hence the added spacing: width 320, cells of 100 and
    // spacing 10 give 330 / 110 = 3. The small addend keeps an exact fit from being rounded down.
    return std::max(1, int((width - PaddingAlong(0) + spacing.x + 0.001f) / (cellSize.x + spacing.x)));
}

LayoutWish GridGroup::Measure(int axis) {
    int count = int(Layout::ChildrenOf(Box()).size());
    bool free = FixedCount() == 0;
    // On the first axis the width is not settled yet, so a free grid prefers all cells in one row
    // and can do with one column. For the height it is known: 7 cells in 3 columns make 3 rows.
    int across = axis == 0 && free ? std::max(1, count) : ColumnsFor(Box().Size().x, count);
    int cells = axis == 0 ? std::min(count, across) : (count + across - 1) / across;
    float size = PaddingAlong(axis) + float(cells) * (cellSize[axis] + spacing[axis]) - (cells ? spacing[axis] : 0);
    return {axis == 0 && free ? PaddingAlong(0) + cellSize.x : size, size, -1};
}

void GridGroup::Arrange(int axis) {
    auto children = Layout::ChildrenOf(Box());
    auto size = Box().Size();
    int count = int(children.size()), across = ColumnsFor(size.x, count);
    int used = axis == 0 ? std::min(across, count) : (count + across - 1) / across;
    float content = float(used) * (cellSize[axis] + spacing[axis]) - spacing[axis];
    float start = padding[axis] + (size[axis] - PaddingAlong(axis) - content) * alignment[axis];
    for (int i = 0; i < count; ++i) {
        // Rows count from the top but are placed from below: with 7 cells in 3 columns the first
        // stands in cell 2 and the last in cell 0.
        int cell = axis == 0 ? i % across : used - 1 - i / across;
        Layout::Put(*children[i], axis, start + float(cell) * (cellSize[axis] + spacing[axis]), cellSize[axis]);
    }
}

void LayoutSelf::OnEnabled() {
    Box().layoutSelf = this;
    Layout::Mark(Box());
}
void LayoutSelf::OnDisabled() {
    if (Box().layoutSelf == this) Box().layoutSelf = nullptr;
}

void ContentFitter::ArrangeSelf(int axis) {
    auto mode = axis == 0 ? horizontal : vertical;
    if (mode == FitMode::Off) return;
    auto& rect = *Rectangle::Of(Object());
    auto wish = Layout::WishOf(rect, axis);
    // Without any opinion the size becomes 0.
    float size = mode == FitMode::Minimum ? std::max(wish.min, 0.0f) : Preferred(wish);
    if (rect.Size()[axis] != size) rect.SetSizeAlong(axis, size);
}

void AspectFitter::ArrangeSelf(int axis) {
    auto parent = Object().Parent();
    auto* above = parent ? Rectangle::Of(*parent) : nullptr;
    if (!above || aspect <= 0) return;
    auto room = above->Size();
    // In a parent of 400 by 300 an aspect of 2 goes by the width to fit, 400 by 200, and by the
    // height to cover, 600 by 300.
    bool byWidth = (room.x / room.y < aspect) != cover;
    Vec2 size = byWidth ? Vec2(room.x, room.x / aspect) : Vec2(room.y * aspect, room.y);
    Rectangle::Of(Object())->SetSizeAlong(axis, size[axis]);
}

REGISTER_TYPE(LayoutElement)
REGISTER_TYPE(HorizontalGroup)
REGISTER_TYPE(VerticalGroup)
REGISTER_TYPE(GridGroup)
REGISTER_TYPE(ContentFitter)
REGISTER_TYPE(AspectFitter)

}

/*
 * Works out sizes and scales from the room or content at hand. The two clamps and the maximised
 * grid act within layout's own measuring and arranging. The others act once when created or
 * started and again on OnRectangleSize, and the two that follow their parent do nothing without a
 * parent rectangle.
 */
#include "core/ui/SizeFitters.h"

#include "core/helpers/RectTransformExtensions.h"
#include "engine/routines/Routine.h"

using namespace Engine;
using namespace Kelvex::GamesFramework::Utils::RectTransformExtensions;

void ContentSizeFitterClamped::ArrangeSelf(int axis) {
    ContentFitter::ArrangeSelf(axis);
    auto size = Box().SizeDelta();
    float least = axis == 0 ? minWidth : minHeight, most = axis == 0 ? maxWidth : maxHeight;
    // The lower limit is applied last, so it wins if the limits cross: least 50 and most 40 give
    // 50.
    size[axis] = std::max(least, std::min(size[axis], most));
    if (size != Box().SizeDelta()) Box().SetSizeDelta(size);
}

void MaximisedGridLayoutGroup::FillWidth() {
    float room = GetWidth(Box()) - PaddingAlong(0), wanted = referenceCellSize.x;
    _columnCount = 0;
    // Past this check at least one column fits, so the division below never meets a count of 0.
    // Otherwise cellSize stays as it was.
    if (room <= wanted) return;
    while (_columnCount < 10 && float(_columnCount + 1) * wanted + float(_columnCount) * spacing.x < room) ++_columnCount;
    float width = (room - spacing.x * float(_columnCount - 1)) / float(_columnCount);
    // Height grows by the same factor as width. With room 1000, reference 240 x 200 and spacing
    // 10, four columns need 990, so each becomes 242.5 wide and about 202 high.
    cellSize = referenceCellSize * ((width - wanted) / wanted + 1);
}

LayoutWish MaximisedGridLayoutGroup::Measure(int axis) {
    if (axis == 0) FillWidth();
    return GridGroup::Measure(axis);
}

/// By now the width may be another one than when it was measured.
void MaximisedGridLayoutGroup::Arrange(int axis) {
    if (axis == 0) FillWidth();
    GridGroup::Arrange(axis);
}

void AdjustGridLayoutCellSize::Adjust() {
    if (!grid || !rt || grid->FixedCount() < 1) return;
    // Remembered so that OnLateFrame adjusts again only after the size has changed.
    _filled = rt->Size();
    // Along the side that is shared out, and the one that follows.
    int along = expand ? 1 : 0, other = 1 - along, count = grid->FixedCount();
    auto cell = grid->CellSize();
    float padding = grid->padding[along] + grid->padding[along + 2];
    // Two sides' padding and the gaps between cells come off first: 340 with padding 10 a side,
    // spacing 10 and 3 cells gives 100 each.
    cell[along] = (_filled[along] - padding - grid->spacing[along] * float(count - 1)) / float(count);
    if (ratioMode) cell[other] = cell[along] * cellRatio;
    grid->SetCellSize(cell);
}

void AdjustGridLayoutCellSize::OnLateFrame() {
    if (rt && rt->Size() != _filled) Adjust();
}

REGISTER_TYPE(ContentSizeFitterClamped)
REGISTER_TYPE(MaximisedGridLayoutGroup)
REGISTER_TYPE(AdjustGridLayoutCellSize)

namespace Common::Components {

namespace {

Rectangle* ParentOf(const Component& component) {
    auto parent = component.Object().Parent();
    return parent ? Rectangle::Of(*parent) : nullptr;
}

}

void MaxHeightClamp::ArrangeSelf(int) {
    auto wish = Layout::WishOf(Box(), 1);
    // The limit comes last and wins even over the content's minimum: a minimum of 350 under a
    // limit of 300 gives 300.
    Box().SetSizeAlong(1, std::min(std::max({wish.min, wish.preferred, 0.0f}), maxHeight));
}

void RotatedNodeFillParent::Fill() {
    auto *own = Rectangle::Of(Object()), *parent = ParentOf(*this);
    if (!own || !parent) return;
    auto size = parent->Size();
    if (size.x <= 0 || size.y <= 0) return;
    // The anchors span the parent's sides swapped. In a parent of 200 x 100 half is (0.25, 1),
    // which makes 100 x 200, and a quarter turn brings that back to 200 x 100.
    Vec2 half(0.5f * size.y / size.x, 0.5f * size.x / size.y);
    own->SetAnchors(Vec2(0.5f) - half, Vec2(0.5f) + half);
    own->SetOffsets(Vec2(0), Vec2(0));
}

void ScaleRectToFillParent::ScaleToFillParent() {
    auto *own = Rectangle::Of(Object()), *parent = ParentOf(*this);
    if (!own || !parent) return;
    Vec2 size = GetWidthAndHeight(*own), beyond = size - GetWidthAndHeight(*parent);
    if (beyond == Vec2(0) || size.x <= 0 || size.y <= 0) return;
    float part = std::abs(beyond.x) > std::abs(beyond.y) ? beyond.x / size.x : beyond.y / size.y;
    float scale = std::abs(part) + 1;
    Object().SetLocalScale({scale, scale, Object().LocalScale().z});
}

namespace {

// Both parameters are taken by value, because the routine resumes after its caller has returned.
// The callback runs once the scale is set.
Routine ScaleLater(Ref<ScaleRectToFillParent> scaler, Callback<> completed) {
    co_await EndOfFrame();
    scaler->ScaleToFillParent();
    completed();
}

}

void ScaleRectToFillParent::ScaleOnEndOfFrame(Callback<> completed) {
    StartRoutine(*this, ScaleLater(this, std::move(completed)));
}

REGISTER_TYPE(MaxHeightClamp)
REGISTER_TYPE(RotatedNodeFillParent)
REGISTER_TYPE(ScaleRectToFillParent)

}

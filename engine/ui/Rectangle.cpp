/*
 * Works out where a rectangle lies and how large it is from its anchors, pivot, anchored position
 * and size delta. The setters write these fields and end in Update, which places the object,
 * updates the children and then tells the layout and the listeners of a new size. Size and Area
 * are computed from the parent at each call; _size only serves to notice a change.
 */
#include "engine/ui/Rectangle.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace Engine {

// The placement, set in OnCreated, spares the search among the components. The cast relies on
// nothing but a Rectangle being set as a placement.
Rectangle* Rectangle::Of(const SceneObject& object) {
    if (auto* placement = object.PlacedBy()) return static_cast<Rectangle*>(placement);
    return object.Find<Rectangle>().Get();
}

Rectangle* Rectangle::Parent() const {
    auto parent = Object().Parent();
    return parent ? Of(*parent) : nullptr;
}

void Rectangle::SetAnchors(Vec2 min, Vec2 max) {
    anchorMin = min;
    anchorMax = max;
    Update();
}
void Rectangle::SetPivot(Vec2 value) {
    pivot = value;
    Update();
}
void Rectangle::SetAnchoredPosition(Vec2 value) {
    anchoredPosition = value;
    Update();
}
void Rectangle::SetSizeDelta(Vec2 value) {
    sizeDelta = value;
    Update();
}
void Rectangle::SetOffsets(Vec2 min, Vec2 max) {
    sizeDelta = max - min;
    // The reverse of OffsetMin. Offsets of 10 and -10 give a size delta of -20 and, with the pivot
    // at 0.5, an anchored position of 0.
    anchoredPosition = min + sizeDelta * pivot;
    Update();
}
void Rectangle::Fill(Vec4 margins) {
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    SetOffsets({margins.x, margins.y}, {-margins.z, -margins.w});
}

Vec2 Rectangle::Size() const {
    auto* parent = anchorMin == anchorMax ? nullptr : Parent();
    // Between anchors 0 and 1 of a parent 400 wide, a delta of -20 gives 380. With equal anchors
    // the parent has no say and isn't asked.
    return parent ? parent->Size() * (anchorMax - anchorMin) + sizeDelta : sizeDelta;
}

/// Exactly that size: the way by the present one would round.
void Rectangle::SetSize(Vec2 size) {
    auto* parent = anchorMin == anchorMax ? nullptr : Parent();
    SetSizeDelta(parent ? size - parent->Size() * (anchorMax - anchorMin) : size);
}

void Rectangle::SetSizeAlong(int axis, float size) {
    auto whole = Size();
    whole[axis] = size;
    SetSize(whole);
}

Rect Rectangle::Area() const {
    auto size = Size();
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

std::array<Vec3, 4> Rectangle::WorldCorners() const {
    auto area = Area();
    auto corner = [&](float x, float y) { return Object().PointToWorld({x, y, 0}); };
    return {corner(area.x, area.y), corner(area.x, area.Top()), corner(area.Right(), area.Top()),
            corner(area.Right(), area.y)};
}

Ref<Canvas> Rectangle::OnCanvas() const { return Object().FindInParents<Canvas>(Also::Inactive); }

std::optional<Vec2> Rectangle::PointFromScreen(Vec2 pixel) const {
    auto on = OnCanvas();
    return on ? on->PointFromScreen(Object(), pixel) : std::nullopt;
}

bool Rectangle::ContainsScreenPoint(Vec2 pixel) const {
    auto point = PointFromScreen(pixel);
    return point && Area().Contains(*point);
}

Vec2 Rectangle::AnchorPoint() const {
    auto* parent = Parent();
    if (!parent) return {0, 0};
    auto area = parent->Area();
    // In a parent of 400 by 200 with its pivot in the middle, both anchors at (1, 0) give (200,
    // -100).
    return Vec2(area.x, area.y) + area.Size() * (anchorMin + (anchorMax - anchorMin) * pivot);
}

void Rectangle::OnCreated() {
    Object().SetPlacement(this);
    Update();
}

void Rectangle::OnEnabled() {
    Update();
    OnTreeChanged();
}

void Rectangle::OnDisabled() {
    if (_among) Layout::Mark(*_among);
}

void Rectangle::OnTreeChanged() {
    auto parent = Object().Parent();
    if (_among != parent) {
        // The former parent has to lay out its remaining children without this one.
        if (_among) Layout::Mark(*_among);
        _among = parent;
        Update();
    }
    if (IsLive()) Layout::Mark(*this);
}

void Rectangle::OnDestroyed() { Object().SetPlacement(nullptr); }

// Takes a position set from outside back into anchoredPosition; otherwise the next Update would
// undo the move. A canvas without a parent rectangle has no anchors to count from.
void Rectangle::OnMovedByCode() {
    if (canvas && !Parent()) return;
    anchoredPosition = Vec2(Object().LocalPosition()) - AnchorPoint();
}

void Rectangle::Update() {
    auto& object = Object();
    if (Parent()) object.Place(Vec3(AnchorPoint() + anchoredPosition, object.LocalPosition().z));
    auto size = Size();
    // With children it goes on even at the same size: a new pivot shifts Area, and with it their
    // anchor points.
    if (size == _size && !object.ChildCount()) return;
    bool resized = std::exchange(_size, size) != size;
    // Children come before the listeners, so that these find everything below already in place.
    for (int i = 0; i < object.ChildCount(); ++i)
        if (auto* child = Of(object.Child(i))) child->Update();
    if (!resized || !object.IsActiveInScene()) return;
    Layout::MarkResized(*this);
    for (int i = 0; i < object.ComponentCount(); ++i)
        if (auto* listener = dynamic_cast<IRectangleSize*>(&object.ComponentAt(i)); listener && object.ComponentAt(i).IsLive())
            listener->OnRectangleSize();
}

REGISTER_TYPE(Rectangle)

}

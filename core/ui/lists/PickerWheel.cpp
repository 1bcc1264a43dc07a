/*
 * Brings whatever is nearest to the middle of a scroll view to rest there and raises onMiddle once
 * it has. Things are found either as rows of a long list or as children of the content.
 * OnLateFrame waits until dragging, gliding and fast motion are over, calls ScrollTo if the
 * nearest one is off the middle, and tells it once it is there. _goal keeps the last target, so
 * that a view of another length can turn back to it.
 */
#include "core/ui/lists/PickerWheel.h"

#include "engine/ui/Layout.h"

namespace Kelvex::ListViews {

namespace {

/// Units a second below which it no longer glides on but turns to what is nearest.
constexpr float slow = 260;
constexpr float near = 0.5f;

}

void PickerWheel::OnCreated() {
    _scroll = Object().Find<ScrollView>();
    _list = Object().Find<LongList>();
}

int PickerWheel::Count() const {
    if (_list) return _list->Count();
    return _scroll->Content() ? int(Layout::ChildrenOf(*_scroll->Content()).size()) : 0;
}

Ref<SceneObject> PickerWheel::ElementAt(int index) const {
    if (index < 0 || index >= Count()) return nullptr;
    if (!_list) return Layout::ChildrenOf(*_scroll->Content())[std::size_t(index)]->Object();
    auto* row = _list->RowOf(index);
    return row ? &row->Object() : nullptr;
}

float PickerWheel::WayFor(const SceneObject& element) const {
    auto& view = _scroll->Viewport();
    auto corners = Rectangle::Of(element)->WorldCorners();
    // Corners 0 and 2 lie opposite each other, so half their sum is the element's centre.
    auto middle = view.Object().PointToLocal((corners[0] + corners[2]) / 2.0f);
    auto area = view.Area();
    return (Axis() == 0 ? area.x + area.width / 2 : area.y + area.height / 2) - middle[Axis()];
}

int PickerWheel::Index() const {
    if (!_scroll) return -1;
    if (_list) return _list->ItemAt(0.5f);
    int nearest = -1;
    float least = INFINITY;
    for (int i = 0; i < Count(); ++i)
        if (float way = std::abs(WayFor(*ElementAt(i))); way < least) {
            least = way;
            nearest = i;
        }
    return nearest;
}

void PickerWheel::ScrollTo(int index, float seconds) {
    if (!_scroll || index < 0 || index >= Count()) return;
    _goal = index;
    MakeRoom();
    if (_list) return _list->ScrollTo(index, 0.5f, 0.5f, seconds);
    auto goal = _scroll->Content()->AnchoredPosition();
    goal[Axis()] += WayFor(*ElementAt(index));
    _scroll->GlideTo([goal] { return goal; }, seconds);
}

/// The first and the last one reach the middle too.
void PickerWheel::MakeRoom() {
    float half = _scroll->Viewport().Size()[Axis()] / 2;
    auto lacks = [&](int index) {
        auto element = ElementAt(index);
        return element ? half - Rectangle::Of(*element)->Size()[Axis()] / 2 : half;
    };
    // In a view 300 long with things 50 long, each end gets 150 - 25 = 125.
    Vec2 room(lacks(0), lacks(Count() - 1));
    if (Axis() == 1) std::swap(room.x, room.y);
    _scroll->SetRoom(Axis(), room);
}

void PickerWheel::OnLateFrame() {
    if (!_scroll->Content() || Count() == 0) return;
    MakeRoom();
    // Whoever turns the device has not turned the wheel.
    float length = _scroll->Viewport().Size()[Axis()];
    // The exchange stands first so that the new length is noted even without a goal.
    if (std::exchange(_length, length) != length && _goal >= 0) return ScrollTo(_goal, 0);
    if (_scroll->IsDragged() || _scroll->IsGliding() || std::abs(_scroll->Speed()[Axis()]) > slow) return;
    int index = Index();
    auto element = ElementAt(index);
    if (!element) return;
    if (std::abs(WayFor(*element)) > near) return ScrollTo(index);
    _goal = index;
    // Coming to rest on the same index again raises nothing.
    if (std::exchange(_told, index) != index) onMiddle(element);
}

REGISTER_TYPE(PickerWheel)

}

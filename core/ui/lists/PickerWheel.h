#pragma once
#include "core/ui/lists/LongList.h"

namespace Kelvex::ListViews {

/// Turns the scroll view beside it into a wheel: whatever is nearest to the middle comes to rest there, and is told.
/// The wheel's things are the content's children, or the items of a long list.
///
///     - {ScrollView: {content: Tabs, vertical: false}, PickerWheel: {onMiddle: Editor.ShowTab}}
class PickerWheel : public Component {
public:
    using Needs = Companions<ScrollView>;
    /// After the list.
    static constexpr int order = LongList::order + 1;

    /// Something else has come to rest in the middle.
    Event<Ref<SceneObject>> onMiddle;

    /// What is nearest to the middle now; -1 and none on an empty wheel.
    int Index() const;
    Ref<SceneObject> Element() const { return ElementAt(Index()); }
    /// Turns until this one is in the middle. One that does not exist changes nothing.
    void ScrollTo(int index, float seconds = 0.3f);

    void OnCreated() override;
    void OnLateFrame() override;

private:
    int Axis() const { return _scroll->vertical ? 1 : 0; }
    int Count() const;
    Ref<SceneObject> ElementAt(int index) const;
    /// How far the content has to go for an element to be in the middle.
    float WayFor(const SceneObject& element) const;
    void MakeRoom();

    Ref<ScrollView> _scroll;
    Ref<LongList> _list;
    int _told = -1;
    /// What it turns to or rests at, in a view of this length.
    int _goal = -1;
    float _length = 0;
    DESCRIBE(PickerWheel, (Component), onMiddle)
};

}

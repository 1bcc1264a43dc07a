/*
 * Builds a pile in which each copied piece hangs in a holder one step above the topmost child. The
 * holder stands at its final place from the start, so pieces dropped together stack correctly
 * while still falling.
 */
#include "games/chef/burger/Dropper.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(Dropper)

Ref<SceneObject> Dropper::Top() const {
    // Passes over children already marked for destruction, so that two removals in quick
    // succession take two different pieces.
    for (int i = Object().ChildCount(); i-- > 0;)
        if (!Object().Child(i).IsDoomed()) return Object().Child(i);
    return nullptr;
}

void Dropper::DropDrop(const DropOnStart& drop) {
    // Each a little nearer, so that flat things hide what lies below them.
    constexpr float nearer = 0.01f;
    auto top = Top();
    Vec3 below = top ? top->LocalPosition() : Vec3(0);
    auto& holder = SceneObject::Create(drop.Object().Name(), &Object());
    holder.SetLocalPosition({0, below.y + _heightOffset, below.z - nearer});
    auto& piece = *Copy(drop.Object(), &holder).Find<DropOnStart>();
    piece.SetOn(true);
    _droppedItems.push_back(piece);
}

void Dropper::RemoveTop() {
    if (auto top = Top()) Destroy(*top);
}

void Dropper::ClearDroppedItems() {
    // The list can still name pieces that RemoveTop has taken away, hence the test.
    for (auto& item : _droppedItems)
        if (item) Destroy(item->Object().Parent());
    _droppedItems.clear();
}

}

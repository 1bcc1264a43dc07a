#pragma once
#include "games/chef/burger/DropOnStart.h"

namespace Kelvex::Games::Chef {

/// Piles up what is dropped on its object.
class Dropper : public Component {
public:
    /// A copy falls onto all that lies there already.
    void DropDrop(const DropOnStart& drop);
    /// Takes the uppermost away, if there is one.
    void RemoveTop();
    void ClearDroppedItems();

private:
    /// What lies on top; none when nothing does.
    Ref<SceneObject> Top() const;

    /// How much higher the next one lies.
    float _heightOffset = 0;

    /// Each in a holder of its own, which marks its place while it falls.
    std::vector<Ref<DropOnStart>> _droppedItems;
    DESCRIBE(Dropper, (Component), _heightOffset)
};

}

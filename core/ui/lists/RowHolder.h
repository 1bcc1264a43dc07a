#pragma once
#include <memory>

#include "engine/events/Callback.h"
#include "engine/ui/Rectangle.h"

namespace Kelvex::ListViews {
using namespace Engine;

/// A row of a long list, or a cell of a long grid: an object on the screen that shows one item after the other.
/// Derive from it to keep the components that are filled again and again.
class RowHolder {
public:
    virtual ~RowHolder() = default;

    Rectangle& Root() const { return *_root; }
    SceneObject& Object() const { return _root->Object(); }
    /// Of the item that it shows.
    int Index() const { return _index; }
    const SceneObject& Template() const { return *_template; }

    /// Called once, when the row has been made.
    virtual void CollectViews() {}
    /// Called after each filling, before the row is measured, for rows whose content does not size them.
    virtual void UpdateSize() {}

    /// A callback that falls silent as soon as the row shows something else. For what comes late:
    ///
    ///     portraits.Fetch(friend.id, row.WhileShown<AssetRef<Sprite>>([image](auto sprite) { image->SetSprite(sprite); }));
    template <class... A, class Action>
    Callback<A...> WhileShown(Action action) const {
        return Callback<A...>(_root.Get(), [action, filling = std::weak_ptr(_filling)](A... arguments) mutable {
            if (!filling.expired()) action(arguments...);
        });
    }

private:
    friend class LongList;
    Ref<Rectangle> _root;
    Ref<const SceneObject> _template;
    int _index = -1;
    /// Another one with each filling.
    std::shared_ptr<const int> _filling;
};

}

#pragma once
#include <deque>

#include "engine/network/NetworkView.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"

namespace Engine::Network {

/// Beside a view: shows the others where the object's owner moves it. Each message carries the last places, and the
/// others' copies follow a little late, so that they go round corners as the owner did.
///
///     - name: Trolley
///       NetworkView: {}
///       SharedMotion: {}
///
/// Streaming once a second, they are 1.2 seconds late. Places are relative to the parent. A body beside it falls and is
/// pushed on its owner's device only.
class SharedMotion : public Component, public IStreamed {
public:
    using Needs = Companions<NetworkView>;

    void OnCreated() override;
    void OnFrame() override;
    Values WriteStream() override;
    void ReadStream(const Values& values, double sent) override;

private:
    struct Place {
        double at;
        Vec3 position;
        Quat rotation;
    };
    static constexpr std::size_t perMessage = 5;
    static double Spacing();
    void Remember();
    void Show(double at);
    /// Gives the body over to physics, or takes it back.
    void Hand(bool mine);

    Ref<NetworkView> _view;
    /// The own ones when the object is ours to move, else those that have come; the oldest first.
    std::deque<Place> _places;
    std::optional<bool> _mine;
    /// Of the body, while it is ours.
    BodyKind _kind = BodyKind::Free;

    DESCRIBE(SharedMotion, (Component))
};

}

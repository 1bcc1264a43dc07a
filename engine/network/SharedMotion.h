#pragma once
#include <deque>

#include "engine/network/NetworkView.h"
#include "engine/object/SceneObject.h"

namespace Engine::Network {

/// Beside a view: shows the others where the object's owner moves it. Each message carries the last places, and the
/// others' copies follow a little late, so that they go round corners as the owner did.
///
///     - name: Trolley
///       NetworkView: {}
///       SharedMotion: {}
///
/// Streaming once a second, they are 1.2 seconds late. Places are relative to the parent.
class SharedMotion : public Component, public IStreamed {
public:
    using Needs = Companions<NetworkView>;

    void OnCreated() override { _view = Object().Find<NetworkView>(); }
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

    Ref<NetworkView> _view;
    /// The own ones when the object is ours to move, else those that have come; the oldest first.
    std::deque<Place> _places;
    bool _mine = false;

    DESCRIBE(SharedMotion, (Component))
};

}

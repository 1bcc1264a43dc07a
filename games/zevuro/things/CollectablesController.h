#pragma once
#include "engine/network/NetworkView.h"
#include "games/zevuro/things/CollectableObject.h"

namespace Kelvex::Games::ZeVuro {

class ZeVuroMultiplayer;

/// Counts what the learner has collected, and opens the checkout: its flaps for all who see it, the way through for whoever
/// has enough.
class CollectablesController : public Component {
public:
    using Needs = Companions<Network::NetworkView>;
    static constexpr int TOTAL_COLLECTABLES = 20;

    void Collect(CollectableObject& item);
    int TotalCollected() const { return _totalCollected; }
    /// Whether a trolley's flag could ever say so, in any language: nobody writes messages on it.
    static bool MayFlagSay(const std::string& text);
    /// Also called by whoever else has enough.
    void OpenFlaps();

    void OnCreated() override { _checkoutText->SetActive(false); }
    void OnFrame() override;

private:
    /// How an open flap is turned.
    Vec3 FLAP_OPEN{0, 90, 0};
    std::vector<Ref<SceneObject>> _checkoutFlaps;
    Ref<ZeVuroMultiplayer> _multiplayer;
    /// Tells the learner that it is open.
    Ref<SceneObject> _checkoutText;

    int _totalCollected = 0;
    /// What is left of the second in which the flaps open.
    float _flapProgress = 0;
    bool _flapsAreOpen = false;
    DESCRIBE(CollectablesController, (Component), FLAP_OPEN, _checkoutFlaps, _multiplayer, _checkoutText)
    REMOTE_CALLS(CollectablesController, OpenFlaps)
};

}

#pragma once
#include "engine/network/Things.h"
#include "engine/sound/AudioSource.h"
#include "games/vazurudode/toppings/ToppingData.h"

namespace Kelvex::Games::VazuRudode {

class CakeController;

/// A topping that lies on everybody's cake. Beside it stands a NetworkView.
class ToppingNetwork : public Component, public Network::IMade {
public:
    /// With the number of the cake that it was meant for.
    void OnMade(const Network::Values& values) override;

private:
    void Land();

    Ref<AudioSource> _audioSource;

    AssetRef<ToppingData> _toppingData;
    Ref<CakeController> _cake;
    Ref<Network::NetworkView> _networkView;
    DESCRIBE(ToppingNetwork, (Component), _audioSource)
};

}

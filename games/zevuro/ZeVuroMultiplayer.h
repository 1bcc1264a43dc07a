#pragma once
#include <array>

#include "framework/together/MultiplayerGame.h"
#include "games/zevuro/trolley/CartObject.h"

namespace Kelvex::Games::ZeVuro {

/// Gives everybody who plays a trolley. Alone one shops alone.
class ZeVuroMultiplayer : public Multiplayer::MultiplayerGame {
public:
    /// The learner's own; none before the learner has a place.
    Ref<CartObject> MyCart;

    void AddPlayer(const Participant& who) override;
    void RemovePlayer(const Participant& who) override;
    Ref<SceneObject> ThingOf(int place) override;
    void StartMatch() override;
    void OnDisconnected(const std::string& cause) override;

private:
    Ref<CartObject> CartOf(int place) const { return std::size_t(place) < _carts.size() ? _carts[std::size_t(place)] : nullptr; }

    Ref<ZeVuroGame> _zeVuroGame;
    /// By place.
    std::vector<Ref<CartObject>> _carts;
    DESCRIBE(ZeVuroMultiplayer, (MultiplayerGame), _zeVuroGame, _carts)
};

}

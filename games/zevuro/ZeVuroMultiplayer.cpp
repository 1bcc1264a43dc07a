#include "games/zevuro/ZeVuroMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zevuro/ZeVuroGame.h"

namespace Kelvex::Games::ZeVuro {

Ref<CartObject> ZeVuroMultiplayer::CartOf(const Player& player) const {
    auto index = _playerManager->GetPlayerIndex(player);
    return index && std::size_t(*index) < _carts.size() ? _carts[std::size_t(*index)] : nullptr;
}

void ZeVuroMultiplayer::AddPlayer(int userId, const Player& player) {
    auto cart = CartOf(player);
    if (!cart) return;
    bool isLocal = player == Network::Client::Now().Me();
    if (isLocal) MyCart = cart;
    cart->SetCharacter(userId, isLocal);
}

void ZeVuroMultiplayer::RemovePlayer(int, const Player& player) {
    if (auto cart = CartOf(player); cart && cart != MyCart) cart->RemovePlayer();
}

void ZeVuroMultiplayer::StartMatch() { _zeVuroGame->StartRace(); }

void ZeVuroMultiplayer::OnDisconnected(const std::string&) {
    // Nothing more will be heard of the others: their trolleys would stand in the way.
    for (auto& cart : _carts)
        if (cart && cart != MyCart) cart->RemovePlayer();
}

REGISTER_TYPE(ZeVuroMultiplayer)

}

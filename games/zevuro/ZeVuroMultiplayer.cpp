/*
 * Matches places with trolleys: whoever joins gets the one of that place, and whoever leaves frees
 * it, except that the learner's own stays.
 */
#include "games/zevuro/ZeVuroMultiplayer.h"

#include "games/zevuro/ZeVuroGame.h"

namespace Kelvex::Games::ZeVuro {

void ZeVuroMultiplayer::AddPlayer(const Participant& who) {
    // A place beyond the list, or a negative one, which turns into a huge index, has no trolley.
    auto cart = CartOf(who.place);
    if (!cart) return;
    if (who.IsMe()) MyCart = cart;
    cart->SetCharacter(who.userId, who.IsMe());
}

void ZeVuroMultiplayer::RemovePlayer(const Participant& who) {
    if (auto cart = CartOf(who.place); cart && cart != MyCart) cart->RemovePlayer();
}

Ref<SceneObject> ZeVuroMultiplayer::ThingOf(int place) {
    auto cart = CartOf(place);
    return cart ? &cart->Object() : nullptr;
}

void ZeVuroMultiplayer::StartMatch() { _zeVuroGame->StartRace(); }

void ZeVuroMultiplayer::OnDisconnected(const std::string&) {
    // Nothing more will be heard of the others: their trolleys would stand in the way.
    for (auto& cart : _carts)
        if (cart && cart != MyCart) cart->RemovePlayer();
}

REGISTER_TYPE(ZeVuroMultiplayer)

}

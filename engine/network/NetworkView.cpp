/*
 * Connects a scene object to its client's Things: calls, ownership and the sender are all asked
 * for there by way of the view. Only an owner set by GiveTo is kept in the view itself.
 */
#include "engine/network/NetworkView.h"

#include "engine/network/Things.h"

namespace Engine::Network {

REGISTER_TYPE(NetworkView)

std::vector<std::string> RemoteCallNames() {
    // The set sorts the names and merges those that several types share.
    std::set<std::string> names;
    for (auto& type : Type::Names())
        for (auto& operation : Type::Named(type)->remoteCalls) names.insert(operation.name);
    return {names.begin(), names.end()};
}

PlayerRef NetworkView::Owner() const {
    // Who has left has nothing here any more.
    bool isHere = _given && _client.IsInSharedRoom() && _client.Find(_given->number) == _given;
    return isHere ? _given : _client.Shared().OwnerOf(std::uint32_t(number));
}
void NetworkView::Take() { _client.Shared().Own(std::uint32_t(number)); }
PlayerRef NetworkView::Sender() const { return _client.Shared().Sender(); }

void NetworkView::Call(To to, std::string_view operation, const Values& values) {
    _client.Shared().Call(*this, to == To::All, false, operation, values);
}
void NetworkView::CallAndKeep(To to, std::string_view operation, const Values& values) {
    _client.Shared().Call(*this, to == To::All, true, operation, values);
}

}

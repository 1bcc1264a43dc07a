#pragma once
#include <string_view>

#include "engine/describe/Type.h"
#include "engine/network/Client.h"
#include "engine/network/RemoteCalls.h"
#include "engine/object/Component.h"

namespace Engine::Network {

/// Makes an object the same one on all devices in a room. It has an owner, calls reach it everywhere, and its other
/// components may stream what changes.
///
///     _view->Call(To::Others, "Boost", {2});       // runs Car::Boost(2) there, if REMOTE_CALLS(Car, Boost) allows it
///     if (_view->IsMine()) Steer();
///
/// A thing made in play is its maker's, or the master's who has taken it. What stands in the scene is the master's, but
/// for what the game gives to somebody on all devices, such as a car to who has its place: nobody can take that away.
/// Anybody may call through any view; whoever receives a call asks `Sender` whether that player may. A call to all has
/// run here when it returns. Offline, calls to others vanish and every view is one's own.
enum class To { Others, All };

class NetworkView : public Component {
public:
    NetworkView() : _client(Client::Now()) {}

    /// 1 to 65,535 in a scene, where the packer counts them; above for things made in play.
    int number = 0;
    /// Others' calls and streams don't wait here for the own match to begin: for lobby and scores.
    bool early = false;

    bool IsMine() const { return Owner() == _client.Me(); }
    PlayerRef Owner() const;
    /// For its maker and the master.
    void Take();
    /// Tells nobody: each device gives it to the same player.
    void GiveTo(const PlayerRef& player) { _given = player; }

    void Call(To to, std::string_view operation, const Values& values = {});
    /// Also for those who come later.
    void CallAndKeep(To to, std::string_view operation, const Values& values = {});
    /// Who sent the call that is running; see Things.
    PlayerRef Sender() const;

    Client& Connection() const { return _client; }

private:
    Client& _client;
    PlayerRef _given;

    DESCRIBE(NetworkView, (Component), number, early, Take)
};

/// For components beside a view that keep the other devices up to date, as often as `StreamRate` says.
class IStreamed {
public:
    virtual ~IStreamed() = default;
    /// On the owner's device.
    virtual Values WriteStream() = 0;
    /// On the others: what was written there, at that shared time.
    virtual void ReadStream(const Values& values, double sent) = 0;
};

}

#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/network/Client.h"
#include "engine/object/SceneObject.h"

namespace Engine::Network {

class NetworkView;

/// For components of things that players make in each other's scenes.
class IMade {
public:
    virtual ~IMade() = default;
    /// Once, on every device: with what the maker sent along. On the maker's own, before `Make` returns.
    virtual void OnMade(const Values& values) = 0;
};

/// What the scenes of a room's players share. Calls, streams and ownership are used through a NetworkView; here are
/// things made in play, and messages that belong to no object.
///
///     auto& shared = Network::Client::Now().Shared();
///     shared.Offer("Mower", _mowerTemplate);                         // on every device
///     auto& mower = shared.Make("Mower", lane.start, {slot});        // in everybody's scene
///     shared.Destroy(mower);
///
/// What others send waits until `StartMatch`, so that nothing comes before the own scene is ready, and then comes in
/// order. Only views that are `early` don't wait.
class Things {
public:
    explicit Things(Client& client) : _client(client) {}

    void Offer(const std::string& name, const Ref<SceneObject>& original) { _offered[name] = original; }
    /// A copy of what is offered under that name. One that stays outlives its maker's time in the room.
    SceneObject& Make(const std::string& name, Vec3 position, const Values& values = {}, Quat rotation = {1, 0, 0, 0},
                      bool stays = false);
    /// For the thing's owner and the master; refused, with a log line, for others.
    void Destroy(SceneObject& made);

    /// To all others.
    void Tell(std::uint8_t code, const Values& values);
    /// What somebody has told, and who.
    Event<PlayerRef, int, Values> onTold;

    /// Whose call, stream, thing or message is running, oneself included; none at other times, and for somebody who had
    /// left before one came.
    PlayerRef Sender() const { return _sender; }
    /// The own match has begun: lets in what the others have sent, from now on at once.
    void StartMatch();

private:
    friend class Client;
    friend class NetworkView;
    struct Made {
        Ref<SceneObject> object;
        std::uint32_t maker;
        bool stays;
    };

    // For the client.
    void OnEntered();
    void OnLeft(const PlayerRef& player);
    void Take(Rooms::ToClient type, std::uint32_t sender, Rooms::Reader& body);
    void SendStreams();

    // For the views.
    PlayerRef OwnerOf(std::uint32_t thing) const;
    void Own(std::uint32_t thing);
    void Call(NetworkView& view, bool ownToo, bool kept, std::string_view operation, const Values& values);

    void TakeInTime(const PlayerRef& sender, std::string_view said);
    void TakeSaid(const PlayerRef& sender, std::string_view said);
    void TakeMade(std::uint32_t thing, std::uint32_t maker, bool stays, std::string_view made);
    SceneObject& Copy(const std::string& name, std::uint32_t thing, Vec3 position, Quat rotation);
    static void TellMade(SceneObject& object, const Values& values);
    void Remove(std::uint32_t thing);
    Ref<NetworkView> Find(std::uint32_t number);
    /// Does it now, or when the match has begun, as that sender's doing.
    void InTime(bool early, const PlayerRef& sender, std::function<void()> action);
    void As(const PlayerRef& sender, const std::function<void()>& action);

    Client& _client;
    std::map<std::string, Ref<SceneObject>> _offered;
    std::map<std::uint32_t, Made> _made;
    /// Who has taken a thing last.
    std::map<std::uint32_t, std::uint32_t> _owners;
    std::map<std::uint32_t, Ref<NetworkView>> _views;
    std::vector<std::function<void()>> _waiting;
    PlayerRef _sender;
    bool _started = false;
    std::uint32_t _count = 0;
    double _nextStream = 0;
};

}

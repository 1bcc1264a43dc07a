#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Event.h"
#include "engine/network/SharedClock.h"
#include "engine/network/Value.h"
#include "rooms/Line.h"

namespace Engine::Network {

class Things;

/// Somebody in a room. Whoever keeps it can still read it when the player has left.
struct Player {
    /// Unique in the room, and never used again in it.
    std::uint32_t number = 0;
    /// The learning server's id; a player can't claim another's.
    std::string user;
    Properties properties;

    /// None when there is no such property.
    Value operator[](std::string_view property) const;
    std::string Nickname() const;
};
using PlayerRef = std::shared_ptr<const Player>;

struct Room {
    std::string name;
    int maximum = 0;
    bool open = true;
    /// Whether what a player made goes when the player goes.
    bool cleansUp = true;
    Properties properties;
    /// In joining order.
    std::vector<PlayerRef> players;
    /// Who decides what only one can decide.
    PlayerRef master;
};

/// Playing together, seen from a device: the connection to the room service, and the room with those who are in it.
/// What their scenes share is in Things.h and NetworkView.h.
///
///     auto& network = Network::Client::Now();
///     network.onConnected.Add({this, &Lobby::Search});
///     network.onNoRoom.Add({this, &Lobby::OpenOne});
///     network.onJoined.Add({this, &Lobby::Show});
///     network.Connect({.application = "lawn-mowers", .region = "eu", .version = "3"});
///     ...
///     network.FindRoom(4, {{"organisation_id", 17}});
///
/// Own changes hold at once, and all devices end with the same values. Offline one plays in a room of one's own, by the
/// same calls, which then succeed before they return. Everything happens between frames, on the main thread.
class Client {
public:
    struct Service {
        /// Only players with equal texts meet.
        std::string application, region, version;
        /// In place of the one that the learning server names.
        std::string address = {};
    };
    /// What lets a player in: asked of the learning server before each connection.
    struct Admission {
        std::string ticket, address;
        /// Why there is none: the name of a disconnect cause.
        std::string refusal = {};
    };
    using Admit = std::function<void(const Service& service, std::function<void(const Admission&)> then)>;
    using Dial = std::function<std::unique_ptr<Rooms::Line>(const std::string& address)>;

    /// The app's own; in a test that plays several children, the one whose turn it is.
    static Client& Now();
    struct Turn {
        explicit Turn(Client& client);
        ~Turn();
        Client* before;
    };
    /// Who asks the learning server; once in the program, as it starts.
    static bool AdmitBy(Admit admit);

    Client();
    Client(Admit admit, Dial dial);
    ~Client();
    /// Connects otherwise than over the network: for tests.
    void DialBy(Dial dial) { _dial = std::move(dial); }

    void Connect(const Service& service);
    /// Says goodbye. The room stays readable until `onDisconnected` has been told, and a new connection waits for that.
    void Disconnect();
    const Service& ConnectedTo() const { return _service; }
    /// Also while offline.
    bool IsConnected() const { return _offline || _stage == Stage::Connected; }
    /// Plays alone from now on, or no longer; tells `onConnected` at once.
    void SetOffline(bool offline);
    bool IsOffline() const { return _offline; }

    /// Enters the oldest open room with a free place, the same maximum and these properties; else `onNoRoom`.
    void FindRoom(int maximum, const Properties& wanted);
    struct NewRoom {
        int maximum = 4;
        Properties properties = {};
        /// By which properties others may find it.
        std::vector<std::string> searchable = {};
        bool cleansUp = true;
    };
    void MakeRoom(const NewRoom& room);
    /// Null outside a room.
    const Room* CurrentRoom() const { return _room.get(); }
    /// Whether others can be there: in a room of the service that has not been left.
    bool IsInSharedRoom() const { return _room && !_roomIsOver && !_offline; }

    /// The player on this device, in a room or not. Its properties go along into the next room.
    PlayerRef Me() const { return _me; }
    /// None for a number that nobody in the room has.
    PlayerRef Find(std::uint32_t number) const;
    /// Alone, one is one's own master.
    PlayerRef Master() const { return _room && !_offline ? _room->master : _me; }
    bool IsMaster() const { return Master() == _me; }

    /// Everybody sets one's own, the master also others' and the room's. None takes the property away.
    void Set(const PlayerRef& player, const std::string& property, const Value& value);
    void SetRoom(const std::string& property, const Value& value);
    void SetOpen(bool open);

    /// In seconds, the same on all devices in a room, and never less than before.
    double SharedTime();

    /// What the players' scenes share.
    Things& Shared() { return *_things; }

    Event<> onConnected, onNoRoom, onJoined;
    /// The service would not make the room, and why.
    Event<std::string> onRefused;
    Event<PlayerRef> onCame, onLeft, onMasterSwitched;
    /// With the cause's name.
    Event<std::string> onDisconnected;

    // For the frame loop: takes in what has come, and sends what the frame had to say.
    void BeginFrame();
    void EndFrame();

private:
    friend class Things;
    enum class Stage { Apart, Connecting, Connected, Leaving };
    /// What a change is about: a property of the room (0) or of a player, the open flag, or whose a thing is.
    using Subject = std::pair<std::int64_t, std::string>;
    static Subject OpenFlag() { return {-1, ""}; }
    static Subject OwnerOf(std::uint32_t thing) { return {-2 - std::int64_t(thing), ""}; }

    void Open(const Admission& admission);
    void Take(const Rooms::Line::Arrival& arrival);
    void TakeRecord(Rooms::ToClient type, Rooms::Reader body, double at);
    void TakeJoined(Rooms::Reader& body);
    void TakeLeft(Rooms::Reader& body);
    void TakeSet(std::uint32_t sender, Rooms::Reader& body);
    void EnterOwnRoom(const NewRoom& room);
    void Enter();
    void End(const std::string& cause);

    void Send(const std::string& record);
    void Flush();
    void Change(std::uint32_t target, const std::string& property, const Value& value);
    Properties* PropertiesOf(std::uint32_t target);
    /// Whether a change that has come counts. An own one has held since it was made. Another's has been overtaken while
    /// an own one is under way, since the service had it earlier.
    bool Counts(std::uint32_t sender, const Subject& subject);

    Admit _admit;
    Dial _dial;
    Stage _stage = Stage::Apart;
    bool _offline = false;
    Service _service;
    /// Waits until the last connection has ended.
    std::unique_ptr<Service> _next;
    /// Gone when the learning server's answer is no longer wanted.
    std::shared_ptr<int> _asking;
    std::unique_ptr<Rooms::Line> _line;
    std::string _sending;
    /// Why the connection ends with the next frame.
    std::string _cause;
    SharedClock _clock;
    double _lastSharedTime = 0, _aheadAlone = 0;
    std::shared_ptr<Player> _me;
    std::unique_ptr<Room> _room;
    /// The room has been left and can still be read.
    bool _roomIsOver = false;
    /// Own changes that were sent and have not come back.
    std::map<Subject, int> _underWay;
    std::unique_ptr<Things> _things;
};

}

#pragma once
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <random>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "rooms/Tickets.h"
#include "rooms/Wire.h"

namespace Rooms {

/// The service's end of a connection, whatever carries it.
class Link {
public:
    virtual void Send(std::string message) = 0;
    /// After what has been sent. The service does not use the link again.
    virtual void Close() = 0;
    /// Bytes that were sent and have not left yet.
    virtual std::size_t Unread() const = 0;

protected:
    ~Link() = default;
};

/// The rules by which children meet and play together. It knows no sockets, threads or games: whoever carries its
/// connections hands it what arrives, one call at a time.
///
///     Service service(secondsSince2020, checkTicket);
///     int connection = service.Connect(link);
///     service.Receive(connection, message);        // answers through the links of all whom it concerns
///     service.Disconnect(connection);              // the line is gone
///     service.Tick();                              // a few times a second
///
/// - Players meet only within equal application, region and version, and no stranger enters the room of a class.
/// - The master of a room is the first in joining order. Whoever leaves is told with the master from now on.
/// - What a player says goes to the others. Changes of properties, the open flag and what is kept go to everybody, the
///   sender included: all see them in one order.
/// - Only its owner and the master can have a thing forgotten, and nobody makes things in another's name.
/// - Whoever breaks a limit is sent away with the name of the cause. Nothing that a client sends ends the service.
class Service {
public:
    /// Seconds since 2020: the shared time of all players.
    using Clock = std::function<double()>;
    using TicketCheck = std::function<Ticket(std::string_view text)>;

    static constexpr std::uint32_t mostInRoom = 100;
    static constexpr double longestSilence = 5, recordsPerSecond = 100, burst = 500;
    static constexpr std::size_t mostProperties = 32 * 1024, mostKept = 256 * 1024, mostUnread = 1024 * 1024;

    Service(Clock clock, TicketCheck check, int mostPlayers = 20'000);
    void SetMostPlayers(int count) { _mostPlayers = count; }
    /// For tests: rooms then get the same names each time, and so do games the chance that they take from them.
    void Seed(std::uint64_t seed) { _random.seed(seed); }
    ~Service();

    /// The link must last until it is closed or its connection is reported as gone.
    int Connect(Link& link);
    void Receive(int connection, std::string_view message);
    void Disconnect(int connection);
    /// Sends away those who have been silent for too long.
    void Tick();
    /// From now on nobody new is let in; those who are here play on.
    void Retire() { _retired = true; }

    int PlayerCount() const { return int(_players.size()); }
    int RoomCount() const { return _roomCount; }

private:
    struct Player;
    struct Room;
    struct Stored;
    struct SentAway;

    void Handle(Player& player, ToService type, Reader body);
    void Hello(Player& player, Reader& body);
    void Find(Player& player, Reader& body);
    void Make(Player& player, Reader& body);
    void Enter(Player& player, Room& room);
    void Set(Player& player, Reader body);
    void Keep(Player& player, Reader body);
    void Forget(Player& player, Reader body);

    void Leave(Player& player);
    void End(int connection, std::string_view cause);
    void Tell(Player& player, std::string_view record);
    std::string NewName();
    void TellRoom(Room& room, std::string_view record, const Player* butNot = nullptr);
    /// Passes a record on as it was sent, with the sender's number.
    void Pass(Player& from, ToClient type, const Reader& body, bool backToo);
    void SendAll();

    Clock _clock;
    TicketCheck _check;
    int _mostPlayers, _lastConnection = 0, _roomCount = 0;
    bool _retired = false;
    std::mt19937_64 _random{std::random_device{}()};
    std::unordered_map<int, std::unique_ptr<Player>> _players;
    /// By application, region and version; the oldest first.
    std::map<std::string, std::list<Room>> _rooms;
    /// The connections that something waits for.
    std::vector<int> _waiting;
};

}

/*
 * Runs rooms for connected players on the messages handed to it. Receive splits a message into
 * records, and Handle chooses what each one does. Answers gather in each player's `waiting`
 * through Tell, and SendAll flushes them at the end of Receive, Disconnect and Tick. A broken rule
 * is thrown as SentAway or Malformed, which Receive turns into End. _players owns the players
 * while rooms hold bare pointers to them, so Leave must run before a player is destroyed.
 */
#include "rooms/Service.h"

#include <algorithm>
#include <cstdio>
#include <utility>

namespace Rooms {

/// So many bytes count as one record more.
constexpr double recordSize = 1024;

/// Thrown to send a player away; the cause's name goes along unless it is empty.
struct Service::SentAway {
    // A bare pointer, so it must outlive the throw, as a literal does.
    const char* cause;
};

struct Service::Player {
    int connection;
    Link* link;
    double heard;
    /// Records that it may still send at once.
    double allowance = burst;
    double counted = heard;

    // Set at the end of a successful Hello; until then Handle accepts nothing but Hello and Bye.
    bool known = false;
    /// Application and region.
    std::string place;
    Ticket ticket;

    // Null outside a room. It points into a list in _rooms, whose elements keep their address
    // while others come and go.
    Room* room = nullptr;
    // Counted from 1 within the room, which leaves 0 free to mean the room itself in Set.
    std::uint32_t number = 0;
    Table properties;
    // While this holds anything, the connection must be listed in _waiting, or SendAll would not
    // find it.
    std::string waiting;

    // The allowance refills by 100 a second up to 500. With 20 left, one record half a second
    // later leaves 20 + 50 - 1 = 69. Receive charges for size as well: 2048 bytes with three
    // records cost 2 + 3 = 5.
    void Count(double now, double records) {
        allowance = std::min(burst, allowance + (now - counted) * recordsPerSecond) - records;
        counted = now;
        if (allowance < 0) throw SentAway{"DisconnectByOperationLimit"};
    }
};

struct Service::Stored {
    // The upper 16 bits of a thing are its maker's number: 196615 is 3 * 65536 + 7, so player 3
    // made it.
    std::uint32_t sender, thing;
    Kept kind;
    // Keeps the record when its sender leaves a room that cleans up, unless it is of kind Owned.
    bool stays;
    /// The whole record, as late joiners get it.
    std::string record;
    // The struct counts too, so that many tiny records also fill the room.
    std::size_t Size() const { return sizeof *this + record.size(); }
};

struct Service::Room {
    std::string place, name;
    std::uint32_t maximum, lastNumber = 0;
    bool open = true, cleansUp = false;
    Table properties;
    // Find matches a wanted property only if its key is in here.
    std::set<std::string, std::less<>> searchable;
    // In joining order, so the front is the master. A room in _rooms has at least one player once
    // Enter has run; Leave removes it with the last.
    std::vector<Player*> players;
    std::list<Stored> kept;

    Player& Master() const { return *players.front(); }
    Player* Find(std::uint32_t number) const {
        for (auto* player : players)
            if (player->number == number) return player;
        return nullptr;
    }
    /// Whether that player may take or destroy a thing: its maker and the master may.
    bool MayHave(const Player& player, std::uint32_t thing) const { return player.number == thing >> 16 || &player == &Master(); }
    /// Who has stored most, when it is too much for the room; null while there is space.
    Player* Overfiller() const {
        // Shares are summed by sender, including senders who have left, but only present players
        // are compared. In a tie the one who joined first is chosen.
        std::size_t bytes = 0;
        std::map<std::uint32_t, std::size_t> shares;
        for (auto& stored : kept) {
            bytes += stored.Size();
            shares[stored.sender] += stored.Size();
        }
        if (bytes <= mostKept) return nullptr;
        return *std::max_element(players.begin(), players.end(), [&](auto* a, auto* b) { return shares[a->number] < shares[b->number]; });
    }
    void CheckSize() const {
        std::size_t inTables = 0;
        auto add = [&](const Table& table) {
            // Each entry counts 6 bytes beyond its texts: a key of 10 and a value of 5 make 21.
            // The limit holds for the room's table and those of its players together.
            for (auto& [key, value] : table) inTables += key.size() + value.size() + 6;
        };
        add(properties);
        for (auto* player : players) add(player->properties);
        if (inTables > mostProperties) throw SentAway{"DisconnectByOperationLimit"};
    }
};

namespace {

/// The room property that keeps classes apart.
constexpr std::string_view organisationKey = "organisation_id";
// A text tag with nothing behind it. OrganisationOf gives the same for a table without the key, so
// both mean a room without a class.
const std::string anybody = Body().Byte(std::uint8_t(Tag::Text)).bytes;

std::string Number(std::int32_t value) {
    // Built like a value in a table, because MayMeet compares bytes, not numbers. The four bytes
    // are in the machine's own order.
    return Body().Byte(std::uint8_t(Tag::Int)).Rest({reinterpret_cast<const char*>(&value), sizeof value}).bytes;
}

const std::string& OrganisationOf(const Table& table) {
    auto found = table.find(organisationKey);
    return found == table.end() ? anybody : found->second;
}

/// Whether a child may enter or open a room for these people.
bool MayMeet(const Ticket& ticket, const Table& room) {
    auto& organisation = OrganisationOf(room);
    // A ticket with organisation 0 gets into rooms for anybody and no others.
    return organisation == anybody || (ticket.organisation && organisation == Number(ticket.organisation));
}

// An empty value removes its key.
void Change(Table& table, const Table& changes) {
    for (auto& [key, value] : changes)
        if (value.empty()) table.erase(key);
        else table[key] = value;
}

void AddPlayer(Body& body, std::uint32_t number, const std::string& user, const Table& properties) {
    body.Number(number).Text(user).Table(properties);
}

}

Service::Service(Clock clock, TicketCheck check, int mostPlayers)
    : _clock(std::move(clock)), _check(std::move(check)), _mostPlayers(mostPlayers) {}
Service::~Service() = default;

int Service::Connect(Link& link) {
    // Connections count from 1, so a caller can use 0 for none. The clock reading also starts
    // `counted`, and the allowance begins full.
    auto player = std::make_unique<Player>(Player{.connection = ++_lastConnection, .link = &link, .heard = _clock()});
    _players.emplace(_lastConnection, std::move(player));
    return _lastConnection;
}

void Service::Receive(int connection, std::string_view message) {
    auto found = _players.find(connection);
    if (found == _players.end()) return;
    auto& player = *found->second;
    player.heard = _clock();
    try {
        // Pass and Keep put the sender's number before a record, so what comes in must leave space
        // for it below largestMessage.
        if (message.empty() || message.size() > largestMessage - roomForSender) throw Malformed();
        player.Count(player.heard, double(message.size()) / recordSize);
        for (Reader in(message); !in.AtEnd();) {
            auto [type, body] = in.Record();
            player.Count(player.heard, 1);
            // Handle throws rather than ending this player itself, which keeps `player` valid for
            // the whole loop. Records before a bad one have already taken effect.
            Handle(player, ToService(type), body);
        }
    } catch (const SentAway& reason) {
        End(connection, reason.cause);
    } catch (const Malformed&) {
        End(connection, "DisconnectByServerLogic");
    }
    SendAll();
}

// The line is already gone, so there is neither a Bye nor a Close. An unknown connection, such as
// one that End has removed, is ignored.
void Service::Disconnect(int connection) {
    if (auto found = _players.find(connection); found != _players.end()) {
        Leave(*found->second);
        _players.erase(found);
        SendAll();
    }
}

std::string Service::NewName() {
    char name[21];
    auto random = static_cast<unsigned long long>(_random());
    // 16 hex digits of chance and 4 of the connection make 20 characters, and the terminator fills
    // the 21st. The mask keeps it at four: connection 65537 gives 0001.
    std::snprintf(name, sizeof name, "%016llx%04x", random, _lastConnection & 0xffff);
    return name;
}

void Service::Tick() {
    // Collected first, because End erases from _players and would break the loop over it.
    std::vector<int> silent;
    for (auto& [connection, player] : _players)
        if (_clock() - player->heard > longestSilence) silent.push_back(connection);
    for (int connection : silent) End(connection, "ServerTimeout");
    SendAll();
}

void Service::Handle(Player& player, ToService type, Reader body) {
    // With an empty cause End sends no Bye back.
    if (type == ToService::Bye) throw SentAway{""};
    if (!player.known) {
        if (type != ToService::Hello) throw SentAway{"OperationNotAllowedInCurrentState"};
        return Hello(player, body);
    }
    switch (type) {
        case ToService::Hello: throw SentAway{"OperationNotAllowedInCurrentState"};
        case ToService::Find:
        case ToService::Make:
            if (player.room) throw SentAway{"OperationNotAllowedInCurrentState"};
            return type == ToService::Find ? Find(player, body) : Make(player, body);
        // Answered before the room is looked at, so the clock can be compared outside a room too.
        case ToService::Ping: {
            double sent = body.Real();
            return Tell(player, Record(ToClient::Pong, Body().Real(sent).Real(_clock())));
        }
        default: break;
    }
    // A record may still be under way when its sender's room is gone.
    if (!player.room) return;
    switch (type) {
        case ToService::Set: return Set(player, body);
        case ToService::Open:
            // Reads from a copy, so that `body` still holds the flag when Pass sends it on.
            player.room->open = Reader(body).Byte() != 0;
            return Pass(player, ToClient::Open, body, true);
        case ToService::Say: return Pass(player, ToClient::Say, body, false);
        case ToService::Keep: return Keep(player, body);
        case ToService::Forget: return Forget(player, body);
        default: throw Malformed();
    }
}

void Service::Hello(Player& player, Reader& body) {
    if (body.Number() != 1) throw SentAway{"OperationNotAllowedInCurrentState"};
    // Chained calls run from left to right since C++17, so the two texts are read in the order in
    // which they were sent.
    player.place = Body().Text(body.Text()).Text(body.Text()).bytes;
    player.ticket = _check(body.Text());
    if (player.ticket.state == Ticket::Expired) throw SentAway{"AuthenticationTicketExpired"};
    if (player.ticket.state == Ticket::Invalid) throw SentAway{"InvalidAuthentication"};
    if (_retired) throw SentAway{"DisconnectByServerReasonUnknown"};
    // Connect has already counted this player, hence > and not >=: with a limit of 20,000 the
    // 20,000th still gets in.
    if (PlayerCount() > _mostPlayers) throw SentAway{"MaxCcuReached"};
    player.known = true;
    Tell(player, Record(ToClient::Welcome, Body().Real(_clock())));
}

void Service::Find(Player& player, Reader& body) {
    auto place = player.place + Body().Text(body.Text()).bytes;
    auto maximum = body.Number();
    player.properties = body.Table();
    auto wanted = body.Table();
    auto refuse = [&](const char* why) {
        Tell(player, Record(ToClient::Refused, Body().Byte(std::uint8_t(ToService::Find)).Text(why)));
    };
    if (!MayMeet(player.ticket, wanted)) return refuse("the room is for another school");
    auto fits = [&](const Room& room) {
        // The maximum must be equal, not merely large enough.
        if (!room.open || room.players.size() >= room.maximum || room.maximum != maximum) return false;
        // Compared apart from the wanted properties: someone who names no organisation must not
        // land in the room of a class.
        if (OrganisationOf(room.properties) != OrganisationOf(wanted)) return false;
        // With nothing wanted this holds for each room.
        return std::all_of(wanted.begin(), wanted.end(), [&](auto& entry) {
            auto& [key, value] = entry;
            auto found = room.properties.find(key);
            return found != room.properties.end() && found->second == value && room.searchable.contains(key);
        });
    };
    // The lookup creates an empty list for a new place; it is erased below if no room turns up.
    // Make appends, so the search meets the oldest room first.
    auto& rooms = _rooms[place];
    auto room = std::find_if(rooms.begin(), rooms.end(), fits);
    if (room != rooms.end()) return Enter(player, *room);
    if (rooms.empty()) _rooms.erase(place);
    refuse("no room is open");
}

void Service::Make(Player& player, Reader& body) {
    // Initialisers in braces run in order, so the text is read before the maximum.
    Room room{.place = player.place + Body().Text(body.Text()).bytes, .name = NewName(), .maximum = body.Number()};
    player.properties = body.Table();
    room.properties = body.Table();
    for (auto count = body.Number(); count; --count) room.searchable.emplace(body.Text());
    room.cleansUp = body.Byte() != 0;
    // Checked before the room goes into _rooms, so a bad one leaves nothing behind.
    if (!room.maximum || room.maximum > mostInRoom) throw Malformed();
    if (!MayMeet(player.ticket, room.properties))
        return Tell(player, Record(ToClient::Refused,
                                   Body().Byte(std::uint8_t(ToService::Make)).Text("the room is for another school")));
    auto& rooms = _rooms[room.place];
    rooms.push_back(std::move(room));
    ++_roomCount;
    Enter(player, rooms.back());
}

void Service::Enter(Player& player, Room& room) {
    // The player is entered before the size is checked. If CheckSize throws, End reaches Leave
    // through player.room, which takes the player out again and removes a room that is then empty.
    player.number = ++room.lastNumber;
    player.room = &room;
    room.players.push_back(&player);
    // One who brings too much goes before the others hear of it.
    room.CheckSize();

    Body came;
    AddPlayer(came, player.number, player.ticket.user, player.properties);
    TellRoom(room, Record(ToClient::Came, came), &player);
    Body joined;
    joined.Text(room.name).Number(player.number).Number(room.maximum).Byte(room.open).Byte(room.cleansUp);
    joined.Table(room.properties).Number(std::uint32_t(room.players.size()));
    // The newcomer is in this list as well. What is kept follows after Joined, in the order in
    // which it was stored.
    for (auto* other : room.players) AddPlayer(joined, other->number, other->ticket.user, other->properties);
    Tell(player, Record(ToClient::Joined, joined));
    for (auto& stored : room.kept) Tell(player, stored.record);
}

void Service::Set(Player& player, Reader body) {
    Reader whole = body;
    auto& room = *player.room;
    auto target = body.Number();
    auto changes = body.Table();
    // Null for target 0, the room. It then differs from &player, so the test for the master
    // decides.
    auto* other = room.Find(target);
    if (target && !other) return;
    // Everybody speaks for oneself; the master for all, and for the room.
    if (other != &player && &player != &room.Master()) return;
    // Without this a master could move the room to an organisation that is not on the master's own
    // ticket.
    if (!target && changes.contains(organisationKey) && !MayMeet(player.ticket, changes))
        throw SentAway{"OperationNotAllowedInCurrentState"};
    Change(target ? other->properties : room.properties, changes);
    room.CheckSize();
    Pass(player, ToClient::Set, whole, true);
}

void Service::Keep(Player& player, Reader body) {
    Reader whole = body;
    auto& room = *player.room;
    auto thing = body.Number();
    auto kind = Kept(body.Byte());
    bool stays = body.Byte() != 0;
    if (kind > Kept::Called) throw Malformed();
    if (kind == Kept::Made && thing >> 16 != player.number) return;
    if (kind == Kept::Owned && !room.MayHave(player, thing)) return;
    // A new Made or Owned record replaces the earlier one of the same kind for that thing, while
    // Called ones pile up in order.
    if (kind != Kept::Called)
        std::erase_if(room.kept, [&](const Stored& stored) { return stored.thing == thing && stored.kind == kind; });
    auto record = Record(ToClient::Keep, Body().Number(player.number).Rest(whole.Rest()));
    room.kept.push_back({player.number, thing, kind, stays, record});
    // Measured with the new record included. The one who stored most goes, who need not be the
    // sender: the sender is thrown out through Receive, which still uses `player`, while another
    // can be ended here.
    if (auto* most = room.Overfiller()) {
        if (most == &player) throw SentAway{"DisconnectByOperationLimit"};
        End(most->connection, "DisconnectByOperationLimit");
    }
    TellRoom(room, record);
}

void Service::Forget(Player& player, Reader body) {
    Reader whole = body;
    auto& room = *player.room;
    auto thing = body.Number();
    if (!room.MayHave(player, thing)) return;
    // Drops the records of each kind for this thing, whoever sent them.
    std::erase_if(room.kept, [&](const Stored& stored) { return stored.thing == thing; });
    Pass(player, ToClient::Forget, whole, true);
}

void Service::Leave(Player& player) {
    // Cleared at once, so a second call does nothing.
    auto* room = std::exchange(player.room, nullptr);
    if (!room) return;
    std::erase(room->players, &player);
    if (room->players.empty()) {
        auto rooms = _rooms.find(room->place);
        // `room` dangles from here on, hence the return below.
        rooms->second.remove_if([&](const Room& one) { return &one == room; });
        if (rooms->second.empty()) _rooms.erase(rooms);
        --_roomCount;
        return;
    }
    auto number = player.number;
    // Gathered before anything is erased, since the Made records that tell it go too. If player 3
    // leaves a room that cleans up, thing 196615 vanishes along with player 5's Owned record for
    // it, unless it stays.
    std::set<std::uint32_t> gone;
    if (room->cleansUp)
        for (auto& stored : room->kept)
            if (stored.sender == number && stored.kind == Kept::Made && !stored.stays) gone.insert(stored.thing);
    std::erase_if(room->kept, [&](const Stored& stored) {
        if (gone.contains(stored.thing)) return true;
        // Ownership ends with its owner in any room; the leaver's other records go only where the
        // room cleans up.
        return stored.sender == number && (stored.kind == Kept::Owned || (room->cleansUp && !stored.stays));
    });
    // The leaver is already out of the list, so Master is the next in line.
    TellRoom(*room, Record(ToClient::Left, Body().Number(number).Number(room->Master().number)));
}

void Service::End(int connection, std::string_view cause) {
    auto found = _players.find(connection);
    if (found == _players.end()) return;
    // Held here until the end of the function, because the map no longer owns the player and the
    // link is still needed. SendAll cannot find this player any more, so what waits is sent
    // directly, before Close.
    auto player = std::move(found->second);
    _players.erase(found);
    Leave(*player);
    if (!cause.empty()) Tell(*player, Record(ToClient::Bye, Body().Text(cause)));
    if (!player->waiting.empty()) player->link->Send(std::move(player->waiting));
    player->link->Close();
}

void Service::Tell(Player& player, std::string_view record) {
    auto& waiting = player.waiting;
    if (waiting.empty()) _waiting.push_back(player.connection);
    else if (waiting.size() + record.size() > largestMessage) player.link->Send(std::exchange(waiting, {}));
    waiting += record;
}

void Service::TellRoom(Room& room, std::string_view record, const Player* butNot) {
    for (auto* player : room.players)
        if (player != butNot) Tell(*player, record);
}

void Service::Pass(Player& from, ToClient type, const Reader& body, bool backToo) {
    TellRoom(*from.room, Record(type, Body().Number(from.number).Rest(Reader(body).Rest())), backToo ? nullptr : &from);
}

void Service::SendAll() {
    // Sending somebody away gives the others something to hear.
    for (std::size_t i = 0; i < _waiting.size(); ++i) {
        auto found = _players.find(_waiting[i]);
        if (found == _players.end() || found->second->waiting.empty()) continue;
        auto& player = *found->second;
        player.link->Send(std::exchange(player.waiting, {}));
        // Someone with over 1 MiB unread goes without a Bye. End destroys the player, so nothing
        // may use `player` after this.
        if (player.link->Unread() > mostUnread) End(player.connection, "");
    }
    _waiting.clear();
}

}

/*
 * Keeps a device's connection to the room service and its copy of the room. Connect asks for
 * admission, Open dials and says hello, and Welcome completes the connection. BeginFrame hands
 * arrived records to TakeRecord; EndFrame sends what Send has gathered in _sending. Own changes in
 * a shared room hold at once and are counted in _underWay until they come back. A connection ends
 * by way of _cause: whoever sets it leaves the clearing up to End, which BeginFrame calls.
 * Offline, a room made here takes the place of the service's.
 */
#include "engine/network/Client.h"

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/network/SocketLine.h"
#include "engine/network/Things.h"
#include "engine/object/Guard.h"
#include "engine/time/Time.h"

namespace Engine::Network {

using Rooms::Body;
using Rooms::Record;
using Rooms::ToClient;
using Rooms::ToService;

namespace {

ProcessWide<Client> own;
// Null except while a Turn lives. Turns may nest, as each puts back the one before it, so they
// must end in reverse order.
Client* playing = nullptr;

/// Set before main() by whoever knows the learning server.
Client::Admit& TheAdmit() {
    // Made at first use, so static initialisers in other files can replace it whatever order they
    // run in.
    static Client::Admit admit = [](auto&, auto then) { then({.refusal = "ExceptionOnConnect"}); };
    return admit;
}

/// A property's value; none for bytes that are none, which only a forger sends.
Value Read(std::string_view bytes) {
    try {
        return bytes.empty() ? Value() : ToValue(bytes);
    } catch (const Rooms::Malformed&) {
        return {};
    }
}

// None is never stored, so a property that is missing and one that was taken away look the same.
void Assign(Properties& properties, const std::string& key, const Value& value) {
    if (value.IsNone()) properties.erase(key);
    else properties[key] = value;
}

Properties Read(const Rooms::Table& table) {
    Properties properties;
    for (auto& [key, value] : table) Assign(properties, key, Read(value));
    return properties;
}

std::shared_ptr<Player> ReadPlayer(Rooms::Reader& body) {
    auto player = std::make_shared<Player>();
    player->number = body.Number();
    player->user = body.Text();
    player->properties = Read(body.Table());
    return player;
}

}

Value Player::operator[](std::string_view property) const {
    auto found = properties.find(property);
    return found == properties.end() ? Value() : found->second;
}

std::string Player::Nickname() const { return (*this)[""].As<std::string>().value_or(""); }

Client& Client::Now() { return playing ? *playing : *own; }
Client::Turn::Turn(Client& client) : before(std::exchange(playing, &client)) {}
Client::Turn::~Turn() { playing = before; }

bool Client::AdmitBy(Admit admit) {
    TheAdmit() = std::move(admit);
    return true;
}

// Copies the admitter, so a later AdmitBy doesn't reach a client that already exists.
Client::Client() : Client(TheAdmit(), [](auto& address) { return std::make_unique<SocketLine>(address); }) {}
// _things is the last member declared: it is built once the others exist and destroyed before
// them. The number 1 holds until a room of the service assigns another.
Client::Client(Admit admit, Dial dial)
    : _admit(std::move(admit)), _dial(std::move(dial)), _me(std::make_shared<Player>(Player{.number = 1})),
      _things(std::make_unique<Things>(*this)) {}
// Defined here because Things is only declared in the header, and unique_ptr needs the whole type
// to delete it.
Client::~Client() = default;

void Client::Connect(const Service& service) {
    if (_stage == Stage::Leaving) {
        // Only the latest request is kept; End starts it once the old connection is gone.
        _next = std::make_unique<Service>(service);
        return;
    }
    if (_stage != Stage::Apart) return Log::Error("[Network] Connected already");
    if (_offline) SetOffline(false);
    _service = service;
    _stage = Stage::Connecting;
    // The answer may come late. Open, Disconnect, End and the client's own destruction all release
    // this token, and the callback then does nothing, so it never uses a client that is gone.
    _asking = std::make_shared<int>();
    _admit(service, [this, asking = std::weak_ptr(_asking)](const Admission& admission) {
        if (!asking.expired()) Open(admission);
    });
}

void Client::Open(const Admission& admission) {
    _asking.reset();
    if (!admission.refusal.empty()) {
        // Left for the next BeginFrame, so that onDisconnected isn't told from inside Connect when
        // the answer comes at once.
        _cause = admission.refusal;
        return;
    }
    _line = _dial(_service.address.empty() ? admission.address : _service.address);
    Body hello;
    hello.Number(1).Text(_service.application).Text(_service.region).Text(admission.ticket);
    Send(Record(ToService::Hello, hello));
    Flush();
}

void Client::Disconnect() {
    if (_stage != Stage::Connecting && _stage != Stage::Connected) return;
    // There is no line yet while admission is being asked for.
    if (_line) {
        Send(Record(ToService::Bye));
        Flush();
    }
    _stage = Stage::Leaving;
    _roomIsOver = true;
    _asking.reset();
    _cause = "DisconnectByClientLogic";
}

void Client::End(const std::string& cause) {
    // Measured before the stage changes and the line goes, so that SharedTime runs on without a
    // jump: shared 100 at own 40 keeps 60 ahead.
    if (_line) _aheadAlone = SharedTime() - Time::RealSeconds();
    _stage = Stage::Apart;
    _roomIsOver = true;
    _line.reset();
    _asking.reset();
    _sending.clear();
    _cause.clear();
    _underWay.clear();
    Guard("disconnected", nullptr, [&] { onDisconnected(cause); });
    // Whoever heard it may have entered another one.
    if (_roomIsOver) _room.reset();
    _roomIsOver = false;
    // Moved out first, so _next is empty again when Connect runs.
    if (auto next = std::move(_next)) Connect(*next);
}

void Client::SetOffline(bool offline) {
    if (offline == _offline) return;
    if (offline) Disconnect();
    // After Disconnect the old room stays readable until End. If an onConnected handler enters an
    // own room meanwhile, Enter clears _roomIsOver and End lets that room be.
    if (!_roomIsOver) _room.reset();
    _offline = offline;
    if (offline) onConnected();
}

void Client::FindRoom(int maximum, const Properties& wanted) {
    if (_offline) return EnterOwnRoom({.maximum = maximum, .properties = wanted});
    if (_stage != Stage::Connected || _room) return Log::Error("[Network] Not the time to look for a room");
    Send(Record(ToService::Find, Body().Text(_service.version).Number(std::uint32_t(maximum))
                                     .Table(ToTable(_me->properties)).Table(ToTable(wanted))));
}

void Client::MakeRoom(const NewRoom& room) {
    if (_offline) return EnterOwnRoom(room);
    if (_stage != Stage::Connected || _room) return Log::Error("[Network] Not the time to open a room");
    Body body;
    body.Text(_service.version).Number(std::uint32_t(room.maximum));
    body.Table(ToTable(_me->properties)).Table(ToTable(room.properties)).Number(std::uint32_t(room.searchable.size()));
    for (auto& key : room.searchable) body.Text(key);
    Send(Record(ToService::Make, body.Byte(room.cleansUp)));
}

void Client::EnterOwnRoom(const NewRoom& room) {
    _room = std::make_unique<Room>(Room{"offline", room.maximum, true, room.cleansUp, room.properties, {_me}, _me});
    Enter();
}

void Client::Enter() {
    _roomIsOver = false;
    _things->OnEntered();
    onJoined();
}

PlayerRef Client::Find(std::uint32_t number) const {
    if (_room)
        for (auto& player : _room->players)
            if (player->number == number) return player;
    return nullptr;
}

// Target 0 is the room. Casting const away is allowed because the players are created as non-const
// objects; PlayerRef only keeps others from writing. Null when there is no such target.
Properties* Client::PropertiesOf(std::uint32_t target) {
    if (!target) return _room ? &_room->properties : nullptr;
    auto player = Find(target);
    return player ? &std::const_pointer_cast<Player>(player)->properties : nullptr;
}

void Client::Set(const PlayerRef& player, const std::string& property, const Value& value) {
    // Outside a room Find knows nobody, not even _me, so Change would drop the value.
    if (player == _me && !IsInSharedRoom()) Assign(_me->properties, property, value);
    else Change(player->number, property, value);
}

void Client::SetRoom(const std::string& property, const Value& value) { Change(0, property, value); }

void Client::Change(std::uint32_t target, const std::string& property, const Value& value) {
    auto* properties = PropertiesOf(target);
    if (!properties) return;
    if (IsInSharedRoom()) {
        if (target != _me->number && !IsMaster()) return Log::Error("[Network] " + property + " is the master's to set");
        // Sent before anything is noted: if the record is too large, Send throws and neither the
        // count nor the value has changed. None travels as empty bytes, which Read turns back into
        // none.
        Send(Record(ToService::Set,
                    Body().Number(target).Table({{property, value.IsNone() ? "" : ToBytes(value)}})));
        ++_underWay[{target, property}];
    }
    Assign(*properties, property, value);
}

void Client::SetOpen(bool open) {
    if (!_room) return;
    if (IsInSharedRoom()) {
        Send(Record(ToService::Open, Body().Byte(open)));
        ++_underWay[OpenFlag()];
    }
    _room->open = open;
}

double Client::SharedTime() {
    double time = _line && _stage == Stage::Connected ? _clock.At(_line->Now()) : Time::RealSeconds() + _aheadAlone;
    // Holds still when the clock is corrected backwards: after 12.5, a reading of 12.4 still gives
    // 12.5.
    return _lastSharedTime = std::max(_lastSharedTime, time);
}

void Client::BeginFrame() {
    // Handlers that run below get this client from Now().
    Turn turn(*this);
    if (_line && _stage != Stage::Leaving) {
        // What came before the end still counts.
        auto ended = _line->Ended();
        // Stops as soon as a record or a handler sets _cause, for instance by calling Disconnect.
        // Such a cause takes precedence over the line's own.
        while (_cause.empty())
            if (auto arrival = _line->Take()) Take(*arrival);
            else break;
        if (_cause.empty()) _cause = ended;
    }
    // Passes a copy, because End clears _cause before it tells the handlers.
    if (!_cause.empty()) End(std::string(_cause));
}

void Client::EndFrame() {
    // Before Flush, so that streams leave with this frame.
    _things->SendStreams();
    Flush();
}

void Client::Flush() {
    if (_line && !_sending.empty()) _line->Send(std::exchange(_sending, {}));
}

void Client::Send(const std::string& record) {
    constexpr auto most = Rooms::largestMessage - Rooms::roomForSender;
    if (record.size() > most) throw std::length_error("too much to send to the room at once");
    // Records are never split. With a limit of 1000, 900 waiting and 200 new, the 900 go now and
    // the 200 start the next message. The caller must make sure that there is a line.
    if (_sending.size() + record.size() > most) _line->Send(std::exchange(_sending, {}));
    _sending += record;
}

void Client::Take(const Rooms::Line::Arrival& arrival) {
    for (Rooms::Reader in(arrival.message); !in.AtEnd() && _cause.empty();)
        Guard("message from the room", nullptr, [&] {
            auto [type, body] = in.Record();
            TakeRecord(ToClient(type), body, arrival.at);
        });
}

void Client::TakeRecord(ToClient type, Rooms::Reader body, double at) {
    switch (type) {
        case ToClient::Welcome:
            _clock.Begin(at, body.Real());
            _stage = Stage::Connected;
            return onConnected();
        case ToClient::Pong: {
            // Read in a statement of its own: the order in which arguments are evaluated is not
            // fixed, and the two times must be read in sequence.
            double sent = body.Real();
            return _clock.Hear(sent, at, body.Real());
        }
        case ToClient::Bye: _cause = body.Text(); return;
        case ToClient::Joined: return TakeJoined(body);
        case ToClient::Refused: {
            bool found = ToService(body.Byte()) == ToService::Find;
            return found ? onNoRoom() : onRefused(std::string(body.Text()));
        }
        default: break;
    }
    // What follows concerns a room, and may still arrive when there is none.
    if (!_room) return;
    if (type == ToClient::Came) {
        _room->players.push_back(ReadPlayer(body));
        // Handlers get their own reference, since one into the vector would dangle if they changed
        // the room.
        return onCame(PlayerRef(_room->players.back()));
    }
    if (type == ToClient::Left) return TakeLeft(body);
    auto sender = body.Number();
    if (type == ToClient::Set) return TakeSet(sender, body);
    if (type == ToClient::Open) {
        if (Counts(sender, OpenFlag())) _room->open = body.Byte() != 0;
        return;
    }
    _things->Take(type, sender, body);
}

void Client::TakeJoined(Rooms::Reader& body) {
    // Filled aside, so that a record that breaks off midway leaves _room as it was.
    auto room = std::make_unique<Room>();
    room->name = body.Text();
    auto number = body.Number();
    room->maximum = int(body.Number());
    room->open = body.Byte() != 0;
    room->cleansUp = body.Byte() != 0;
    room->properties = Read(body.Table());
    Properties asSent;
    for (auto count = body.Number(); count; --count) {
        auto player = ReadPlayer(body);
        if (player->number == number) {
            _me->number = number;
            _me->user = player->user;
            asSent = player->properties;
            // Me() must stay the same object, and must keep what was set since the request. What
            // the service knows is only remembered in asSent.
            player = _me;
        }
        room->players.push_back(player);
    }
    // The longest in the room is master; at() throws if the list is empty.
    room->master = room->players.at(0);
    // Must be in place before Change, which finds the player through it. The loop goes over a copy
    // because Change writes to the same map. If a property was sent as 1 and is 2 by now, 2 is
    // sent again.
    _room = std::move(room);
    // What was set while the room was looked for.
    for (auto& [key, value] : Properties(_me->properties))
        if (asSent[key] != value) Change(number, key, value);
    Enter();
}

void Client::TakeLeft(Rooms::Reader& body) {
    // Both are looked up before the erasure, and `player` keeps the one who left readable for the
    // handlers.
    auto player = Find(body.Number());
    auto master = Find(body.Number());
    if (!player) return;
    std::erase(_room->players, player);
    if (std::exchange(_room->master, master) != master) onMasterSwitched(master);
    onLeft(player);
    _things->OnLeft(player);
}

void Client::TakeSet(std::uint32_t sender, Rooms::Reader& body) {
    auto target = body.Number();
    // Counts comes before the look-up, so that an own change is ticked off even if its target has
    // left meanwhile.
    for (auto& [key, value] : body.Table())
        if (Counts(sender, {target, key}))
            if (auto* properties = PropertiesOf(target)) Assign(*properties, key, Read(value));
}

// Set a property twice and its count is 2. Another player's value that arrives now is ignored; the
// first own one to return makes it 1, the second removes the entry, and from then on others'
// values count again. Own ones always give false, as they were applied when made.
bool Client::Counts(std::uint32_t sender, const Subject& subject) {
    auto own = _underWay.find(subject);
    if (sender != _me->number) return own == _underWay.end();
    if (own != _underWay.end() && --own->second == 0) _underWay.erase(own);
    return false;
}

}

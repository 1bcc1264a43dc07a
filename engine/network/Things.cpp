/*
 * Keeps what a room's players share: calls, streams, owners and objects made in play. What this
 * device makes, takes or destroys changes here at once and goes to the service as a record; what
 * others do enters through Take, which sorts it and, but for changes of owner, hands it to InTime.
 * Until StartMatch, what isn't for an early view waits in _waiting, in order; As then runs it with
 * its sender noted. A thing's number has its maker's in the upper 16 bits and a count below;
 * _made, _owners and _views are keyed by it.
 */
#include "engine/network/Things.h"

#include "engine/log/Log.h"
#include "engine/network/GameRecords.h"
#include "engine/network/NetworkView.h"
#include "engine/network/Rates.h"
#include "engine/object/Guard.h"
#include "engine/object/Path.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace Engine::Network {

using Rooms::Body;
using Rooms::Kept;
using Rooms::Record;
using Rooms::ToClient;
using Rooms::ToService;

namespace {

Values ReadValues(Rooms::Reader& body) {
    Values values;
    for (auto count = body.Number(); count; --count) values.push_back(ToValue(body.Text()));
    return values;
}

/// The call as it runs here. None when no component beside the view lets others make it, or the values don't fit.
std::function<void()> Prepare(NetworkView& view, std::string_view name, const Values& values) {
    for (int i = 0; i < view.Object().ComponentCount(); ++i) {
        auto& component = view.Object().ComponentAt(i);
        auto* type = Type::Of(component);
        if (!type) continue;
        for (auto& operation : type->remoteCalls) {
            if (operation.name != name || operation.arguments.size() != values.size()) continue;
            // The arguments are turned into their types before anything runs, and the returned
            // function shares them, so they live as long as it does.
            std::vector<std::shared_ptr<void>> held;
            for (std::size_t at = 0; at < values.size(); ++at) {
                held.push_back(operation.arguments[at]->Make());
                if (!Assign(values[at], *operation.arguments[at], held.back().get())) return {};
            }
            // The component is held by reference, so the function has to run right away, as it
            // does in Call and TakeSaid.
            return [&component, type, &operation, held] {
                std::vector<void*> given;
                for (auto& argument : held) given.push_back(argument.get());
                operation.call(type->FromTracked(component), given.data());
            };
        }
    }
    return {};
}

}

// Calls

void Things::Call(NetworkView& view, bool ownToo, bool kept, std::string_view operation, const Values& values) {
    // Tried here first, so a wrong name or value throws before anything is sent.
    auto own = Prepare(view, operation, values);
    if (!own)
        throw std::invalid_argument(view.Object().Name() + " has no remote call " + std::string(operation) +
                                    " for these values");
    if (_client.IsInSharedRoom()) {
        auto number = std::uint32_t(view.number);
        Body call;
        // A kept call has a head of thing, kind and one more byte before the same record; Take
        // reads the head off and passes on the rest.
        if (kept) call.Number(number).Byte(std::uint8_t(Kept::Called)).Byte(false);
        call.Rest(CallRecord(number, operation, values));
        _client.Send(Record(kept ? ToService::Keep : ToService::Say, call));
    }
    if (ownToo) As(_client.Me(), own);
}

void Things::Tell(std::uint8_t code, const Values& values) {
    if (_client.IsInSharedRoom()) _client.Send(Record(ToService::Say, Body().Rest(MessageRecord(code, values))));
}

void Things::TakeSaid(const PlayerRef& sender, std::string_view said) {
    Rooms::Reader body(said);
    auto kind = Said(body.Byte());
    if (kind == Said::Message) {
        int code = body.Byte();
        return onTold(sender, code, std::get<Values>(ToValue(body.Rest())));
    }
    auto number = body.Number();
    auto view = Find(number);
    auto drop = [&](const std::string& what) {
        Log::Warning("[Network] Dropped " + what + " from player " + (sender ? sender->user : "who has left"));
    };
    if (!view) return drop("what was for view " + std::to_string(number));
    if (kind == Said::Call) {
        auto operation = std::string(body.Text());
        // Without a sender it would pass for this device's own.
        if (auto call = Prepare(*view, operation, ReadValues(body)); call && sender) call();
        else drop("the call " + operation + " to " + view->Object().Name());
    } else if (kind == Said::Stream && view->Owner() == sender) {
        double sent = body.Real();
        if (!std::isfinite(sent)) return drop("a stream of no time");
        // Each streamed component gets the next text, so both devices must have the same ones in
        // the same order as SendStreams found them.
        for (auto& component : view->Object().FindAll<IStreamed>())
            component->ReadStream(std::get<Values>(ToValue(body.Text())), sent);
    }
}

void Things::SendStreams() {
    double now = Time::RealSeconds();
    if (!_client.IsInSharedRoom() || _client.CurrentRoom()->players.size() < 2 || now < _nextStream) return;
    // Counted from now, so a long frame isn't followed by a burst to catch up; ten a second leave
    // 0.1 seconds.
    _nextStream = now + 1.0 / StreamRate();
    for (auto& view : World::Now().FindAll<NetworkView>()) {
        if (&view->Connection() != &_client || !view->number || !view->IsMine()) continue;
        auto streamed = view->Object().FindAll<IStreamed>();
        if (streamed.empty()) continue;
        Guard("stream", view.Get(), [&] {
            std::vector<Values> values;
            for (auto& component : streamed) values.push_back(component->WriteStream());
            auto stream = StreamRecord(std::uint32_t(view->number), _client.SharedTime(), values);
            _client.Send(Record(ToService::Say, Body().Rest(stream)));
        });
    }
}

// Owners

PlayerRef Things::OwnerOf(std::uint32_t thing) const {
    if (!_client.IsInSharedRoom()) return _client.Me();
    // An entry in _owners goes before the maker. Thing 196613 is 3 * 65536 + 5, so without an
    // entry it belongs to player 3, and to the master when that player isn't found.
    auto taken = _owners.find(thing);
    auto owner = _client.Find(taken == _owners.end() ? thing >> 16 : taken->second);
    return owner ? owner : _client.Master();
}

void Things::Own(std::uint32_t thing) {
    if (!_client.IsInSharedRoom()) return;
    if (thing >> 16 != _client.Me()->number && !_client.IsMaster())
        return Log::Error("[Network] Thing " + std::to_string(thing) + " is not ours to take");
    _client.Send(Record(ToService::Keep, Body().Number(thing).Byte(std::uint8_t(Kept::Owned)).Byte(false)));
    ++_client._underWay[Client::OwnerOf(thing)];
    // Ours at once, without waiting for the service's word.
    _owners[thing] = _client.Me()->number;
}

// Things made in play

SceneObject& Things::Make(const std::string& name, Vec3 position, const Values& values, Quat rotation, bool stays) {
    auto maker = _client.Me()->number;
    // Runs from 1 to 65535 and then starts at 1 again, so the lower half is never 0.
    _count = _count % 0xffff + 1;
    auto thing = maker << 16 | _count;
    auto& object = Copy(name, thing, position, rotation);
    _made[thing] = {object, maker, stays};
    if (_client.IsInSharedRoom()) {
        Body made;
        made.Number(thing).Byte(std::uint8_t(Kept::Made)).Byte(stays);
        _client.Send(Record(ToService::Keep, made.Rest(MadeRecord(name, position, rotation, values))));
    }
    // After the record, so that whatever the hooks send about the object follows its making.
    As(_client.Me(), [&] { TellMade(object, values); });
    return object;
}

void Things::TakeMade(std::uint32_t thing, std::uint32_t maker, bool stays, std::string_view made) {
    Rooms::Reader body(made);
    auto name = std::string(body.Text());
    float parts[7];
    // Checked before the first copy is destroyed, so a record with a broken number changes
    // nothing.
    for (float& part : parts)
        if (!std::isfinite(part = body.Single())) throw Rooms::Malformed();
    body.Byte();
    auto values = std::get<Values>(ToValue(body.Rest()));
    // Made once more it takes the place of the first.
    if (auto first = _made.find(thing); first != _made.end()) Engine::Destroy(first->second.object);
    // The record has the turn as x, y, z, w, while Quat takes w first.
    auto& object = Copy(name, thing, {parts[0], parts[1], parts[2]}, Quat(parts[6], parts[3], parts[4], parts[5]));
    _made[thing] = {object, maker, stays};
    TellMade(object, values);
}

SceneObject& Things::Copy(const std::string& name, std::uint32_t thing, Vec3 position, Quat rotation) {
    auto offered = _offered.find(name);
    // Throws for a name that isn't offered, so Make then sends nothing.
    if (offered == _offered.end() || !offered->second)
        throw std::invalid_argument("nothing to be made is called " + name);
    Client::Turn turn(_client);
    auto& object = Engine::Copy(*offered->second, position, rotation);
    // The number is set before the hooks of TellMade run, and the entry in _views saves Find a
    // search of the world.
    if (auto view = object.FindBelow<NetworkView>(Also::Inactive)) {
        view->number = int(thing);
        _views[thing] = view;
    }
    return object;
}

void Things::TellMade(SceneObject& object, const Values& values) {
    for (auto& hook : object.FindAllBelow<IMade>(Also::Inactive)) hook->OnMade(values);
}

void Things::Destroy(SceneObject& object) {
    auto made = std::find_if(_made.begin(), _made.end(), [&](auto& entry) { return entry.second.object == &object; });
    if (made == _made.end()) return Log::Error("[Network] " + PathOf(object) + " was not made in play");
    auto thing = made->first;
    if (OwnerOf(thing) != _client.Me() && !_client.IsMaster())
        return Log::Error("[Network] " + PathOf(object) + " is not ours to destroy");
    // The service is told and the object goes here without waiting; Take passes over our own
    // Forget.
    if (_client.IsInSharedRoom()) _client.Send(Record(ToService::Forget, Body().Number(thing)));
    Remove(thing);
}

void Things::Remove(std::uint32_t thing) {
    if (auto made = _made.find(thing); made != _made.end()) {
        Engine::Destroy(made->second.object);
        _made.erase(made);
    }
    _owners.erase(thing);
    _views.erase(thing);
}

// What comes from the room

void Things::OnEntered() {
    // Alone one keeps what there is.
    if (!_client.IsInSharedRoom()) return;
    // What is left of an earlier room is this device's own; its numbers may now be others'.
    for (auto& [thing, made] : _made)
        if (auto view = Find(thing)) view->number = 0;
    // The objects stay in the world but are no longer things of a room.
    _made.clear();
    _owners.clear();
    _views.clear();
    _waiting.clear();
    _started = false;
}

void Things::OnLeft(const PlayerRef& player) {
    // With the entries gone, OwnerOf falls back to the maker or the master.
    std::erase_if(_owners, [&](auto& entry) { return entry.second == player->number; });
    if (!_client.CurrentRoom()->cleansUp) return;
    // What it made may still wait to appear.
    InTime(false, player, [this, number = player->number] {
        // Gathered first, because Remove erases from _made, which would upset a walk through it.
        std::vector<std::uint32_t> gone;
        for (auto& [thing, made] : _made)
            if (made.maker == number && !made.stays) gone.push_back(thing);
        for (auto thing : gone) Remove(thing);
    });
}

void Things::StartMatch() {
    // Set first, with the list taken out, so that what comes in during these actions runs straight
    // away instead of growing the list being walked.
    _started = true;
    auto waiting = std::exchange(_waiting, {});
    // What came from a room that is lost belongs to no game any more.
    if (_client.IsInSharedRoom())
        for (auto& action : waiting) action();
}

void Things::Take(ToClient type, std::uint32_t number, Rooms::Reader& body) {
    auto sender = _client.Find(number);
    if (type == ToClient::Say) return TakeInTime(sender, body.Rest());
    auto thing = body.Number();
    bool own = number == _client.Me()->number;
    if (type == ToClient::Forget) {
        if (!own) InTime(false, sender, [this, thing] { Remove(thing); });
        return;
    }
    auto kind = Kept(body.Byte());
    bool stays = body.Byte() != 0;
    if (kind == Kept::Owned) {
        // Unlike the rest this isn't put off until StartMatch. Our own takings come here too, and
        // Counts says whether one is to be heeded.
        if (_client.Counts(number, Client::OwnerOf(thing))) _owners[thing] = number;
    } else if (own) {
        return;
    } else if (kind == Kept::Called) {
        TakeInTime(sender, body.Rest());
    } else {
        // Copied, as the action may run long after the body it points into is gone.
        InTime(false, sender, [=, this, made = std::string(body.Rest())] { TakeMade(thing, number, stays, made); });
    }
}

void Things::TakeInTime(const PlayerRef& sender, std::string_view said) {
    Rooms::Reader body(said);
    // A view that isn't there yet can't be early: before the match, a call to it waits behind the
    // record that makes it.
    bool early = false;
    if (Said(body.Byte()) != Said::Message)
        if (auto view = Find(body.Number())) early = view->early;
    InTime(early, sender, [=, this, said = std::string(said)] { TakeSaid(sender, said); });
}

void Things::InTime(bool early, const PlayerRef& sender, std::function<void()> action) {
    if (early || _started) As(sender, action);
    else _waiting.push_back([=, this] { As(sender, action); });
}

void Things::As(const PlayerRef& sender, const std::function<void()>& action) {
    // The sender before is put back, so one action may run inside another, as when a call here
    // leads to a further call.
    auto before = std::exchange(_sender, sender);
    Guard("what came from the room", nullptr, action);
    _sender = before;
}

Ref<NetworkView> Things::Find(std::uint32_t number) {
    // An entry whose view has gone counts as none, and the search goes on.
    if (auto known = _views.find(number); known != _views.end() && known->second) return known->second;
    // Views that are in no room have 0, which would match any of them.
    if (!number) return {};
    // Also one whose object has not been active yet.
    for (auto& view : World::Now().FindAll<NetworkView>(Also::Inactive))
        if (&view->Connection() == &_client && std::uint32_t(view->number) == number)
            return _views[number] = view;
    return {};
}

}

/*
 * Carries out what a play says about friends, who come in two sorts. Those with an app are led
 * through a FriendApp and take part in each frame; those without are bare connections that send
 * hand-made records to the child's room. Both use the same lines and room service, whose time
 * moves on only in BeginFrame, so whatever needs an answer must let the child wait first.
 */
#include "tools/look/Friends.h"

#include "engine/network/GameRecords.h"
#include "engine/network/NetworkView.h"
#include "engine/object/World.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Engine::Network;
using Rooms::Body;
using Rooms::ToService;

namespace {

/// Pupils of the child's school.
constexpr const char* tickets[] = {"105@1", "104@1", "106@1"};

/// Numbers with a point are floats, three numbers in brackets a place.
Value ToValue(const Json& json) {
    if (json.is_null()) return Value();
    if (json.is_boolean()) return json.get<bool>();
    // Comes before is_number, which is true of whole numbers too: 2 becomes an int, 2.0 a float.
    if (json.is_number_integer()) return json.get<int>();
    if (json.is_number()) return json.get<float>();
    if (json.is_string()) return json.get<std::string>();
    if (json.is_array() && json.size() == 3 && json[0].is_number())
        return Vec3(json[0].get<float>(), json[1].get<float>(), json[2].get<float>());
    Values values;
    for (auto& item : json) values.push_back(ToValue(item));
    return values;
}
// The outermost list stays a list. Through ToValue, three arguments such as (1, 2, 3) would become
// a single Vec3.
Values ToValues(const Json& json) {
    Values values;
    for (auto& item : json) values.push_back(ToValue(item));
    return values;
}

std::uint32_t ViewOf(const std::string& name) {
    auto object = World::Now().Find(name);
    auto view = object ? object->Find<NetworkView>() : nullptr;
    if (!view) throw PlayError("no object called \"" + name + "\" has a NetworkView");
    return std::uint32_t(view->number);
}

}

void Friends::TakeApp() {
    Client::Now().DialBy([this](auto&) {
        auto line = _lines.Open();
        // The client gets the line itself; this pointer is for Line, so that a play can disturb
        // the child's connection.
        _own = line.get();
        return line;
    });
}

void Friends::HearAnswers() {
    for (auto& app : _apps)
        if (app) app->HearAnswers();
}
void Friends::BeginFrame(double seconds) {
    // The lines move on first, so that what arrives by now is handed to the friends' apps in this
    // same frame.
    _lines.Pass(seconds);
    for (auto& app : _apps)
        if (app) app->BeginFrame(seconds);
}
void Friends::EndFrame() {
    for (auto& app : _apps)
        if (app) app->EndFrame();
}
void Friends::SendHome() {
    for (auto& app : _apps) app.reset();
    for (auto& one : _friends) one.reset();
}

void Friends::Lead(int who, const std::string& line) {
    // Friends count from 1 and the array from 0; at throws for a number outside 1 to 3.
    auto& app = _apps.at(std::size_t(who - 1));
    if (!app)
        app = std::make_unique<FriendApp>(_lines, _child.TheSchool(),
                                          [this](double seconds) { _child.PassForAll(seconds); });
    app->Act(line);
}
void Friends::Vanish(int who) {
    auto& app = _apps.at(std::size_t(who - 1));
    if (!app) throw PlayError("this friend has no app open");
    app->Vanish();
    // The next Lead for this friend starts a new app.
    app.reset();
}

Rooms::Friend& Friends::Get(int who) {
    auto& one = _friends.at(std::size_t(who - 1));
    if (!one) throw PlayError("friend " + std::to_string(who) + " has not joined");
    return *one;
}

Rooms::Line& Friends::Line(int who) {
    Rooms::Line* line = nullptr;
    // _own is not cleared when the client drops its line, so it is used only while the client is
    // connected and not offline. For friends, an open app goes before one who joined without.
    if (!who) line = Client::Now().IsConnected() && !Client::Now().IsOffline() ? _own : nullptr;
    else if (auto& app = _apps.at(std::size_t(who - 1))) line = app->Line();
    else line = Get(who).line.get();
    if (!line) throw PlayError("there is no connection to the rooms");
    return *line;
}

void Friends::Join(int who) {
    auto& client = Client::Now();
    if (!client.IsInSharedRoom()) throw PlayError("the child is in no room that a friend could join");
    // A copy, because the client goes on living during the wait below.
    auto room = *client.CurrentRoom();
    auto& one = _friends.at(std::size_t(who - 1));
    one = std::make_unique<Rooms::Friend>(_lines, tickets[who - 1], client.ConnectedTo().application,
                                          client.ConnectedTo().region);
    Rooms::Table wanted;
    for (auto* property : {"organisation_id", "game_id"})
        if (auto ours = room.properties.find(property); ours != room.properties.end()) wanted[property] = ToBytes(ours->second);
    one->Find(wanted, std::uint32_t(room.maximum), client.ConnectedTo().version);
    // Find only sends. The request and its answer need time to pass on the lines before Heard can
    // look for Joined.
    _child.Wait(0.2);
    one->Heard(Rooms::ToClient::Joined);
    if (one->room != room.name) throw PlayError("the room is full or closed");
}

void Friends::Leave(int who) {
    Get(who).Send(ToService::Bye);
    _child.Wait(0.1);
}

void Friends::Call(int who, const std::string& operation, const Json& values, const std::string& object) {
    Get(who).Send(ToService::Say, Body().Rest(CallRecord(ViewOf(object), operation, ToValues(values))));
}

void Friends::Stream(int who, const Json& values, const std::string& object) {
    auto stream = StreamRecord(ViewOf(object), Client::Now().SharedTime(), {ToValues(values)});
    Get(who).Send(ToService::Say, Body().Rest(stream));
}

void Friends::Make(int who, const std::string& name, const Json& values) {
    auto& one = Get(who);
    Body made;
    // The number has the friend in its upper half and a count shared by all friends in its lower:
    // friend number 2 making the third thing gives 131072 + 3 = 131075.
    made.Number(one.number << 16 | std::uint32_t(++_made)).Byte(std::uint8_t(Rooms::Kept::Made)).Byte(false);
    one.Send(ToService::Keep, made.Rest(MadeRecord(name, {}, {1, 0, 0, 0}, ToValues(values))));
}

void Friends::Tell(int who, int code, const Json& values) {
    Get(who).Send(ToService::Say, Body().Rest(MessageRecord(std::uint8_t(code), ToValues(values))));
}

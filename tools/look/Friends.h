#pragma once
#include <array>
#include <memory>
#include <string>

#include "engine/describe/Kind.h"
#include "rooms/Friend.h"
#include "tools/look/FriendApp.h"

class Child;

/// Up to three friends who play with the child. The room service runs inside the play, on its clock.
///
///     auto& friends = child.TheFriends();
///     friends.Lead(1, "press \"Ready\"");                  // in an app of her own
///     friends.Join(2);                                     // without one: into the child's room
///     friends.Call(2, "Boost", {2}, "Car 2");
///     friends.LineOf(2).silent = true;
///
/// Without an app a friend does what is said and nothing else, and so can also lie, hurry and dawdle. Friends are
/// classmates of each other, counted from 1. Where a line is meant, 0 is the child's.
class Friends {
public:
    explicit Friends(Child& child) : _child(child) {}

    /// Connects the child's app, which has just been opened, to this service in place of the real one.
    void TakeApp();
    /// One after the other.
    void HearAnswers();
    /// Time passes for them too; what the child's app does in it comes between the two.
    void BeginFrame(double seconds);
    void EndFrame();
    void SendHome();

    /// Does a line of a play in the friend's own app, which starts with the first one.
    void Lead(int who, const std::string& line);
    /// Ends that app without a goodbye.
    void Vanish(int who);

    void Join(int who);
    void Leave(int who);
    /// One who has joined, to send whatever the test likes.
    Rooms::Friend& Get(int who);
    /// Calls, streams and things that a friend makes reach the child as those of another app would. The object is one
    /// of the child's scene that has a NetworkView.
    void Call(int who, const std::string& operation, const Engine::Json& values, const std::string& object);
    void Stream(int who, const Engine::Json& values, const std::string& object);
    void Make(int who, const std::string& name, const Engine::Json& values);
    /// A message of the game's own, with its code.
    void Tell(int who, int code, const Engine::Json& values);

    Rooms::Lines::Troubles& LineOf(int who) { return _lines.Of(Line(who)); }
    void Cut(int who) { _lines.Cut(Line(who)); }
    /// Whether new connections fail.
    void Refuse(bool refuse) { _lines.refuse = refuse; }
    /// How many players the service lets in altogether.
    void SetMostPlayers(int count) { _lines.service.SetMostPlayers(count); }

private:
    Rooms::Line& Line(int who);

    Child& _child;
    Rooms::Lines _lines;
    Rooms::Line* _own = nullptr;
    std::array<std::unique_ptr<Rooms::Friend>, 3> _friends;
    std::array<std::unique_ptr<FriendApp>, 3> _apps;
    int _made = 0;
};

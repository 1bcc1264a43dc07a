#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "rooms/Lines.h"
#include "school/School.h"

/// One end of the line between a play and a friend's app: whole messages, in order.
class Pipe {
public:
    explicit Pipe(int socket) : _socket(socket) {}
    ~Pipe();
    Pipe(const Pipe&) = delete;
    void Send(const Rooms::Body& message);
    /// None when the other end is gone.
    std::optional<std::string> Receive();

private:
    int _socket;
};

/// A friend of the child with an app of its own, in a process of its own, led by the same play. Time passes alike in
/// both: whoever lets it pass, it passes for all.
///
///     FriendApp mia(lines, school, [&](double seconds) { PassForAll(seconds); });
///     mia.Act("press \"Ready\"");
///
///     mia.HearAnswers();                               // as part of PassForAll
///     mia.BeginFrame(seconds);
///     machine.Frame(seconds);
///     mia.EndFrame();
class FriendApp {
public:
    FriendApp(Rooms::Lines& lines, School::Server& school, std::function<void(double)> passForAll);
    /// The app is closed.
    ~FriendApp();

    /// Does a line of a play; throws what went wrong there.
    void Act(const std::string& line);
    /// Lets it ask the school what it wants to know, and waits for the answers.
    void HearAnswers();
    void BeginFrame(double seconds);
    void EndFrame();
    /// Ends it without a goodbye.
    void Vanish();
    /// Its newest connection to the room service; null when it has none.
    Rooms::Line* Line();

private:
    std::string Hear();

    Rooms::Lines& _lines;
    School::Server& _school;
    int _door;
    std::function<void(double)> _passForAll;
    std::unique_ptr<Pipe> _pipe;
    int _process = 0;
    /// Where the app keeps its files.
    std::string _folder;
    std::map<std::uint32_t, std::unique_ptr<Rooms::Line>> _own;
};

/// The other end: what leads a friend's app, in its process.
class Leader {
public:
    /// Null unless this process was started for a friend.
    static std::unique_ptr<Leader> OfThisProcess();
    Leader(int socket, int schoolPort) : _schoolPort(schoolPort), _pipe(socket) {}

    /// Does what it is told until the play ends.
    void Follow(const std::function<void(const std::string& line)>& act);
    /// How the app here hears what the school answers, and what a frame does.
    void SetApp(std::function<void()> hearAnswers, std::function<void(double seconds)> frame) {
        _hearAnswers = std::move(hearAnswers);
        _frame = std::move(frame);
    }
    /// Lets time pass, here and for all others.
    void Pass(double seconds);
    /// A connection to the play's room service.
    std::unique_ptr<Rooms::Line> Dial();
    int SchoolPort() const { return _schoolPort; }
    /// The school's own, for this app; to be asked while it hears answers.
    int WaitingAtSchool();
    bool AnswerDue();

private:
    class Line;
    int Ask(std::uint8_t question);
    void HearAnswers();
    void Frame(Rooms::Reader& told);

    int _schoolPort;
    Pipe _pipe;
    std::function<void()> _hearAnswers;
    std::function<void(double)> _frame;
    std::map<std::uint32_t, Line*> _lines;
    std::uint32_t _lastLine = 0;
    /// What the lines did since the last frame.
    Rooms::Body _done;
};

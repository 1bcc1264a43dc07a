/*
 * Runs this program a second time as a friend's app and keeps both processes on one clock.
 * FriendApp is the play's side: it starts the process, gives orders through a Pipe and owns the
 * real connections. Leader is the friend's side: Follow waits for orders, while its lines merely
 * note what the app does, to be reported when a frame ends. Both sides speak in turns, so whoever
 * reads must know which answers can come at that point.
 */
#include "tools/look/FriendApp.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <deque>
#include <filesystem>

#include "engine/http/Http.h"
#include "tools/look/Child.h"

using Rooms::Body;
using Rooms::Reader;
namespace fs = std::filesystem;

namespace {

/// What the play tells the friend's app, and what that answers.
enum Told : std::uint8_t { toAct, toHear, toPass };
enum Answer : std::uint8_t { wantsToPass, hasPassed, hasActed, hasFailed, hasHeard, whatWaits, answerDue };
/// What the app did with a connection.
enum Done : std::uint8_t { opened, sent, closed };

constexpr const char* variable = "KELVEX_FRIEND";

}

Pipe::~Pipe() { close(_socket); }

// The length goes ahead as a Real, so a message of 5 bytes travels as 13. MSG_NOSIGNAL keeps a
// closed other end from ending this process with SIGPIPE.
void Pipe::Send(const Body& message) {
    auto bytes = Body().Real(double(message.bytes.size())).Rest(message.bytes).bytes;
    for (std::string_view left = bytes; !left.empty();) {
        auto count = send(_socket, left.data(), left.size(), MSG_NOSIGNAL);
        // Whoever is gone is noticed by its silence.
        if (count <= 0) return;
        left.remove_prefix(std::size_t(count));
    }
}

std::optional<std::string> Pipe::Receive() {
    auto read = [this](std::size_t size) {
        std::string bytes(size, '\0');
        for (std::size_t got = 0; got < size;) {
            auto count = recv(_socket, bytes.data() + got, size - got, 0);
            // A process that was stopped for a while hears of that first.
            if (count < 0 && errno == EINTR) continue;
            // Zero is the end of the stream; a negative count includes the time limit that the
            // play sets on its end.
            if (count <= 0) return std::optional<std::string>();
            got += std::size_t(count);
        }
        return std::optional(bytes);
    };
    auto size = read(sizeof(double));
    return size ? read(std::size_t(Reader(*size).Real())) : std::nullopt;
}

// The play's side

FriendApp::FriendApp(Rooms::Lines& lines, School::Server& school, std::function<void(double)> passForAll)
    : _lines(lines), _school(school), _door(school.OpenDoor()), _passForAll(std::move(passForAll)) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends)) throw PlayError("no friend's app can be started");
    // Only the play's end gives up after 60 seconds. The friend's end waits on, since a play may
    // leave its app alone for long.
    timeval patience{60, 0};
    setsockopt(ends[0], SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    _pipe = std::make_unique<Pipe>(ends[0]);
    // Both ends close on exec, but a copy made by dup does not, so it alone reaches the new
    // process. Holding the play's end too, the app would not notice the play closing it.
    int theirs = dup(ends[1]);
    close(ends[1]);
    std::string folder = fs::temp_directory_path() / "kelvex-friend-XXXXXX";
    if (!mkdtemp(folder.data())) throw PlayError("no friend's app can be started");
    _folder = folder;
    auto told = std::string(variable) + "=" + std::to_string(theirs) + ":" + std::to_string(_door);
    folder.insert(0, "TMPDIR=");
    // These point into told and folder, which must not change before posix_spawn has returned.
    std::vector<char*> settings{told.data(), folder.data()};
    // The tests may be shared out among several processes; this one does its own.
    for (char** one = environ; *one; ++one)
        if (!std::string_view(*one).starts_with("GTEST_")) settings.push_back(*one);
    settings.push_back(nullptr);
    // The same program once more: the tests know scenes that only they have.
    char self[] = "/proc/self/exe", filter[] = "--gtest_filter=FriendApp.Follows";
    char* words[] = {self, filter, nullptr};
    posix_spawn_file_actions_t quietly;
    posix_spawn_file_actions_init(&quietly);
    posix_spawn_file_actions_addopen(&quietly, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    int failed = posix_spawn(&_process, self, &quietly, nullptr, words, settings.data());
    posix_spawn_file_actions_destroy(&quietly);
    // A copy left open here would keep the stream from ending when the friend's process dies.
    close(theirs);
    if (failed) throw PlayError("no friend's app can be started");
}

// Closing the pipe is what ends the loop in Leader::Follow, so it comes before the wait. The
// folder goes last, when the process can no longer write to it.
FriendApp::~FriendApp() {
    _pipe.reset();
    if (_process) waitpid(_process, nullptr, 0);
    std::error_code ignored;
    fs::remove_all(_folder, ignored);
}

std::string FriendApp::Hear() {
    if (auto message = _pipe->Receive()) return *message;
    // Otherwise the destructor could wait for ever for a process that hangs.
    kill(_process, SIGKILL);
    throw PlayError("the friend's app has ended or hangs");
}

// One line can take many frames. When the app wants time to pass, _passForAll runs the frames,
// this app's own included, and then the loop listens again.
void FriendApp::Act(const std::string& line) {
    _pipe->Send(Body().Byte(toAct).Rest(line));
    for (;;) {
        auto message = Hear();
        Reader answer(message);
        auto kind = answer.Byte();
        if (kind == hasActed) return;
        if (kind == hasFailed) throw PlayError(std::string(answer.Rest()));
        _passForAll(answer.Real());
    }
}

void FriendApp::HearAnswers() {
    _pipe->Send(Body().Byte(toHear));
    for (;;) {
        auto message = Hear();
        auto kind = Reader(message).Byte();
        if (kind == hasHeard) return;
        // A question is answered for this app's own door, as often as it asks before hasHeard.
        _pipe->Send(Body().Number(std::uint32_t(kind == whatWaits ? _school.Waiting(_door) : _school.AnswerDue(_door))));
    }
}

void FriendApp::BeginFrame(double seconds) {
    Body pass;
    pass.Byte(toPass).Real(seconds).Number(std::uint32_t(_own.size()));
    for (auto& [number, line] : _own) {
        // In this order nothing gets lost between the two.
        auto ended = line->Ended();
        std::vector<Rooms::Line::Arrival> arrivals;
        while (auto arrival = line->Take()) arrivals.push_back(std::move(*arrival));
        pass.Number(number).Real(line->Now()).Text(ended).Number(std::uint32_t(arrivals.size()));
        for (auto& arrival : arrivals) pass.Text(arrival.message).Real(arrival.at);
    }
    // Does not wait for the answer, so the friend's process works on the frame while the play goes
    // on with its own.
    _pipe->Send(pass);
}

// Repeats on the real lines what the app did to its own, in the same order: opened 3, sent 3,
// closed 3. The app chooses the numbers.
void FriendApp::EndFrame() {
    auto message = Hear();
    Reader answer(message);
    for (answer.Byte(); !answer.AtEnd();) {
        auto done = answer.Byte();
        auto number = answer.Number();
        if (done == opened) _own[number] = _lines.Open();
        else if (done == sent) _own.at(number)->Send(std::string(answer.Text()));
        else _own.erase(number);
    }
}

void FriendApp::Vanish() {
    kill(_process, SIGKILL);
    // The zero left behind tells the destructor that there is no process to wait for.
    waitpid(std::exchange(_process, 0), nullptr, 0);
    _own.clear();
}

// Dial counts upwards and the map is sorted by number, so the last one is the newest.
Rooms::Line* FriendApp::Line() { return _own.empty() ? nullptr : _own.rbegin()->second.get(); }

// The friend's side

/// Passes on what the play's own line brings.
class Leader::Line : public Rooms::Line {
public:
    Line(Leader& leader, std::uint32_t number) : _leader(leader), _number(number) {
        _leader._lines[number] = this;
        _leader._done.Byte(opened).Number(number);
    }
    ~Line() override {
        _leader._lines.erase(_number);
        _leader._done.Byte(closed).Number(_number);
    }
    // Nothing goes out yet: it leaves with the answer to the next frame.
    void Send(std::string message) override { _leader._done.Byte(sent).Number(_number).Text(message); }
    std::optional<Arrival> Take() override {
        if (_arrived.empty()) return {};
        auto arrival = std::move(_arrived.front());
        _arrived.pop_front();
        return arrival;
    }
    std::string Ended() const override { return _ended; }
    double Now() const override { return _now; }

    void Update(double now, std::string_view ended, std::vector<Arrival> arrivals) {
        _now = now;
        _ended = ended;
        std::move(arrivals.begin(), arrivals.end(), std::back_inserter(_arrived));
    }

private:
    Leader& _leader;
    std::uint32_t _number;
    std::deque<Arrival> _arrived;
    std::string _ended;
    double _now = 0;
};

std::unique_ptr<Leader> Leader::OfThisProcess() {
    const char* told = std::getenv(variable);
    int socket = 0, port = 0;
    if (!told || std::sscanf(told, "%d:%d", &socket, &port) != 2) return nullptr;
    return std::make_unique<Leader>(socket, port);
}

std::unique_ptr<Rooms::Line> Leader::Dial() { return std::make_unique<Line>(*this, ++_lastLine); }

void Leader::Follow(const std::function<void(const std::string&)>& act) {
    while (auto message = _pipe.Receive()) {
        Reader told(*message);
        auto what = told.Byte();
        if (what == toHear) HearAnswers();
        if (what == toPass) Frame(told);
        if (what != toAct) continue;
        try {
            act(std::string(told.Rest()));
            _pipe.Send(Body().Byte(hasActed));
        } catch (const std::exception& error) {
            _pipe.Send(Body().Byte(hasFailed).Rest(error.what()));
        }
    }
}

// Runs inside act, so it reads the pipe in place of Follow. The play may send toHear before
// toPass, and Frame has reported back before this returns.
void Leader::Pass(double seconds) {
    _pipe.Send(Body().Byte(wantsToPass).Real(seconds));
    for (;;) {
        auto message = _pipe.Receive();
        // The play is over, and so is this app.
        if (!message) _exit(0);
        Reader told(*message);
        if (told.Byte() == toPass) return Frame(told);
        HearAnswers();
    }
}

// Works while the play is in FriendApp::HearAnswers; in FriendApp::Act the question would be read
// as a wish to pass time.
int Leader::Ask(std::uint8_t question) {
    _pipe.Send(Body().Byte(question));
    auto answer = _pipe.Receive();
    if (!answer) _exit(0);
    return int(Reader(*answer).Number());
}
int Leader::WaitingAtSchool() { return Ask(whatWaits); }
bool Leader::AnswerDue() { return Engine::Http::Outstanding() && Ask(answerDue); }

void Leader::HearAnswers() {
    if (_hearAnswers) _hearAnswers();
    _pipe.Send(Body().Byte(hasHeard));
}

void Leader::Frame(Reader& told) {
    double seconds = told.Real();
    for (auto count = told.Number(); count; --count) {
        // An unknown line is read to its end as well, or the next one would start in the wrong
        // place.
        auto line = _lines.find(told.Number());
        double now = told.Real();
        auto ended = told.Text();
        std::vector<Rooms::Line::Arrival> arrivals(told.Number());
        for (auto& arrival : arrivals) arrival.message = told.Text(), arrival.at = told.Real();
        // One that has just been closed here is still told of.
        if (line != _lines.end()) line->second->Update(now, ended, std::move(arrivals));
    }
    if (_frame) _frame(seconds);
    // Comes after _frame, so that what the app did in this frame goes along.
    _pipe.Send(Body().Byte(hasPassed).Rest(std::exchange(_done, {}).bytes));
}

#include "engine/log/Errors.h"

#include "engine/log/Log.h"

namespace Engine::Log {

namespace {

struct Foretold {
    std::string part;
    bool came = false;
};
struct Watch {
    bool on = false;
    std::vector<Foretold> foretold;
    std::vector<std::string> errors;
};

/// Whether the app only tells that a request failed or what it said to the user: a school that fails is no fault of the
/// app, and plays check what is on the screen.
bool IsDaily(const Entry& entry) {
    static constexpr const char* daily[] = {"HTTP/1.1 ", "Cannot resolve destination host", "Unreadable answer",
                                            "Request timeout", "failed CRC check", "Could not bootstrap user data", "[Error]: "};
    return entry.level == Level::Error &&
           std::any_of(std::begin(daily), std::end(daily), [&](auto* part) { return entry.message.find(part) != std::string::npos; });
}

/// Unlike the log's own state it outlives the app that a test or play opens and closes.
Watch& TheWatch() {
    static Watch watch;
    return watch;
}

}

void ExpectError(std::string part) { TheWatch().foretold.push_back({std::move(part)}); }

void BeginErrorWatch() { TheWatch() = {.on = true}; }

std::vector<std::string> TakeErrors() { return std::exchange(TheWatch().errors, {}); }

std::vector<std::string> EndErrorWatch() {
    std::vector<std::string> missing;
    for (auto& one : std::exchange(TheWatch(), {}).foretold)
        if (!one.came) missing.push_back(one.part);
    return missing;
}

void CheckForError(const Entry& entry) {
    auto& watch = TheWatch();
    if (!watch.on || entry.level == Level::Log || entry.level == Level::Warning || IsDaily(entry)) return;
    const char* kind = entry.level == Level::Exception ? "exception: " : "error: ";
    auto text = kind + entry.message + (entry.trace.empty() ? "" : " (" + entry.trace + ")");
    bool expected = false;
    for (auto& one : watch.foretold)
        if (text.find(one.part) != text.npos) expected = one.came = true;
    // One that comes with each frame says enough with its first.
    if (!expected && std::find(watch.errors.begin(), watch.errors.end(), text) == watch.errors.end())
        watch.errors.push_back(std::move(text));
}

}

/*
 * Passes each log line through one function: first to the error watch and the tap, then, unless it
 * is a silenced app line, to stderr and the listeners. The public functions differ in the level
 * they set and in whether the line counts as the app's own.
 */
#include "engine/log/Log.h"

#include <cstdio>
#include <map>
#include <set>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"

namespace Engine::Log {

namespace {

struct State {
    std::map<int, Listener> listeners;
    Listener tap;
    std::set<std::string, std::less<>> faults;
    int nextId = 1;
    bool appLines = true;
};
ProcessWide<State> state;

void Write(Entry entry, bool app) {
    CheckForError(entry);
    static constexpr const char* names[] = {"error", "assert", "warning", "log", "exception"};
    if (state->tap) state->tap(entry);
    if (app && !state->appLines) return;
    // The names stand in the order of the Level values, which serve as the index.
    std::fprintf(stderr, "%s: %s%s%s\n", names[int(entry.level)], entry.message.c_str(),
                 entry.trace.empty() ? "" : "\n  ", entry.trace.c_str());
    // Looks up the next id afresh each time, so a listener may remove itself or others. The copy
    // keeps the function alive while it runs; ids start at 1, so 0 comes before them all.
    for (int last = 0;;) {
        auto next = state->listeners.upper_bound(last);
        if (next == state->listeners.end()) break;
        last = next->first;
        Listener listener = next->second;
        listener(entry);
    }
}

}

void Info(std::string_view message) { Write({std::string(message), "", Level::Log}, true); }
void Warning(std::string_view message) { Write({std::string(message), "", Level::Warning}, true); }
void Error(std::string_view message) { Write({std::string(message), "", Level::Error}, true); }

void Caught(std::string_view where, const std::exception& error) {
    Write({error.what(), std::string(where), Level::Exception}, false);
}

void CaughtCurrent(std::string_view where) {
    try {
        // Throws the current exception again to learn its type; without one being handled this
        // would end the process.
        throw;
    } catch (const std::exception& error) {
        Caught(where, error);
    } catch (...) {
        Write({"unknown error", std::string(where), Level::Exception}, false);
    }
}

void Fault(std::string_view message, Level level) {
    // Only the text counts: the same message at another level is not logged again.
    if (state->faults.emplace(message).second) Write({std::string(message), "", level}, false);
}

int Listen(Listener listener) {
    state->listeners[state->nextId] = std::move(listener);
    return state->nextId++;
}
void StopListening(int listener) { state->listeners.erase(listener); }
void Tap(Listener tap) { state->tap = std::move(tap); }
void SetAppLines(bool on) { state->appLines = on; }

}

#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>

/// The one log of the process.
///
///     Log::Warning("[Shop] No price for " + code);
///     auto id = Log::Listen([](const Log::Entry& e) { ... });
///
/// Listeners get every line in order and may be taken off during a call. `SetAppLines(false)` drops the
/// app's own lines before they reach a listener; what the engine itself catches always gets through.
namespace Engine::Log {

enum class Level { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

struct Entry {
    std::string message;
    std::string trace;
    Level level = Level::Log;
};

void Info(std::string_view message);
void Warning(std::string_view message);
void Error(std::string_view message);

/// An error that the engine caught at the edge of a hook or callback: `where` names both.
void Caught(std::string_view where, const std::exception& error);
/// The same for whatever is being handled now; call it inside `catch (...)`.
void CaughtCurrent(std::string_view where);
/// A fault that the engine itself found (a missing picture, a wrong field); logged once a text.
void Fault(std::string_view message, Level level = Level::Error);

using Listener = std::function<void(const Entry&)>;
int Listen(Listener listener);
void StopListening(int listener);
/// Sees every line, those of a silenced app included: for tests.
void Tap(Listener tap);
void SetAppLines(bool on);

}

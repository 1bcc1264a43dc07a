#pragma once
#include <string>
#include <vector>

/// Errors in the log fail the test or play that caused them, unless it foretells them:
///
///     Log::ExpectError("no such picture");
///
/// Failed requests and what the app says to its user are no such errors.
namespace Engine::Log {

struct Entry;

/// Errors that contain this text are right until the test or play ends, and one of them must come.
void ExpectError(std::string part);

// For what runs tests and plays.
void BeginErrorWatch();
/// The errors since the last call that nobody foretold.
std::vector<std::string> TakeErrors();
/// Ends the watch: what was foretold and did not come.
std::vector<std::string> EndErrorWatch();
/// Every line of the log passes here.
void CheckForError(const Entry& entry);

}

#pragma once
#include <string>

/// Which week's reward each learner was told of last on this device, by the names that they go by.
namespace Kelvex::Vovez::Messages::WeekIndex {

/// -1 for somebody who never was.
int LastWeekOf(const std::string& displayName);
/// Starts over when a hundred names are known.
void Remember(const std::string& displayName, int week);

}

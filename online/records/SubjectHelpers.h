#pragma once
#include "online/records/GameRecords.h"

namespace SubjectHelpers {

/// "Maths", "English" or "Spelling" in the current language.
std::string GetLocalisedSubjectString(Kelvex::GamesFramework::Manager::Subject subject);
/// From the server's name for it; grammar belongs to English, and all that is unknown to maths.
Kelvex::GamesFramework::Manager::Subject SubjectOf(const std::string& name);

}

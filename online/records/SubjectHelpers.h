#pragma once
#include "online/records/GameRecords.h"

namespace SubjectHelpers {

/// "Maths", "English" or "Spelling" in the current language.
std::string GetLocalisedSubjectString(Kelvex::GamesFramework::Manager::Subject subject);

}

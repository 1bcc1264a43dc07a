#pragma once
#include <functional>

#include "rewards/badges/BadgeObserver.h"

namespace Kelvex::Core::Achievements::BadgeLibrary {

/// Makes the rule of a badge.
using Rule = std::function<std::unique_ptr<BadgeObserver>(std::shared_ptr<BadgeData>)>;

/// None for a code that this app does not know: such a badge can't be earned here.
const Rule* GetObserverType(const std::string& code);
std::vector<std::string> Codes();

}

#pragma once
#include "engine/describe/Type.h"
#include "online/records/GameRecords.h"

namespace Kelvex::Games {

DESCRIBE_ENUM(GameCategory, Default, All, Multiplayer, NoTimer, SchoolFavourites, MyFavourites, Simple, Sport, Life, Puzzle, Action, Race)

/// In the current language.
std::string ToLocalisedName(GameCategory category);
/// As it goes to the server: "no_timer".
std::string ToWebCategory(GameCategory category);

/// The one that was chosen last. It outlives scenes and games; whoever signs in begins with all.
GameCategory& PreferredCategory();

}

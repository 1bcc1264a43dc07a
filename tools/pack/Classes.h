#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/describe/Type.h"

namespace Pack {

/// The classes of the code as a folder of content sees them. Each game may have a `Ball`: in the folders `minigolf` and
/// `minigolf-courses` the classes of `games/minigolf/` come first, then those that all share, whatever their namespace.
/// The ones of other games are seen by a longer name only: `MiniGolf.Ball`.
class Classes {
public:
    /// `games` is the folder in which each game has one of its own.
    explicit Classes(const std::string& games);

    /// Null when there is none, or several.
    const Engine::Type* Find(const std::string& name, const std::string& folder) const;
    /// All that a folder sees, for saying which is the nearest right one.
    std::vector<const Engine::Type*> SeenFrom(const std::string& folder) const;

private:
    /// 0 for the folder's own, 1 for what all share, 2 for another game's.
    int Distance(const std::string& fullName, const std::string& folder) const;
    /// The classes that each game's own folder brings.
    std::map<std::string, std::set<std::string>> _games;
};

}

#pragma once
#include <string>
#include <vector>

#include "engine/describe/Type.h"

namespace Pack {

/// The classes of the code as a folder of content sees them. Each game may have a `Ball`: in the folders `minigolf` and
/// `minigolf-courses` the classes of `games/minigolf/` come first, which are those of the namespace `Games.MiniGolf`,
/// then those that all share. The ones of other games are seen by a longer name only: `MiniGolf.Ball`.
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
    std::vector<std::string> _games;
};

}

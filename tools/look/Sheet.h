#pragma once
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

/// How the screen is held while something is looked at.
struct Form {
    /// What the names of its pictures end in: nothing, "-tablet" or "-upright".
    std::string ending;
    Engine::Int2 screen;

    /// With `SCREEN=all` before a command a Chromebook's, a tablet's, and that of a long phone held upright; else the usual
    /// one, and upright too if wanted.
    static std::vector<Form> All(bool uprightToo = false);
};

/// Puts many pictures on one, small and in their order, so that one look shows how a game goes:
///
///     Sheet sheet;
///     sheet.Add("build/pictures/golf-1.png");
///     sheet.Save("build/pictures/golf-sheet.png");
class Sheet {
public:
    /// One that was taken anew counts once.
    void Add(const std::string& picture);
    /// Those of another form stand in rows of their own. Writes nothing for a single picture; says what it has written.
    void Save(const std::string& file) const;

private:
    std::vector<std::string> _pictures;
};

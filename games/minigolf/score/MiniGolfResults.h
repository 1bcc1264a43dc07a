#pragma once
#include <vector>

#include "engine/maths/Maths.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// How a hole went.
struct MiniGolfCourseResultsEntry {
    int ShotsTaken = 0, Par = 0, MaxShots = 0;
    /// Counting from 1.
    int HoleNumber = 0;
    bool IsFinalHole = false, ReachedGoal = false;
    /// Its points.
    int Score = 0;
};

/// How a game went, hole by hole.
class MiniGolfCourseResultsContainer {
public:
    std::vector<MiniGolfCourseResultsEntry> Entries;

    void AddEntry(const MiniGolfCourseResultsEntry& entry) { Entries.push_back(entry); }
    int TotalShotsTaken() const;
    int HolesUnderPar() const;
    int HolesInOne() const;
    int TotalScore() const;
};

}

/*
 * Adds up a game's entries afresh on each call, so no running total has to be kept in step with
 * them. With no entries each figure is 0.
 */
#include "games/minigolf/score/MiniGolfResults.h"

#include <algorithm>
#include <numeric>

namespace Kelvex::Games::MiniGolf {

int MiniGolfCourseResultsContainer::TotalShotsTaken() const {
    return std::accumulate(Entries.begin(), Entries.end(), 0, [](int sum, auto& entry) { return sum + entry.ShotsTaken; });
}
int MiniGolfCourseResultsContainer::HolesUnderPar() const {
    return int(std::count_if(Entries.begin(), Entries.end(), [](auto& entry) { return entry.ShotsTaken < entry.Par; }));
}
int MiniGolfCourseResultsContainer::HolesInOne() const {
    // A single shot on a par 3 counts here and among the holes under par as well.
    return int(std::count_if(Entries.begin(), Entries.end(), [](auto& entry) { return entry.ShotsTaken == 1; }));
}
int MiniGolfCourseResultsContainer::TotalScore() const {
    return std::accumulate(Entries.begin(), Entries.end(), 0, [](int sum, auto& entry) { return sum + entry.Score; });
}

}

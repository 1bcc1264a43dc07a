/*
 * Keeps the score of a game and shows it on the score card. A course start stores the par and
 * clears the shot count, each hit adds one, and completion turns both into an entry with points.
 * That entry is stored first, then checked for the badge, then announced, which fills the matching
 * row on the card. When the game is completed, all the entries are handed on together.
 */
#include "games/minigolf/MiniGolfScore.h"

#include <numeric>

#include "core/messaging/MessageBroker.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::Games::MiniGolf {

namespace {
// The cast lets the same helper add numbers and count conditions, as true becomes 1. No entries
// give 0.
template <class Count>
int Sum(const std::vector<MiniGolfCourseResultsEntry>& entries, const Count& count) {
    return std::accumulate(entries.begin(), entries.end(), 0, [&](int sum, auto& entry) { return sum + int(count(entry)); });
}
}

int MiniGolfCourseResultsContainer::TotalShotsTaken() const { return Sum(Entries, [](auto& e) { return e.ShotsTaken; }); }
int MiniGolfCourseResultsContainer::HolesUnderPar() const { return Sum(Entries, [](auto& e) { return e.ShotsTaken < e.Par; }); }
int MiniGolfCourseResultsContainer::HolesInOne() const { return Sum(Entries, [](auto& e) { return e.ShotsTaken == 1; }); }
int MiniGolfCourseResultsContainer::TotalScore() const { return Sum(Entries, [](auto& e) { return e.Score; }); }

// Searched anew at each call, so no reference is kept from an earlier world. The result is
// dereferenced at once: the world must hold a MiniGolfEvents, active or not.
MiniGolfEvents& MiniGolfEvents::Instance() { return *World::Now().Find<MiniGolfEvents>(Also::Inactive); }

void MiniGolfScoreManager::OnCreated() {
    auto& events = MiniGolfEvents::Instance();
    events.onBallHit.Add({this, [this](const MiniGolfBallHitInfo&) { ++CourseShotsTaken; }});
    events.onCourseStarted.Add({this, [this](const MiniGolfCourseModel& course, bool) {
                                    _par = course.Par();
                                    CourseShotsTaken = 0;
                                }});
    events.onCourseCompleted.Add({this, &MiniGolfScoreManager::OnCourseCompleted});
    events.onGameCompleted.Add({this, [this] { MiniGolfEvents::Instance().onResultsPropagated(_results); }});
}

int MiniGolfScoreManager::GetCourseScore(int shotsTaken, int par, bool reachedGoal) {
    if (!reachedGoal) return 0;
    constexpr int points[] = {15, 13, 10, 7, 5, 3, 2};
    // Place 4 is par and each shot moves one place: 2 shots on par 4 are place 2, worth 10. One
    // shot on par 3 is also place 2, and the bonus makes it 15. Far over par, as with 7 shots on
    // par 3, one point remains.
    int place = shotsTaken - par + 4;
    return (place >= 0 && place < int(std::size(points)) ? points[place] : 1) + (shotsTaken == 1 ? 5 : 0);
}

void MiniGolfScoreManager::OnCourseCompleted(int number, bool reachedGoal, bool wasFinalHole) {
    // Without a course start there is no par, so nothing is stored or announced.
    if (!_par) return Log::Error("Unable to create results entry with null _currentCourseModel");
    _results.Entries.push_back({CourseShotsTaken, *_par, MAX_COURSE_SHOTS, number, wasFinalHole, reachedGoal, GetCourseScore(CourseShotsTaken, *_par, reachedGoal)});
    HandleHolesInOneBadge();
    // Refers into the vector, so a listener that needs the entry later must copy it.
    MiniGolfEvents::Instance().onCourseResultsLogged(_results.Entries.back());
}

void MiniGolfScoreManager::HandleHolesInOneBadge() {
    constexpr int holesInOneForTheBadge = 2;
    // The exchange must stay last: it marks the badge as given, and runs only once the other tests
    // have passed.
    if (Scenes::ActiveName() != "minigolf" || _results.HolesInOne() < holesInOneForTheBadge || std::exchange(_badgeAchieved, true)) return;
    Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Got 2 holes in one in a game of Minigolf"));
}

void MiniGolfScorepadRow::Initialise(int holeNumber, int par) {
    holeText->SetText(std::to_string(holeNumber));
    parText->SetText(std::to_string(par));
    pointsText->SetText("");
}

void MiniGolfScorepad::Initialise(const std::vector<AssetRef<MiniGolfCourseModel>>& courses) {
    for (auto& row : _rows) Destroy(row->Object());
    _rows.clear();
    for (auto& course : courses) {
        auto& row = Copy(rowTemplate, rowsParent.Get());
        // Numbered before the row is added, so the first row is 1.
        row.Initialise(int(_rows.size()) + 1, course->Par());
        _rows.push_back(row);
    }
}

void MiniGolfScorepad::OnStarted() {
    MiniGolfEvents::Instance().onCourseResultsLogged.Add({this, [this](const MiniGolfCourseResultsEntry& entry) {
                                                              // Hole numbers start at 1, indices at 0; a hole
                                                              // beyond the last row is ignored.
                                                              if (entry.HoleNumber <= int(_rows.size())) _rows[std::size_t(entry.HoleNumber - 1)]->UpdatePoints(entry.Score);
                                                          }});
}

REGISTER_TYPE(MiniGolfEvents)
REGISTER_TYPE(MiniGolfScoreManager)
REGISTER_TYPE(MiniGolfScorepadRow)
REGISTER_TYPE(MiniGolfScorepad)

}

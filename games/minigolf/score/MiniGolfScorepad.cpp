/*
 * Builds the score card by copying a template row for each course, and writes points into it as
 * results come in. A result does not look up its row by hole number: the row is the one that
 * _currentCourse has reached by counting course starts. Rows must therefore stand in the order of
 * play.
 */
#include "games/minigolf/score/MiniGolfScorepad.h"

#include "games/minigolf/MiniGolfDebug.h"
#include "games/minigolf/courses/MiniGolfCourseModel.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfScorepadRow)
REGISTER_TYPE(MiniGolfScorepad)

void MiniGolfScorepadRow::Initialise(int holeNumber, int par) {
    if (holeText) holeText->SetText(std::to_string(holeNumber));
    if (parText) parText->SetText(std::to_string(par));
    if (scoreText) scoreText->SetText("");
    if (pointsText) pointsText->SetText("");
}
void MiniGolfScorepadRow::UpdatePoints(int points) {
    if (pointsText) pointsText->SetText(std::to_string(points));
}

void MiniGolfScorepad::OnStarted() {
    auto events = MiniGolfEvents::Instance();
    events->onCourseStarted.Add({this, &MiniGolfScorepad::OnCourseStarted});
    events->onCourseResultsLogged.Add({this, &MiniGolfScorepad::OnCourseCompleted});
}

void MiniGolfScorepad::Initialise(const Courses& courses) {
    Clear();
    TryToGenerateRows(courses);
}

void MiniGolfScorepad::Clear() {
    // The header stands under the same parent as the rows and has to outlive them.
    for (int i = 0; rowsParent && i < rowsParent->ChildCount(); ++i)
        if (headerRow != &rowsParent->Child(i)) Destroy(rowsParent->Child(i));
    _rows.clear();
}

void MiniGolfScorepad::TryToGenerateRows(const Courses& courses) {
    if (courses.empty()) Debug::Warn("Unable to generate rows for scorepad. No courses found.");
    else GenerateRows(courses);
}

void MiniGolfScorepad::GenerateRows(const Courses& courses) {
    _rows.clear();
    if (!rowTemplate) return;
    for (auto& course : courses) {
        auto& row = Copy(rowTemplate, rowsParent.Get());
        // The size is read before the row is added, so numbers run from 1.
        row.Initialise(int(_rows.size()) + 1, course->Par);
        _rows.push_back(row);
    }
}

void MiniGolfScorepad::OnCourseCompleted(const MiniGolfCourseResultsEntry& entry) {
    // A count past the end lands on the last row: with 9 rows, 9 becomes 8. The test for empty has
    // to come first, because clamp is undefined when its upper bound, here -1, is below the lower.
    if (!_rows.empty()) _rows[std::size_t(std::clamp(_currentCourse, 0, int(_rows.size()) - 1))]->UpdatePoints(entry.Score);
}

}

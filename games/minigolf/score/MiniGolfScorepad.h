#pragma once
#include "engine/ui/Text.h"
#include "games/minigolf/MiniGolfEvents.h"

namespace Kelvex::Games::MiniGolf {

/// A hole's line on the score card.
class MiniGolfScorepadRow : public Component {
public:
    void Initialise(int holeNumber, int par);
    void UpdatePoints(int points);

private:
    Ref<Text> holeText, parText, scoreText, pointsText;
    DESCRIBE(MiniGolfScorepadRow, (Component), holeText, parText, scoreText, pointsText)
};

/// The score card: a row for each hole of the game.
class MiniGolfScorepad : public Component {
public:
    using Courses = std::vector<AssetRef<MiniGolfCourseModel>>;
    void Initialise(const Courses& courses);
    void Clear();
    void TryToGenerateRows(const Courses& courses);
    void OnStarted() override;

private:
    void GenerateRows(const Courses& courses);
    void OnCourseStarted() { ++_currentCourse; }
    void OnCourseCompleted(const MiniGolfCourseResultsEntry& entry);

    Ref<SceneObject> headerRow, rowsParent;
    Ref<MiniGolfScorepadRow> rowTemplate;
    std::vector<Ref<MiniGolfScorepadRow>> _rows;
    /// It starts after the first hole was laid out, which it does not hear of.
    int _currentCourse = 0;
    DESCRIBE(MiniGolfScorepad, (Component), headerRow, rowsParent, rowTemplate)
};

}

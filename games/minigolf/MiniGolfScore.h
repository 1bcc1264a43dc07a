#pragma once
#include "engine/ui/Text.h"
#include "games/minigolf/MiniGolfCourses.h"
#include "games/minigolf/MiniGolfEvents.h"

namespace Kelvex::Games::MiniGolf {

/// Counts shots and gives points for each hole.
class MiniGolfScoreManager : public Component {
public:
    /// It hears of the first hole, which is laid out while the scene opens.
    static constexpr int order = -10;
    int CourseShotsTaken = 0;
    const MiniGolfCourseResultsContainer& Results() const { return _results; }
    static int GetCourseScore(int shotsTaken, int par, bool reachedGoal);
    void OnCreated() override;

private:
    void OnCourseCompleted(int number, bool reachedGoal, bool wasFinalHole);
    void HandleHolesInOneBadge();
    MiniGolfCourseResultsContainer _results;
    std::optional<int> _par;
    bool _badgeAchieved = false;
    DESCRIBE(MiniGolfScoreManager, (Component))
};

class MiniGolfScorepadRow : public Component {
public:
    void Initialise(int holeNumber, int par);
    void UpdatePoints(int points) { pointsText->SetText(std::to_string(points)); }

private:
    Ref<Text> holeText, parText, pointsText;
    DESCRIBE(MiniGolfScorepadRow, (Component), holeText, parText, pointsText)
};

/// The score card: a row for each hole.
class MiniGolfScorepad : public Component {
public:
    void Initialise(const std::vector<AssetRef<MiniGolfCourseModel>>& courses);
    void OnStarted() override;

private:
    Ref<SceneObject> rowsParent;
    Ref<MiniGolfScorepadRow> rowTemplate;
    std::vector<Ref<MiniGolfScorepadRow>> _rows;
    DESCRIBE(MiniGolfScorepad, (Component), rowsParent, rowTemplate)
};

}

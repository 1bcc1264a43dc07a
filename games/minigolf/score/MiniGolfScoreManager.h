#pragma once
#include "games/minigolf/MiniGolfEvents.h"

namespace Kelvex::Games::MiniGolf {

/// Counts shots, gives points for each hole, and tells of two holes in one.
class MiniGolfScoreManager : public Component {
public:
    /// Before the game lays out its first hole.
    static constexpr int order = -10;
    static constexpr int HOLE_IN_ONE_ACHIEVEMENT_AMOUNT = 2;

    int CourseShotsTaken = 0;
    const MiniGolfCourseResultsContainer& ResultsContainer() const { return _resultsContainer; }
    static int GetCourseScore(int shotsTaken, int par, bool reachedGoal);

    void OnCreated() override;

private:
    void OnCourseStarted(AssetRef<MiniGolfCourseModel> model, bool isFinal);
    void OnShotTaken() { ++CourseShotsTaken; }
    void OnCourseCompleted(int holeNumber, bool reachedGoal, bool wasFinalHole);
    void OnGameCompleted();
    void HandleHolesInOneBadge(const MiniGolfCourseResultsContainer& container);

    MiniGolfCourseResultsContainer _resultsContainer;
    AssetRef<MiniGolfCourseModel> _currentCourseModel;
    bool _holeInOneBadgeAchievedThisGame = false;
    DESCRIBE(MiniGolfScoreManager, (Component))
};

}

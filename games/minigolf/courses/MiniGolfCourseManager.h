#pragma once
#include <deque>

#include "engine/animation/Animate.h"
#include "games/minigolf/courses/MiniGolfCourse.h"

namespace Kelvex::Games::MiniGolf {

class MiniGolfGame;

/// Chooses the holes of a game and lays out one after the other.
class MiniGolfCourseManager : public Component {
public:
    using Model = AssetRef<MiniGolfCourseModel>;

    /// Only the first call counts. It lays out the first hole.
    void Initialise(MiniGolfGame& game, Ref<MiniGolfBallController> ball, int numberOfHoles);
    /// Ends the hole; the next one, or the end of the game, comes a little later.
    void OnCourseOver(bool reachedGoal, bool wasFinalHole);

    /// In the order of play.
    const std::vector<Model>& Courses() const { return _courses; }
    /// Those it chooses from.
    const std::vector<Model>& AllCourses() const { return coursesSet->Courses; }
    Ref<MiniGolfCourse> CurrentCourse() const { return _currentCourseInstance; }
    bool IsFinalCourse() const { return _currentCourseInstance && _currentCourseInstance->IsFinalCourse; }

    void OnDestroyed() override { _onCourseOverTween.Stop(); }

private:
    void InitialiseQueue(int numberOfHoles);
    void LoadNextCourse();
    void ClearCurrentCourse();
    void SpawnNextCourseTemplate(const MiniGolfCourseModel& model);
    void GoOn(bool wasFinalHole);

    Ref<SceneObject> newCourseSpawnPos;
    AssetRef<MiniGolfCourseModelSet> coursesSet;
    Ref<MiniGolfCourse> _currentCourseInstance;
    std::vector<Model> _courses;
    std::deque<Model> _remainingCourses;
    Ref<MiniGolfBallController> _miniGolfBall;
    Ref<MiniGolfGame> _game;
    int _currentCourseNumber = 0;
    Animation _onCourseOverTween;
    DESCRIBE(MiniGolfCourseManager, (Component), newCourseSpawnPos, coursesSet)
};

}

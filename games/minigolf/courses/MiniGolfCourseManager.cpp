/*
 * Draws up the list of holes for a game and leads from one to the next. Initialise fills the queue
 * and loads the first hole; each load replaces the layout, initialises it, announces it and asks
 * the next question. When a hole reports its end, a delayed call either loads another or announces
 * that the game is complete.
 */
#include "games/minigolf/courses/MiniGolfCourseManager.h"

#include "core/collections/RandomExtension.h"
#include "games/minigolf/MiniGolfConstants.h"
#include "games/minigolf/MiniGolfDebug.h"
#include "games/minigolf/ball/MiniGolfBallController.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfCourseManager)
REGISTER_TYPE(MiniGolfCourseModel)
REGISTER_TYPE(MiniGolfCourseModelSet)

void MiniGolfCourseManager::Initialise(MiniGolfGame& game, Ref<MiniGolfBallController> ball, int numberOfHoles) {
    if (_game) return;
    _game = game;
    _miniGolfBall = ball;
    InitialiseQueue(numberOfHoles);
    LoadNextCourse();
}

/// Takes easy, middling and hard ones in turn, each by chance, and begins with the easy ones.
void MiniGolfCourseManager::InitialiseQueue(int numberOfHoles) {
    // By par: below 3, exactly 3, and above 3.
    std::array<std::vector<Model>, 3> groups;
    std::size_t valid = 0;
    if (coursesSet)
        for (auto& model : coursesSet->Courses)
            if (model && model->IsValid()) groups[model->Par < 3 ? 0 : model->Par == 3 ? 1 : 2].push_back(model), ++valid;
    if (coursesSet && valid < coursesSet->Courses.size())
        Debug::Warn("Some mini golf courses were invalid (and so excluded from the game)");
    for (auto& group : groups) GamesFramework::Utils::RandomExtension::Shuffle(group);
    // An empty group just loses its turn. Stopping at `valid` ends the loop when all groups are
    // used up. With pars 2, 2, 3 and 5 and three holes wanted, it takes a 2, the 3 and the 5.
    for (std::size_t turn = 0; int(_courses.size()) < numberOfHoles && _courses.size() < valid; ++turn)
        if (auto& group = groups[turn % 3]; !group.empty()) {
            _courses.push_back(group.front());
            group.erase(group.begin());
        }
    // Stable, so holes of equal par stay in the order in which they were drawn.
    std::stable_sort(_courses.begin(), _courses.end(), [](auto& a, auto& b) { return a->Par < b->Par; });
    _remainingCourses.assign(_courses.begin(), _courses.end());
}

void MiniGolfCourseManager::LoadNextCourse() {
    // Goes on only past holes that could not be copied; the first that could ends the loop by
    // returning.
    while (!_remainingCourses.empty()) {
        auto model = _remainingCourses.front();
        _remainingCourses.pop_front();
        ++_currentCourseNumber;
        _miniGolfBall->Object().SetActive(false);
        ClearCurrentCourse();
        SpawnNextCourseTemplate(*model);
        if (!_currentCourseInstance) {
            Debug::Warn("_currentCourseInstance was null!");
            continue;
        }
        // Right only after the hole has been taken from the queue.
        bool isFinal = _remainingCourses.empty();
        _currentCourseInstance->Initialise(*this, model, *_miniGolfBall, _currentCourseNumber, isFinal);
        MiniGolfEvents::Instance()->onCourseStarted(model, isFinal);
        return _game->AskQuestion();
    }
    Debug::Warn("Attempted to load next course when there are no courses left!");
}

void MiniGolfCourseManager::SpawnNextCourseTemplate(const MiniGolfCourseModel& model) {
    // Emptied first, so that a model without a template does not leave the former hole as the
    // current one.
    _currentCourseInstance = {};
    if (!model.Template) return;
    _currentCourseInstance = Copy(model.Template, newCourseSpawnPos ? newCourseSpawnPos->Position() : Vec3(0), Quat(1, 0, 0, 0));
}

void MiniGolfCourseManager::ClearCurrentCourse() {
    if (_currentCourseInstance) Destroy(_currentCourseInstance->Object());
}

void MiniGolfCourseManager::OnCourseOver(bool reachedGoal, bool wasFinalHole) {
    MiniGolfEvents::Instance()->onCourseCompleted(_currentCourseNumber, reachedGoal, wasFinalHole);
    // A second report within the delay replaces the pending call, so only one hole is loaded.
    _onCourseOverTween.Stop();
    _onCourseOverTween = Animate::Call(*this, MiniGolfConstants::Timings::COURSE_OVER_DELAY,
                                       {this, [this, wasFinalHole] { GoOn(wasFinalHole); }});
}

void MiniGolfCourseManager::GoOn(bool wasFinalHole) {
    if (!wasFinalHole) return LoadNextCourse();
    Debug::Log("Final course cleared!");
    MiniGolfEvents::Instance()->onGameCompleted();
}

}

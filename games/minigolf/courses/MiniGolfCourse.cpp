/*
 * Links a hole's layout to the game. Initialise hands the ball its start and its shots, numbers
 * the signs and flags, and gives the hole this course to report to; OnCourseOver then passes the
 * result up to the manager.
 */
#include "games/minigolf/courses/MiniGolfCourse.h"

#include "games/minigolf/MiniGolfConstants.h"
#include "games/minigolf/ball/MiniGolfBallController.h"
#include "games/minigolf/courses/FlagController.h"
#include "games/minigolf/courses/MiniGolfCourseManager.h"
#include "games/minigolf/courses/MiniGolfHole.h"
#include "games/minigolf/courses/MiniGolfSign.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfCourse)

void MiniGolfCourse::Initialise(MiniGolfCourseManager& manager, AssetRef<MiniGolfCourseModel> model, MiniGolfBallController& ball,
                                int courseNumber, bool isFinalCourse) {
    _parentManager = manager;
    _model = std::move(model);
    CourseNumber = courseNumber;
    IsFinalCourse = isFinalCourse;
    // `startTf` has to be set, as it is dereferenced here, whereas a layout without a hole is let
    // through below.
    ball.Initialise(*startTf, hole, MiniGolfConstants::Config::MAX_COURSE_SHOTS);
    InitialiseAnySigns(courseNumber, _model->Par);
    InitialiseAnyFlags(courseNumber);
    if (hole) hole->Initialise(*this, isFinalCourse);
}

void MiniGolfCourse::InitialiseAnySigns(int courseNumber, int par) {
    // Inactive signs are included, so one that is switched on later already has its numbers.
    for (auto& sign : Object().FindAllBelow<MiniGolfSign>(Also::Inactive)) sign->Initialise(courseNumber, par);
}

void MiniGolfCourse::InitialiseAnyFlags(int courseNumber) {
    for (auto& flag : Object().FindAllBelow<FlagController>(Also::Inactive)) flag->Initialise(courseNumber);
}

void MiniGolfCourse::OnCourseOver(bool reachedGoal) {
    if (_parentManager) _parentManager->OnCourseOver(reachedGoal, IsFinalCourse);
}

}

/*
 * Decides when the ball is in the hole and ends the course. Each physics step in the trigger adds
 * to a time that starts again from 0 when the ball leaves, so a ball that merely passes over does
 * not count.
 */
#include "games/minigolf/courses/MiniGolfHole.h"

#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "games/minigolf/MiniGolfConstants.h"
#include "games/minigolf/MiniGolfDebug.h"
#include "games/minigolf/courses/MiniGolfCourseManager.h"
#include "games/minigolf/score/MiniGolfScoreManager.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfHole)

void MiniGolfHole::Initialise(MiniGolfCourse& parentCourse, bool isFinalCourse) {
    _parentCourse = parentCourse;
    _isFinalHole = isFinalCourse;
}

void MiniGolfHole::OnTriggerStay(Contact& contact) {
    if (!contact.other || contact.other->IsTrigger() || contact.other->Object().Tag() != MiniGolfConstants::Tags::PLAYER) return;
    _remainedInHoleTime += Time::FixedStep();
    if (_remainedInHoleTime >= REMAIN_IN_HOLE_DURATION) OnGoalReached();
}

void MiniGolfHole::OnTriggerEnd(Contact& contact) {
    // One that has gone may have been the ball.
    if (!contact.other || contact.other->Object().Tag() == MiniGolfConstants::Tags::PLAYER) _remainedInHoleTime = 0;
}

void MiniGolfHole::OnGoalReached() {
    // The trigger goes on reporting after the time is up; only the first call gets past here.
    if (std::exchange(Reached, true)) return;
    if (_parentCourse) _parentCourse->OnCourseOver(true);
    Debug::Log("Goal Reached");
    auto scores = World::Now().Find<MiniGolfScoreManager>();
    if (!scores || !_parentCourse) {
        Debug::Warn("Unable to play feedbacks; ScoreManager could not be found");
        return;
    }
    // One shot comes first, whatever the par. With par 3, two or three shots are within par and
    // four are over it.
    int shots = scores->CourseShotsTaken;
    if (shots == 1) onHoleInOneFeedbacks();
    else if (shots > _parentCourse->Model()->Par) onCompleteFeedbacks();
    else onWithinParFeedbacks();
}

}

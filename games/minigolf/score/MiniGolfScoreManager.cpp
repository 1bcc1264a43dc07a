/*
 * Keeps the score by listening to the game's events. The start of a course stores its model and
 * sets the shots back to 0, each hit adds one, and completion turns the count into an entry.
 * Entries gather over the whole game and are sent out together when it ends. A course must have
 * started before it completes, as the par comes from the stored model.
 */
#include "games/minigolf/score/MiniGolfScoreManager.h"

#include "core/messaging/MessageBroker.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "games/minigolf/MiniGolfConstants.h"
#include "games/minigolf/courses/MiniGolfCourseModel.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfScoreManager)

void MiniGolfScoreManager::OnCreated() {
    auto events = MiniGolfEvents::Instance();
    events->onBallHit.Add({this, &MiniGolfScoreManager::OnShotTaken});
    events->onCourseStarted.Add({this, &MiniGolfScoreManager::OnCourseStarted});
    events->onCourseCompleted.Add({this, &MiniGolfScoreManager::OnCourseCompleted});
    events->onGameCompleted.Add({this, &MiniGolfScoreManager::OnGameCompleted});
}

int MiniGolfScoreManager::GetCourseScore(int shotsTaken, int par, bool reachedGoal) {
    if (!reachedGoal) return 0;
    // From four below par to two above.
    constexpr int points[] = {15, 13, 10, 7, 5, 3, 2};
    // Place 0 is four below par. Two shots on a par 3 give place 3 and 7 points; one shot gives
    // place 2, so 10 and 5 more; six shots give place 7, past the table, and 1 point.
    int place = shotsTaken - par + 4;
    return (place >= 0 && place < 7 ? points[place] : 1) + (shotsTaken == 1 ? 5 : 0);
}

void MiniGolfScoreManager::OnCourseStarted(AssetRef<MiniGolfCourseModel> model, bool) {
    _currentCourseModel = std::move(model);
    CourseShotsTaken = 0;
}

void MiniGolfScoreManager::OnCourseCompleted(int holeNumber, bool reachedGoal, bool wasFinalHole) {
    if (!_currentCourseModel) {
        Log::Error("Unable to create results entry with null _currentCourseModel");
        return;
    }
    int par = _currentCourseModel->Par;
    MiniGolfCourseResultsEntry entry{CourseShotsTaken, par, MiniGolfConstants::Config::MAX_COURSE_SHOTS, holeNumber, wasFinalHole,
                                     reachedGoal, GetCourseScore(CourseShotsTaken, par, reachedGoal)};
    // Stored before anyone is told, so that the badge check and listeners who ask for the total
    // find this hole counted.
    _resultsContainer.AddEntry(entry);
    HandleHolesInOneBadge(_resultsContainer);
    MiniGolfEvents::Instance()->onCourseResultsLogged(entry);
}

void MiniGolfScoreManager::OnGameCompleted() { MiniGolfEvents::Instance()->onResultsPropagated(_resultsContainer); }

void MiniGolfScoreManager::HandleHolesInOneBadge(const MiniGolfCourseResultsContainer& container) {
    // The flag lets the message out once: the second hole in one sends it, a third does not.
    if (_holeInOneBadgeAchievedThisGame || Scenes::ActiveName() != "minigolf" ||
        container.HolesInOne() < HOLE_IN_ONE_ACHIEVEMENT_AMOUNT)
        return;
    Core::Messaging::MessageBroker::Instance().PublishMessage(
        Core::Messaging::Message("Got 2 holes in one in a game of Minigolf"));
    _holeInOneBadgeAchievedThisGame = true;
}

}

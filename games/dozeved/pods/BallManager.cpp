/*
 * Hands out pods one at a time and scores where each ends up. StartPlayTime makes the first;
 * flinging it lowers the ball count, and its destruction uses up a turn, adds points and decides
 * between another pod, a question and the end. Balls last for the whole game, while turns are set
 * anew by each right answer.
 */
#include "games/dozeved/pods/BallManager.h"

#include "engine/scenes/Scenes.h"
#include "games/dozeved/DozevedGame.h"
#include "games/dozeved/pods/DragLaunch.h"
#include "games/dozeved/pods/ForceLaunch.h"
#include "games/dozeved/pods/HintArrow.h"
#include "games/dozeved/pods/HitBurst.h"
#include "games/dozeved/pods/PodCollisionHandler.h"
#include "games/dozeved/score/HitPoints.h"
#include "games/dozeved/score/Scoreboard.h"

namespace Kelvex::Games::Dozeved {

int BallManager::PointsFor(const std::string& colliderName) {
    static const std::map<std::string, int> colliderNameToPoints = {
        {"Shredder", 0},
        {"Alley_floor_collider", 1},
        {"Alley_left_wall_collider", 1},
        {"Alley_right_wall_collider", 1},
        {"Alley_back_wall_collider", 2},
        {"Placard", 10},
    };
    auto found = colliderNameToPoints.find(colliderName);
    // Whatever isn't in the table earns nothing, like the shredder.
    return found == colliderNameToPoints.end() ? 0 : found->second;
}

void BallManager::StartPlayTime(int turns) {
    _turns = turns;
    CreateBall();
}

void BallManager::CreateBall() {
    if (_ballCount <= 0) return;
    // The upper end is left out, so three templates give 0 to 2.
    int index = Random::Int(0, int(_seedPodTemplates.size()));
    auto& pod = Copy(*_seedPodTemplates.at(std::size_t(index)), DragLaunch::BallStartPosition, Quat(1, 0, 0, 0));
    // The copy is switched on here, whatever state its template is in.
    pod.SetActive(true);
    pod.SetLocalScale(0.3f);
    Animate::Scale(pod, Vec3(1), 0.3f, {.easing = Easing::OutBack});
    pod.Find<HitBurst>()->PlayerIndex = index;
    // Both handlers must be added to each new pod, since they are what keeps the counts going and
    // brings the next pod.
    pod.Find<ForceLaunch>()->Launched.Add({this, [this](Vec3 position, Vec3 force) { OnLaunch(position, force, true); }});
    pod.Find<PodCollisionHandler>()->BallDestroyed.Add({this, &BallManager::BallDestroyed});
    pod.FindBelow<HintArrow>(Also::Inactive)->ShowAfter(float(_arrowWaitSeconds));
    // Later pods wait this long for their arrow; the first uses the value the field began with.
    _arrowWaitSeconds = ARROW_WAIT_TIME;
}

void BallManager::OnLaunch(Vec3, Vec3, bool) { DecrementBalls(); }

void BallManager::DecrementBalls() {
    // Listeners get the new count: from 3 they are told 2.
    if (_ballCount > 0) BallCountChanged(--_ballCount);
}

void BallManager::BallDestroyed(const std::string& colliderName, Vec3 position) {
    // The ball itself was already counted off when it was flung, so _ballCount holds only those
    // still to come.
    --_turns;
    int points = PointsFor(colliderName);
    Score += points;
    _scoreboard->UpdateScore(Score);
    if (points > 0) DisplayHitPoints(points, position);
    _targetManager->OnSeedHit(colliderName, position);

    // Balls are checked before turns, so with 3 balls and 5 turns the game ends after the third
    // pod. With 2 turns and balls to spare, the first pod is followed by another and the second by
    // a question.
    if (_ballCount <= 0) _game->EndGame();
    else if (_turns < 1) _timer.AddEvent(DELAY_BEFORE_ASKING_NEXT_QUESTION, {this, &BallManager::StartQuestionTime});
    else {
        CreateBall();
        _targetManager->Show();
    }
    if (Score >= SCORE_NEEDED_FOR_ACHIEVEMENT && Scenes::ActiveName() == "dozeved-scene")
        MessageBroker::Instance().PublishMessage(Message("Scored 100 points or more in Dozeved"));
}

void BallManager::DisplayHitPoints(int points, Vec3 position) {
    Copy(*_pointRewardTextTemplate, position, Quat(1, 0, 0, 0)).FindBelow<HitPoints>()->SetPoints(points);
}

void BallManager::StartQuestionTime() { _game->StartQuestionTime(); }

REGISTER_TYPE(BallManager)

}

#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

class DozevedGame;
class Scoreboard;
class TargetManager;

/// Hangs up one pod after the other, and counts what they hit.
class BallManager : public Component {
public:
    /// Each time a pod is flung: how many are left in the game.
    Event<int> BallCountChanged;
    int Score = 0;

    static int PointsFor(const std::string& colliderName);

    /// So many pods until the next question; there is always one.
    void StartPlayTime(int turns);
    void CreateBall();
    void OnLaunch(Vec3 position, Vec3 force, bool own);
    /// A pod has popped on something, or fallen out of the yard.
    void BallDestroyed(const std::string& colliderName, Vec3 position);
    void DisplayHitPoints(int points, Vec3 position);
    void DecrementBalls();
    void StartQuestionTime();
    int BallCount() const { return _ballCount; }

    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    /// The hint's delay for every pod but the first, in seconds.
    static constexpr int ARROW_WAIT_TIME = 5;
    static constexpr int STARTING_BALL_COUNT = 15, SCORE_NEEDED_FOR_ACHIEVEMENT = 100;
    static constexpr float DELAY_BEFORE_ASKING_NEXT_QUESTION = 1;

    /// Their places in the list are their sets of paint.
    std::vector<Ref<SceneObject>> _seedPodTemplates;
    Ref<SceneObject> _pointRewardTextTemplate;
    Ref<TargetManager> _targetManager;
    Ref<Scoreboard> _scoreboard;
    Ref<DozevedGame> _game;

    Timer _timer;
    /// Pods left until the next question, and in the game.
    int _turns = 0, _ballCount = STARTING_BALL_COUNT;
    int _arrowWaitSeconds = 1;
    DESCRIBE(BallManager, (Component), BallCountChanged, _seedPodTemplates, _pointRewardTextTemplate, _targetManager, _scoreboard, _game)
};

}

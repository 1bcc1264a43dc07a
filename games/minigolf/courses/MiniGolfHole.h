#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "games/minigolf/courses/MiniGolfCourse.h"

namespace Kelvex::Games::MiniGolf {

/// Knows when the ball has dropped in, and cheers. It stands on a trigger inside the cup.
class MiniGolfHole : public Component, public ITriggerStay, public ITriggerEnd {
public:
    /// For good: each hole is a fresh copy.
    bool Reached = false;

    void Initialise(MiniGolfCourse& parentCourse, bool isFinalCourse);
    void OnGoalReached();
    void OnTriggerStay(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;

private:
    static constexpr float REMAIN_IN_HOLE_DURATION = 0.1f;

    /// What is seen and heard.
    Event<> onHoleInOneFeedbacks, onWithinParFeedbacks, onCompleteFeedbacks;
    float _remainedInHoleTime = 0;
    Ref<MiniGolfCourse> _parentCourse;
    bool _isFinalHole = false;
    DESCRIBE(MiniGolfHole, (Component), onHoleInOneFeedbacks, onWithinParFeedbacks, onCompleteFeedbacks)
};

}

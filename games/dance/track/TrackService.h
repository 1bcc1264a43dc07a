#pragma once
#include "games/dance/track/StarBar.h"

namespace Kelvex::Games::Dance {

/// What a track is like, how it runs, and what a tap meets.
class TrackService : public Component {
public:
    /// Whoever taps beside a star can't tap for so many seconds.
    static constexpr float FREEZE_TIME_AFTER_FAIL = 1;
    /// In units of the interface.
    static constexpr float MAX_ACCEPTED_DISTANCE_TO_TARGET = 20;

    Track GetTrackOfLevel(const TrackLevel& level, float playTime) const;
    /// Whether a visible star is there, and which place of the track, if any.
    std::pair<bool, Ref<Star>> CheckIfStarHit(Vec2 pixel) const;
    bool IsAllowedToPress(double timeOfLastFail) const;
    static float PlayTimeInSeconds(int turns) { return 2 * float(turns); }
    static float EstimateBarMovementSpeed(float width, float playTime) { return width / playTime; }
    /// Its leading end needs the transition time to the ring.
    static Vec2 GetTrackStartPosition(float width, float speed) { return {-(speed * TRANSITION_TIME + width), 0}; }
    static bool IsStarCloseEnoughToTarget(const Star& star, const SceneObject& target);
    static void TriggerStarBarAnimation(const StarBar& bar, const char* trigger) { bar.StarBarAnimator->SetTrigger(trigger); }
    DESCRIBE(TrackService, (Component))
};

}

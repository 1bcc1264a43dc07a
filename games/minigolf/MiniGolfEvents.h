#pragma once
#include "engine/events/Event.h"
#include "engine/object/Component.h"
#include "engine/describe/Type.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

class MiniGolfBallController;
class MiniGolfCourseModel;

constexpr int MAX_COURSE_SHOTS = 8;
constexpr float SHOW_COURSE_MESSAGE_DURATION = 5;
/// The ball's.
constexpr const char* PLAYER = "Player";

/// One shot.
struct MiniGolfBallHitInfo {
    /// The power, from 0 to 1.
    float progress = 0;
    /// Where the ball goes, as long as the drag was.
    Vec3 hitDir{0};
    Vec3 hitForce{0};
};

/// How one hole went.
struct MiniGolfCourseResultsEntry {
    int ShotsTaken = 0, Par = 0, MaxShots = MAX_COURSE_SHOTS, HoleNumber = 0;
    bool IsFinalHole = false, ReachedGoal = false;
    int Score = 0;
};

struct MiniGolfCourseResultsContainer {
    std::vector<MiniGolfCourseResultsEntry> Entries;
    int TotalShotsTaken() const;
    int HolesUnderPar() const;
    int HolesInOne() const;
    int TotalScore() const;
};

/// Through which all parts of the game hear of each other.
class MiniGolfEvents : public Component {
public:
    static constexpr int order = -20;
    /// The open scene's.
    static MiniGolfEvents& Instance();

    Event<const MiniGolfCourseModel&, bool> onCourseStarted;
    /// The hole's number, whether the ball went in, and whether it was the last one.
    Event<int, bool, bool> onCourseCompleted;
    Event<const MiniGolfCourseResultsEntry&> onCourseResultsLogged;
    Event<> onGameCompleted;
    /// Whether it lies in the hole.
    Event<MiniGolfBallController&, bool> onBallStopped;
    Event<const MiniGolfCourseResultsContainer&> onResultsPropagated;
    Event<> onEndOfGameMessageShown, onBeginDrag, onCorrectAnswerLockoutEnded;
    Event<const MiniGolfBallHitInfo&> onBallHit;
    DESCRIBE(MiniGolfEvents, (Component))
};

}

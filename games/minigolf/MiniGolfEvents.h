#pragma once
#include "engine/describe/Type.h"
#include "engine/events/Event.h"
#include "games/minigolf/score/MiniGolfResults.h"

namespace Kelvex::Games::MiniGolf {

class MiniGolfBallController;
class MiniGolfCourseModel;

/// One shot.
struct MiniGolfBallHitInfo {
    /// Its power, from 0 to 1.
    float progress = 0;
    /// Where the ball goes, as long as the drag was.
    Vec3 hitDir{0};
    Vec3 hitForce{0};
    Ref<MiniGolfBallController> golfBall;
};

/// Through this the parts of the game hear of each other. Each scene has its own.
///
///     MiniGolfEvents::Instance()->onBallHit.Add({this, &Counter::CountShot});
class MiniGolfEvents : public Component {
public:
    /// That of the open scene.
    static Ref<MiniGolfEvents> Instance();

    /// Which hole was laid out, and whether it is the last one.
    Event<AssetRef<MiniGolfCourseModel>, bool> onCourseStarted;
    /// A hole's number, whether it was reached, whether it was the last one.
    Event<int, bool, bool> onCourseCompleted;
    Event<const MiniGolfCourseResultsEntry&> onCourseResultsLogged;
    Event<> onGameCompleted;
    /// Whether it lies in the hole.
    Event<MiniGolfBallController&, bool> onBallStopped;
    Event<const MiniGolfCourseResultsContainer&> onResultsPropagated;
    Event<> onEndOfGameMessageShown;
    /// The ball is drawn back.
    Event<> onBeginDrag;
    Event<> onCorrectAnswerLockoutEnded;
    Event<const MiniGolfBallHitInfo&> onBallHit;

    DESCRIBE(MiniGolfEvents, (Component))
};

}

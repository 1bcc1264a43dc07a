#pragma once
#include "core/effects/ComboNotice.h"
#include "engine/events/Callback.h"
#include "games/dance/levels/Danceometer.h"

namespace Kelvex::Games::Dance {

class DanceAudioController;
class DancerLevelController;
class ShowForTime;

/// How a dance went: only the last three are ever given.
enum class Feedback { Basic, Advanced, Extreme, Pro, KeepTrying, GoodJob, Perfect };

/// Judges each dance and says so.
class DancerFeedbackController : public Component {
public:
    static constexpr float PASSING_ACCURACY = 0.85f, PERFECT_ACCURACY = 0.99f;

    void OnPlayTimeStart();
    /// The verdict goes to the callback; none after a track without stars.
    void OnPlayTimeEnd(const Callback<Feedback>& judged);
    /// Fills the danceometer too when it is good enough.
    Feedback GetFeedbackForAccuracy(float accuracy);
    bool TrackContainedBeats() const;
    void DisplayGameplayTip();
    void DisplayDoublePointsNotice() { doublePointsNotice->Burst(); }

private:
    using ComboNotice = Kelvex::Common::Effects::ComboNotice;

    Ref<DanceGame> danceGame;
    Ref<DancerLevelController> levelController;
    Ref<DanceAudioController> audioController;
    Ref<Danceometer> danceometer;
    Ref<ComboNotice> feedbackPerfect, feedbackImperfect, feedbackFailed, gameplayTip, doublePointsNotice;
    /// Shows where to tap, also to whoever can't read the tip.
    Ref<ShowForTime> gameplayHint;
    /// By level.
    std::vector<Ref<ComboNotice>> levelTitles;
    DESCRIBE(DancerFeedbackController, (Component), danceGame, levelController, audioController, danceometer, feedbackPerfect, feedbackImperfect,
             feedbackFailed, gameplayTip, doublePointsNotice, gameplayHint, levelTitles)
};

}

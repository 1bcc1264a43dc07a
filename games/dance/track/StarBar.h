#pragma once
#include "engine/animation/Animator.h"
#include "games/dance/track/Star.h"
#include "games/dance/track/Track.h"

namespace Kelvex::Games::Dance {

/// The bar on which stars run through the ring.
class StarBar : public Component {
public:
    /// What a star must cover when one taps.
    Ref<SceneObject> TargetStar;
    /// Holds the stars and moves.
    Ref<Rectangle> TrackParent;
    Ref<Animator> StarBarAnimator, SuccessHitAnimator;
    Ref<Dance::StartTrigger> StartTrigger;
    Ref<Dance::TargetExitTrigger> TargetExitTrigger;
    Ref<Dance::EndTrigger> EndTrigger;

    /// Lets the triggers see where the stars are now; or forget where they were, since they are set up anew.
    void Watch(const std::vector<Ref<Star>>& stars);
    void Forget();

private:
    std::vector<Ref<StarTrigger>> Triggers() const;
    DESCRIBE(StarBar, (Component), TargetStar, TrackParent, StarBarAnimator, SuccessHitAnimator, StartTrigger, TargetExitTrigger, EndTrigger)
};

/// The stars on the bar, of which a track uses as many as it has beats.
class StarBarModel {
public:
    static constexpr const char *FADE_IN = "FadeIn", *FADE_OUT = "FadeOut", *SUCCESS_EFFECT_PLAY_TRIGGER = "Fire";

    StarBarModel(StarBar& bar, const SceneObject& star, int slots);
    void SetStarTrack(const Track& track);
    void TriggerSuccessfulHitAnimation();
    /// Each place is as wide as the track is high.
    void SetTrackWidth(int slots, Rectangle& track);

    const std::vector<Ref<Star>>& StarTrack() const { return _stars; }
    float TrackWidth() const { return _trackWidth; }
    float StarBarWidth() const { return _barWidth; }
    int VisibleBeats() const { return _visibleBeats; }

private:
    Ref<Dance::StarBar> _bar;
    std::vector<Ref<Star>> _stars;
    float _trackWidth = 0, _barWidth = 0;
    int _visibleBeats = 0;
};

}

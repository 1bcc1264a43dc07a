/*
 * Builds one row of stars and uses it again for each track: SetStarTrack switches on as many as
 * the track has beats and makes the strip just as long. StarBar passes the stars on to its three
 * triggers, all of which must be set.
 */
#include "games/dance/track/StarBar.h"

namespace Kelvex::Games::Dance {

std::vector<Ref<StarTrigger>> StarBar::Triggers() const { return {StartTrigger, TargetExitTrigger, EndTrigger}; }

void StarBar::Watch(const std::vector<Ref<Star>>& stars) {
    for (auto& trigger : Triggers()) trigger->Watch(stars);
}

void StarBar::Forget() {
    for (auto& trigger : Triggers()) trigger->Forget();
}

StarBarModel::StarBarModel(Dance::StarBar& bar, const SceneObject& star, int slots) : _bar(bar) {
    auto& track = *bar.TrackParent;
    _barWidth = std::abs(Rectangle::Of(bar.Object())->Size().x);
    SetTrackWidth(slots, track);
    float cell = track.Size().y;
    for (int i = 0; i < slots; ++i) {
        auto& made = Copy(star, &track.Object());
        made.SetLocalScale(1);
        auto& box = *Rectangle::Of(made);
        box.SetAnchors({0, 0.5f}, {0, 0.5f});
        box.SetPivot({0, 0.5f});
        box.SetSizeAlong(0, cell);
        // Places lie edge to edge from the left: on a track 80 high, star 3 begins at 240.
        box.SetAnchoredPosition({cell * float(i), 0});
        _stars.push_back(made.Find<Star>());
    }
}

void StarBarModel::SetTrackWidth(int slots, Rectangle& track) {
    _trackWidth = track.Size().y * float(slots);
    track.SetSizeAlong(0, _trackWidth);
}

void StarBarModel::SetStarTrack(const Track& track) {
    for (int i = 0; i < int(_stars.size()); ++i) {
        auto& star = *_stars[std::size_t(i)];
        star.Object().SetActive(i < track.Length());
        if (i < track.Length()) star.SetVisible(track.Beats[std::size_t(i)]);
    }
    // The strip is fitted to the beats in use, since TrackController reckons speed and start from
    // this width.
    SetTrackWidth(track.Length(), *_bar->TrackParent);
    _visibleBeats = track.VisibleBeats;
}

void StarBarModel::TriggerSuccessfulHitAnimation() { _bar->SuccessHitAnimator->SetTrigger(SUCCESS_EFFECT_PLAY_TRIGGER); }

REGISTER_TYPE(StarBar)

}

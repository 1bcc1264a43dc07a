/*
 * Works out a track from a level's tempo, and judges taps by what lies under them, how long ago
 * the last miss was and how far a star's centre is from the target.
 */
#include "games/dance/track/TrackService.h"

#include "engine/input/Input.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Games::Dance {

Track TrackService::GetTrackOfLevel(const TrackLevel& level, float playTime) const {
    // 90 beats a minute over 20 seconds make 30 beats; a BeatRatio of 0.5 then makes 15 stars.
    int beats = int(Round(float(level.BeatsPerMinute) * playTime / 60));
    int stars = int(Round(level.BeatRatio * float(beats)));
    return TrackGenerator::Generate(beats, stars, level.IsWithEvenSpacing);
}

std::pair<bool, Ref<Star>> TrackService::CheckIfStarHit(Vec2 pixel) const {
    // The first element that has a Star decides, visible or not.
    for (auto* element : Ui::ElementsAt(pixel))
        if (auto star = element->Find<Star>()) return {star->IsVisible(), star};
    return {};
}

bool TrackService::IsAllowedToPress(double timeOfLastFail) const { return Time::Seconds() - timeOfLastFail >= FREEZE_TIME_AFTER_FAIL; }

bool TrackService::IsStarCloseEnoughToTarget(const Star& star, const SceneObject& target) {
    auto corners = Rectangle::Of(star.Object())->WorldCorners();
    Vec3 way = (corners[0] + corners[2]) / 2.0f - target.Position();
    return glm::length(Input::ToUnits(Vec2(way))) <= MAX_ACCEPTED_DISTANCE_TO_TARGET;
}

REGISTER_TYPE(TrackService)

}

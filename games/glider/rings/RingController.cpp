/*
 * Hangs rings along the route between each target and the next, and counts those flown through.
 * Tracks are made once there is a city, in the order of the targets, so track i leads from target
 * i to target i + 1. For a flight, EnableCurrentTrack fits the heights to the paid time, sets the
 * flight's score to 0 and shows the rings; a ring met by its owner's glider adds one.
 * ApplyRingScore moves that into the total, so a flight that ends without it leaves nothing
 * behind.
 */
#include "games/glider/rings/RingController.h"

#include <algorithm>

#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/physics/Collider.h"
#include "engine/random/Random.h"
#include "games/glider/city/CityController.h"
#include "games/glider/flight/GliderObject.h"
#include "games/glider/flight/GlidersController.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(RingScorer)
REGISTER_TYPE(GuideRing)
REGISTER_TYPE(RingController)

namespace {

/// To the right of a way, level.
Vec3 SideOf(Vec3 way) {
    Vec3 n = Normalise(way);
    return {n.z, 0, -n.x};
}

}

// Appends one target for each track, so it is meant to be called once: a second call would add to
// the sum again. The length of _trackRingTargets before the push is the index of the track at
// hand.
void RingScorer::SetMaximumPossibleScore(const std::vector<RingTrack>& tracks) {
    for (auto& track : tracks) {
        // The arrow at the front does not count as a ring.
        int rings = int(track.Rings.size()) - 1;
        // Those before the starting roof are never flown.
        if (int(_trackRingTargets.size()) >= City::STARTING_BUILDING_INDEX) _maximumPossibleScore += rings;
        _trackRingTargets.push_back(rings);
    }
}

void RingScorer::StartScoring(int track) {
    _ringScore = 0;
    _ringTarget = _trackRingTargets.at(std::size_t(track));
}

void RingScorer::ApplyRingScore() {
    if (_ringScore == _ringTarget && _perfectRunNotice) _perfectRunNotice->Burst(_perfectMessage.DisplayMessage());
    Score += _ringScore;
}

void GuideRing::Initialise(RingScorer& scorer) {
    _scorer = scorer;
    Hide();
}

void GuideRing::ResetRing(int ownerPlayerIndex) {
    Object().SetActive(true);
    _ownerPlayerIndex = ownerPlayerIndex;
    _claimed = false;
    // KillRing switched off the mesh and the glow, so making the object active is not enough for a
    // second flight.
    if (MainMesh) MainMesh->SetOn(true);
    if (MainGlow) MainGlow->Play();
}

void GuideRing::OnTriggerBegin(Contact& contact) {
    // What only feels for walls is no glider.
    if (_claimed || !contact.other || contact.other->IsTrigger()) return;
    auto glider = contact.other->Object().FindInParents<GliderObject>();
    if (!glider || glider->PlayerIndex != _ownerPlayerIndex) return;
    // From here on a second collider of the same glider, or another pass, scores nothing.
    _claimed = true;
    _scorer->IncrementScore();
    KillRing();
}

void GuideRing::KillRing() {
    // The object itself stays active, since an effect or a sound below it would stop with it.
    if (MainMesh) MainMesh->SetOn(false);
    if (MainGlow) MainGlow->Stop();
    if (DeathEffect) DeathEffect->Restart();
    if (DeathSound) DeathSound->Play();
}

void RingController::CreateAllRingTracks() {
    auto& targets = _cityController->TheCity()->TargetBuildings;
    for (int k = 1; k < int(targets.size()); ++k) _ringTracks.push_back(GenerateRingTrack(*targets.at(k - 1), *targets.at(k)));
    RingScorer->SetMaximumPossibleScore(_ringTracks);
}

RingTrack RingController::GenerateRingTrack(const TargetBuildingTile& current, const TargetBuildingTile& next) {
    auto route = _cityController->Paths().GenerateRoute(current, next);
    RingTrack track;
    track.StartPosition = current.At(route.front().second);
    track.EndPosition = route.back().first->At(route.back().second);
    track.BaseHeight = track.StartPosition.y;
    auto points = GetFlatRingTrack(route);
    track.FlatSegmentLengths = CalculateFlatRingTrackSegmentLengths(track.StartPosition, points, track.EndPosition);
    // Fewer than two points leave no ring behind the arrow; such a track has lengths but no rings.
    if (points.size() < 2) return track;

    track.Rings.push_back(&SpawnTrackStartIndicator(current, route[1].first->At(route[1].second), points[1], track.StartPosition));
    // Point 0 belongs to the arrow, so ring i has the same index in Rings and in
    // FlatSegmentLengths, which the fitting of the heights relies on. A maximum of six leaves five
    // rings after the arrow.
    for (std::size_t i = 1; i < std::min(points.size(), std::size_t(MAXIMUM_RINGS)); ++i) {
        Vec3 after = i + 1 < points.size() ? points[i + 1] : Vec3(track.EndPosition.x, track.BaseHeight, track.EndPosition.z);
        // A ring looks back along the way, towards the glider that comes. For the last one the
        // goal is taken at the base height, so that the drop does not tilt it.
        auto& ring = Copy(RingTemplate, points[i], LookRotation(points[i] - after), &Object());
        ring.Object().SetName(RING_NAME_PREFIX + std::to_string(current.Sequence) + "-" + std::to_string(i));
        ring.Initialise(*RingScorer);
        track.Rings.push_back(&ring);
    }
    return track;
}

std::vector<Vec3> RingController::GetFlatRingTrack(const Route& route) const {
    std::vector<Vec3> points;
    // A route of 6 squares gives 4 points, on the steps 1-2, 2-3, 3-4 and 4-5.
    for (std::size_t i = 1; i + 1 < route.size(); ++i)
        points.push_back(PositionRingOnTrackSegment(*route[i].first, *route[i + 1].first, route.front().second));
    return points;
}

std::vector<float> RingController::CalculateFlatRingTrackSegmentLengths(Vec3 start, const std::vector<Vec3>& points, Vec3 end) {
    std::vector<float> lengths;
    float length = 0;
    for (Vec3 point : points) {
        // The sum runs on while `start` moves from point to point: legs of 10, 15 and 15 give 10,
        // 25 and 40, one entry more than there are points.
        lengths.push_back(length += glm::length(point - start));
        start = point;
    }
    lengths.push_back(length + glm::length(end - start));
    return lengths;
}

Vec3 RingController::PositionRingOnTrackSegment(const Tile& from, const Tile& to, float height) const {
    Vec3 a = from.At(height), way = to.At(height) - a;
    float drift = Random::Float(-RingMaximumHorizontalDrift, RingMaximumHorizontalDrift);
    Vec3 place = a + way * std::clamp(RingPositionOnPathSegment, 0.0f, 1.0f) + SideOf(way) * drift;
    // Buildings are looked for after the drift, as that may have brought the ring close to one.
    return place + GetOffsetToAvoidBuildings(place);
}

Vec3 RingController::GetOffsetToAvoidBuildings(Vec3 point) const {
    std::array<Hit, 10> near;
    Vec3 offset{0};
    for (int i = 0, n = Solid::InBall(point, RingBuildingCollisionRadius, near, {.layers = BuildingCollisionMask}); i < n; ++i) {
        Vec3 away = point - near[std::size_t(i)].collider->NearestPoint(point);
        // A wall 2 units away pushes by 2 + 4 = 6 and leaves 8 between them. The pushes of several
        // walls add up.
        offset += Normalise(away) * (glm::length(away) + RingBuildingAvoidanceBuffer);
    }
    return offset;
}

GuideRing& RingController::SpawnTrackStartIndicator(const TargetBuildingTile& current, Vec3 arrow, Vec3 firstRing, Vec3 start) {
    arrow.y = firstRing.y;
    Vec3 way = firstRing - arrow, side = SideOf(way);
    // Picks the side that leads away from the start, so the arrow stands on the outside of the
    // turn.
    float sign = glm::dot(side, Normalise(arrow - start)) >= 0 ? 1.0f : -1.0f;
    auto& made = Copy(ArrowTemplate, arrow + side * ArrowPathOffset * sign, LookRotation(way), &Object());
    made.Object().SetName(RING_NAME_PREFIX + std::to_string(current.Sequence) + "-Start");
    made.Initialise(*RingScorer);
    return made;
}

void RingController::EnableCurrentTrack(int numTurns) {
    // Kept, so that CurrentTrack still means this flight when the target number has moved on.
    // Target 3 uses track 2.
    _playerCurrentTrack = _gliders->PlayerTargetBuilding() - 1;
    auto& track = _ringTracks.at(std::size_t(_playerCurrentTrack));
    AdjustRingHeightsForPlaytimeDuration(track, FlightTimePerTurn * float(numTurns));
    RingScorer->StartScoring(_playerCurrentTrack);
    for (auto& ring : track.Rings) ring->ResetRing(_gliders->MyGlider ? _gliders->MyGlider->PlayerIndex : 0);
}

// Needs a duration and a way above 0, as it divides by both. A way of 400 units takes 20 seconds;
// a drop of 20 within 10 paid seconds is 2 a second, so the ring halfway hangs 2 * 20 * 0.5 = 20
// below the base, raised again by the radius of 3.
void RingController::AdjustRingHeightsForPlaytimeDuration(RingTrack& track, float duration) {
    // At 20 units a second.
    constexpr float secondsPerUnit = 50 / 1000.0f;
    float whole = track.FlatSegmentLengths.back() * secondsPerUnit;
    float rate = (track.StartPosition.y - track.EndPosition.y) / duration;
    for (std::size_t i = 0; i < track.Rings.size(); ++i) {
        float part = std::clamp(track.FlatSegmentLengths[i] * secondsPerUnit / whole, 0.0f, 1.0f);
        auto& ring = track.Rings[i]->Object();
        Vec3 place = ring.Position();
        // Reckoned from the base height and not from the present one, so flying a track again does
        // not sink its rings further.
        place.y = track.BaseHeight - rate * whole * part + RingBuildingCollisionRadius;
        ring.SetPosition(place);
    }
}

void RingController::DisableCurrentTrack() {
    for (auto& ring : CurrentTrack().Rings) ring->Hide();
}

}

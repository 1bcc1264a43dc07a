#pragma once
#include "core/effects/ComboNotice.h"
#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/physics/Questions.h"
#include "engine/sound/AudioSource.h"
#include "games/glider/city/Pathfinder.h"

namespace Kelvex::Games::Glider {

class CityController;
class GlidersController;
class GuideRing;

/// The rings between two targets.
struct RingTrack {
    float BaseHeight = 0;
    Vec3 StartPosition{0}, EndPosition{0};
    /// The way from the start to each ring, and to the end.
    std::vector<float> FlatSegmentLengths;
    /// The arrow at the start comes first.
    std::vector<Ref<GuideRing>> Rings;
};

/// Counts the rings; only those of flights that ended with a landing.
class RingScorer : public Component {
public:
    int Score = 0;
    int MaximumPossibleScore() const { return _maximumPossibleScore; }
    void SetMaximumPossibleScore(const std::vector<RingTrack>& tracks);
    void StartScoring(int track);
    void IncrementScore() { ++_ringScore; }
    void ApplyRingScore();

private:
    Localization::LocalizedMessage _perfectMessage;
    Ref<Kelvex::Common::Effects::ComboNotice> _perfectRunNotice;
    int _ringScore = 0, _ringTarget = 0, _maximumPossibleScore = 0;
    std::vector<int> _trackRingTargets;
    DESCRIBE(RingScorer, (Component), _perfectMessage, _perfectRunNotice)
};

/// A ring to fly through, or the arrow at the start.
class GuideRing : public Component, public ITriggerBegin {
public:
    void Initialise(RingScorer& scorer);
    void ResetRing(int ownerPlayerIndex);
    void Hide() { Object().SetActive(false); }
    bool IsClaimed() const { return _claimed; }
    void OnTriggerBegin(Contact& contact) override;

private:
    void KillRing();
    Ref<RingScorer> _scorer;
    int _ownerPlayerIndex = -1;
    bool _claimed = false;
    Ref<MeshRenderer> MainMesh;
    Ref<ParticleSystem> MainGlow, DeathEffect;
    Ref<AudioSource> DeathSound;
    DESCRIBE(GuideRing, (Component), MainMesh, MainGlow, DeathEffect, DeathSound)
};

/// Hangs up rings along the way from each target to the next, and shows those of the present flight.
class RingController : public Component {
public:
    /// Counting the arrow.
    static constexpr int MAXIMUM_RINGS = 6;
    static constexpr const char* RING_NAME_PREFIX = "Ring Track ";

    void CreateAllRingTracks();
    void EnableCurrentTrack(int numTurns);
    void DisableCurrentTrack();
    const RingTrack& CurrentTrack() const { return _ringTracks.at(std::size_t(_playerCurrentTrack)); }

private:
    RingTrack GenerateRingTrack(const TargetBuildingTile& current, const TargetBuildingTile& next);
    /// A point for each step of the way but the first, all as high as its start.
    std::vector<Vec3> GetFlatRingTrack(const Route& route) const;
    /// From the start to each point, and to the end.
    static std::vector<float> CalculateFlatRingTrackSegmentLengths(Vec3 start, const std::vector<Vec3>& points, Vec3 end);
    Vec3 PositionRingOnTrackSegment(const Tile& from, const Tile& to, float height) const;
    Vec3 GetOffsetToAvoidBuildings(Vec3 point) const;
    GuideRing& SpawnTrackStartIndicator(const TargetBuildingTile& current, Vec3 arrow, Vec3 firstRing, Vec3 start);
    void AdjustRingHeightsForPlaytimeDuration(RingTrack& track, float duration);

    Ref<CityController> _cityController;
    Ref<GlidersController> _gliders;
    Ref<Glider::RingScorer> RingScorer;
    Ref<GuideRing> RingTemplate, ArrowTemplate;
    /// Where on each step of the way a ring hangs, from 0 to 1, and how far beside it at most.
    float RingPositionOnPathSegment = 0.5f, RingMaximumHorizontalDrift = 3;
    float ArrowPathOffset = 6;
    /// In seconds.
    float FlightTimePerTurn = 2;
    LayerMask BuildingCollisionMask;
    float RingBuildingCollisionRadius = 3, RingBuildingAvoidanceBuffer = 4;

    std::vector<RingTrack> _ringTracks;
    int _playerCurrentTrack = 0;
    DESCRIBE(RingController, (Component), _cityController, _gliders, RingScorer, RingTemplate, ArrowTemplate, RingPositionOnPathSegment,
             RingMaximumHorizontalDrift, ArrowPathOffset, FlightTimePerTurn, BuildingCollisionMask, RingBuildingCollisionRadius,
             RingBuildingAvoidanceBuffer)
};

}

#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

/// Counts hits and knows how well the child dances.
class DancerLevelController : public Component {
public:
    static constexpr int TOTAL_LEVELS = 4;
    static constexpr float LEVEL_PASS_ACCURACY = 0.85f;

    /// The score of the match.
    int AllTimeHits = 0;
    /// The stars of the present track.
    int VisibleBeats = 0;
    int BeatsPerMinute = 120;
    /// From 1 to 4; it never falls.
    int CurrentLevel = 1;

    /// Of the present track, from 0 to 1.
    float Accuracy() const { return VisibleBeats > 0 ? float(successfulHitsInThisPlayTime) / float(VisibleBeats) : 0; }
    void ResetHitCount() { successfulHitsInThisPlayTime = 0; }
    void IncrementHits(int multiplier) { AllTimeHits += multiplier, ++successfulHitsInThisPlayTime; }
    void OnNewTrackCreated(int visibleBeats, int beatsPerMinute) { VisibleBeats = visibleBeats, BeatsPerMinute = beatsPerMinute; }
    /// A step up for who was good enough.
    void SetCurrentLevel() {
        if (Accuracy() >= LEVEL_PASS_ACCURACY && CurrentLevel < TOTAL_LEVELS) ++CurrentLevel;
    }

private:
    int successfulHitsInThisPlayTime = 0;
    DESCRIBE(DancerLevelController, (Component))
};

}

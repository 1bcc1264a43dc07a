#pragma once
#include <array>
#include <vector>

namespace Kelvex::Games::Dance {

/// Between questions and dancing, and before the end; in seconds.
inline constexpr float TRANSITION_TIME = 2.088f;

/// How quick and how dense a track is.
struct TrackLevel {
    /// The share of beats that carry a star.
    float BeatRatio;
    int BeatsPerMinute;
    /// Stars only on every other beat.
    bool IsWithEvenSpacing;

    static constexpr int MAX_LEVEL = 4;
    static const TrackLevel One, Two, Three, Four, Disco;
    /// From 1 to 4.
    static const TrackLevel& LevelFromNumber(int level);
};
inline constexpr float LEVEL_ONE_BEAT_RATIO = 5 / 14.0f, LEVEL_TWO_BEAT_RATIO = 6 / 14.0f, LEVEL_THREE_BEAT_RATIO = 8 / 14.0f,
                       LEVEL_FOUR_BEAT_RATIO = 10 / 14.0f, LEVEL_DISCO_BEAT_RATIO = 10 / 14.0f;
inline constexpr TrackLevel TrackLevel::One{LEVEL_ONE_BEAT_RATIO, 120, true}, TrackLevel::Two{LEVEL_TWO_BEAT_RATIO, 140, true},
    TrackLevel::Three{LEVEL_THREE_BEAT_RATIO, 140, false}, TrackLevel::Four{LEVEL_FOUR_BEAT_RATIO, 160, false},
    TrackLevel::Disco{LEVEL_DISCO_BEAT_RATIO, 180, false};

/// The beats of one dance.
struct Track {
    /// Whether each carries a star.
    std::vector<bool> Beats;
    /// How many do.
    int VisibleBeats = 0;
    int Length() const { return int(Beats.size()); }
};

namespace TrackGenerator {

/// So many stars find room on the bar.
inline constexpr int MAX_TRACK_LENGTH = 37;
constexpr bool IsEven(int i) { return i % 2 == 0; }
/// Strews the stars over so many beats. With even spacing there may be fewer than wanted.
Track Generate(int length, int desiredBeats, bool evenSpacing);

}

}

/*
 * Picks a level by its number and shuffles stars over the beats of a track.
 */
#include "games/dance/track/Track.h"

#include <algorithm>

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::Dance {

const TrackLevel& TrackLevel::LevelFromNumber(int level) {
    static constexpr std::array LEVELS{One, Two, Three, Four};
    // Any number but 1 to 4 throws.
    return LEVELS.at(std::size_t(level - 1));
}

Track TrackGenerator::Generate(int length, int desiredBeats, bool evenSpacing) {
    int step = evenSpacing ? 2 : 1;
    // Rounded up, so an odd length keeps its last even place: 5 beats with step 2 give (5 + 1) / 2
    // = 3.
    std::vector<char> stars(std::size_t((length + step - 1) / step));
    Track track{std::vector<bool>(std::size_t(length)), std::min(desiredBeats, int(stars.size()))};
    std::fill_n(stars.begin(), track.VisibleBeats, true);
    GamesFramework::Utils::RandomExtension::Shuffle(stars);
    for (std::size_t i = 0; i < stars.size(); ++i) track.Beats[i * std::size_t(step)] = stars[i];
    return track;
}

}

#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "engine/time/DateTime.h"

namespace Kelvex::Games::DressUp {
using namespace Engine;
using Avatar3D::DressUpGameCategory;

/// When a round and the announcement before it begin and end, by the local clock.
struct DressUpRoundTime {
    int themePromptNum = 0;
    DateTime themePromptTimeStart, themePromptTimeEnd;
    int roundNum = 0;
    DateTime roundTimeStart, roundTimeEnd;
};

/// What all parts of the game share: how long everything lasts, the order of themes, and which round it is.
class DressUpSettingsSO : public Component {
public:
    // Seconds
    int themeChangerPromptTimer = 5;
    /// Of a round; made from the game's length unless `ignoreCountdownClockTimer`.
    float themeActiveTimer = 30;
    bool ignoreCountdownClockTimer = false;
    int tutorialActiveTimer = 10;

    /// How many have been announced: 1 during the first round.
    int currentRound = 0;
    int totalRounds = 3;
    bool ignoreShuffleCommand = false;
    DressUpGameCategory currentTheme = DressUpGameCategory::defaultTheme;
    std::vector<DressUpGameCategory> shuffledThemes = AllThemes();
    DressUpRoundTime tutorialRoundTime;
    std::vector<DressUpRoundTime> roundTimes;

    /// Where the present theme stands in their order; -1 before the first one.
    int ThemeNumber() const { return themeNumber; }
    /// Of that number in this match, if there is one.
    std::optional<DressUpGameCategory> ThemeOf(int number) const;

    void Initialise() { currentRound = 0, themeNumber = -1; }
    /// The same order for the same seed; as names.
    std::vector<std::string> Shuffle(int seed);
    void SetEnumsToShuffledThemes() { shuffledThemes = AllThemes(); }
    /// An order that comes from elsewhere.
    void SetShuffleArray(const std::vector<std::string>& names);
    DressUpGameCategory IncrementCurrentTheme();

    /// Shares the playing time among the rounds. Gives how long the match takes with all announcements.
    int SetRoundTimesBasedOnClock(int countDown);
    /// Writes the schedule, which begins now.
    void SetTimeSync();
    struct Moment {
        int number = 0;
        float secondsLeft = 0;
        std::string phase;
    };
    /// What the schedule says of this moment.
    Moment TimeSync() const;

private:
    static std::vector<DressUpGameCategory> AllThemes();
    int themeNumber = -1;
    DESCRIBE(DressUpSettingsSO, (Component), themeChangerPromptTimer, themeActiveTimer, ignoreCountdownClockTimer, tutorialActiveTimer, totalRounds,
             ignoreShuffleCommand, shuffledThemes)
};

}

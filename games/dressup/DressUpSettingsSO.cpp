/*
 * Keeps the match's theme order and timing. Shuffle or SetShuffleArray fixes the order,
 * IncrementCurrentTheme walks through it, and ThemeOf looks a theme up by number. SetTimeSync
 * turns the durations into a chain of start and end times, which TimeSync compares with the local
 * clock.
 */
#include "games/dressup/DressUpSettingsSO.h"

#include "core/collections/EnumUtil.h"
#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::DressUp {

using namespace GamesFramework::Utils;

REGISTER_TYPE(DressUpSettingsSO)

std::vector<DressUpGameCategory> DressUpSettingsSO::AllThemes() {
    auto all = EnumUtil::GetValues<DressUpGameCategory>();
    std::erase(all, DressUpGameCategory::defaultTheme);
    return all;
}

// With three rounds only 0 to 2 name a theme, and fewer if the order is shorter; -1, before the
// first one, gives nothing.
std::optional<DressUpGameCategory> DressUpSettingsSO::ThemeOf(int number) const {
    if (number < 0 || number >= totalRounds || number >= int(shuffledThemes.size())) return {};
    return shuffledThemes[std::size_t(number)];
}

std::vector<std::string> DressUpSettingsSO::Shuffle(int seed) {
    if (!ignoreShuffleCommand) {
        // Starting from the full list makes the result depend on the seed, not on earlier
        // shuffles.
        SetEnumsToShuffledThemes();
        RandomExtension::Shuffle(shuffledThemes, seed);
    }
    std::vector<std::string> names;
    for (auto theme : shuffledThemes) names.push_back(EnumUtil::NameOf(theme));
    return names;
}

void DressUpSettingsSO::SetShuffleArray(const std::vector<std::string>& names) {
    std::vector<DressUpGameCategory> order;
    for (auto& name : names)
        for (auto theme : AllThemes())
            if (EnumUtil::NameOf(theme) == name) order.push_back(theme);
    // Unknown names are skipped; if none is known the old order stays.
    if (order.empty()) return;
    shuffledThemes = std::move(order);
    currentTheme = shuffledThemes.front();
}

DressUpGameCategory DressUpSettingsSO::IncrementCurrentTheme() {
    ++currentRound;
    // -1 becomes 0, and after the last theme it starts over at 0.
    themeNumber = themeNumber < 0 || themeNumber + 1 >= int(shuffledThemes.size()) ? 0 : themeNumber + 1;
    return currentTheme = shuffledThemes.at(std::size_t(themeNumber));
}

int DressUpSettingsSO::SetRoundTimesBasedOnClock(int countDown) {
    // Whole seconds: 240 over 3 rounds gives 80 each, 250 gives 83. Announcements come on top, so
    // 240 with 5 each returns 255.
    themeActiveTimer = totalRounds > 0 ? float(countDown / totalRounds) : 0;
    return countDown + totalRounds * themeChangerPromptTimer;
}

void DressUpSettingsSO::SetTimeSync() {
    auto after = [](DateTime time, double seconds) { return time + TimeSpan::FromSeconds(seconds); };
    auto now = DateTime::Now();
    tutorialRoundTime = {.themePromptNum = -1, .themePromptTimeStart = now, .themePromptTimeEnd = after(now, tutorialActiveTimer)};
    roundTimes.clear();
    auto begin = tutorialRoundTime.themePromptTimeEnd;
    for (int i = 0; i < totalRounds; ++i) {
        auto start = after(begin, themeChangerPromptTimer), end = after(start, themeActiveTimer);
        roundTimes.push_back({i, begin, start, i, start, end});
        // The next announcement begins where this round ends, so the schedule has no gaps.
        begin = end;
    }
}

DressUpSettingsSO::Moment DressUpSettingsSO::TimeSync() const {
    auto now = DateTime::Now();
    auto left = [&](DateTime end) { return float((end - now).TotalSeconds()); };
    // Both ends count as inside, so at a shared moment the earlier phase wins.
    auto isIn = [&](DateTime start, DateTime end) { return start <= now && now <= end; };
    auto& tutorial = tutorialRoundTime;
    if (isIn(tutorial.themePromptTimeStart, tutorial.themePromptTimeEnd)) return {-1, left(tutorial.themePromptTimeEnd), "Tutorial"};
    for (auto& round : roundTimes) {
        if (isIn(round.themePromptTimeStart, round.themePromptTimeEnd)) return {round.themePromptNum, left(round.themePromptTimeEnd), "Theme"};
        if (isIn(round.roundTimeStart, round.roundTimeEnd)) return {round.roundNum, left(round.roundTimeEnd), "Round"};
    }
    return {currentRound, 0, "failed"};
}

}

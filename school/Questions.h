#pragma once
#include <random>

#include "school/School.h"

namespace School {

/// Makes up questions in maths, English, spelling and the tables up to 12, each as the game service sends it. Level 1 suits children of
/// six, level 6 those of twelve. All that were asked are remembered by their number.
class Questions {
public:
    Json Ask(const std::string& subject, int level, bool easy);
    /// For a game: five to begin with, two of them easy, and three later on.
    Json Batch(const std::string& subject, int level, bool first);
    /// Null for a number that nobody was asked.
    const Json& Get(int id) const;

private:
    Json Maths(int level);
    Json Counting();
    Json Tables();
    Json English(int level);
    Json Spelling(int level);
    int Number(int from, int to) { return std::uniform_int_distribution(from, to)(_chance); }
    /// Mixes the options; those that repeat the right one are left out.
    Json Choice(const std::string& text, const std::string& right, std::vector<std::string> wrong);
    Json Sum(const std::string& text, int answer);
    Json Typed(const std::string& text, const std::string& answer) const;
    /// What questions can be besides sums: pictures to choose from, paw signs, a long story, few answers, decimals, and
    /// several that belong together.
    std::vector<Json> Special();
    Json Remember(Json question, bool easy, bool hasNext);

    std::mt19937 _chance{7};
    std::map<int, Json> _asked;
    /// How far the lists of English and spelling have been used, by subject and level.
    std::map<std::string, int> _used;
};

}

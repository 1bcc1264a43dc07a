#pragma once
#include "school/People.h"

namespace School {

/// What waits to be seen by somebody, and what they have seen.
class Notices {
public:
    bool Has(int person, const std::string& name) const { return _seen.contains({person, name}); }
    Answer See(Visit& visit, const std::string& name) {
        _seen.insert({Sender(visit).id, name});
        return visit.Reply({{"status", "ok"}});
    }

private:
    std::set<std::pair<int, std::string>> _seen;
};

/// What everybody can earn this week, and how far they are: each answer brings them nearer.
class Weeks {
public:
    struct Week {
        /// Empty for coins alone.
        std::string itemType, item, colour, second;
        float progress = 0;
        bool isSeen = false;
        bool IsEarned() const { return progress >= 1; }
    };
    static constexpr int number = 12;

    Week& Of(const Person& person);
    void Count(Person& person);

private:
    std::map<int, Week> _weeks;
};

}

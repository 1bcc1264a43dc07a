#pragma once
#include "school/People.h"

namespace School {

/// Who is friends with whom, and who would like to be.
class Friends {
public:
    struct Friendship {
        int id, from, to;
        bool accepted;
        bool Has(int person) const { return from == person || to == person; }
        int Other(int person) const { return from == person ? to : from; }
    };

    Friends();
    bool Are(int one, int other) const;
    std::vector<Friendship>& All() { return _all; }
    /// Refuses with 404 what is no friendship of this person.
    Friendship& Get(int id, int person);
    void Ask(int from, int to) { _all.push_back({++_next, from, to, false}); }
    /// One pupil knows everybody: for long lists.
    void InviteMany(Visit& visit, const Person& person);

private:
    std::vector<Friendship> _all;
    int _next = 40;
    bool _haveManyCome = false;
};

}

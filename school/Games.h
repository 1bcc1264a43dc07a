#pragma once
#include <set>

#include "school/People.h"

namespace School {

/// The games that are being played, and how well they went.
class Games {
public:
    struct Session {
        int player;
        std::string game, task, subject;
        /// Asked and not answered yet, in the game service's eyes.
        std::set<int> open = {};
        /// Answered to the learning server, which pays once.
        std::set<int> paid = {};
        bool begun = false, ended = false;
    };
    struct Record {
        int plays = 0, best = 0;
        std::string lastPlayed, bestSince;
    };

    std::string Start(Session session);
    /// Refuses with 404 for a token that was never given out.
    Session& Get(const std::string& token);
    /// By player. A few have played every game before.
    std::map<int, Record>& RecordsOf(const std::string& game);
    /// The games of the content, and whether less is better in them.
    const std::map<std::string, bool>& Known(const std::string& content);

private:
    std::map<std::string, std::map<int, Record>> _records;
    std::optional<std::map<std::string, bool>> _known;
    std::map<std::string, Session> _sessions;
};

}

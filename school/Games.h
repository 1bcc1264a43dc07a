#pragma once
#include <set>

#include "engine/maths/Maths.h"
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

    /// What a game's own content says about it.
    struct Facts {
        bool lessIsBetter = false;
        /// Where the game selector shows it.
        std::string category = "simple";
        /// What others have reached: worth beating, and hard to beat.
        Engine::Int2 usual{20, 116};
        /// Only staff are offered it.
        bool isExample = false;
    };

    std::string Start(Session session);
    /// Refuses with 404 for a token that was never given out.
    Session& Get(const std::string& token);
    /// By player. A few have played every game before.
    std::map<int, Record>& RecordsOf(const Visit& visit, const std::string& game);
    /// The games of the content, by id.
    const std::map<std::string, Facts>& Known(const Visit& visit);

private:
    std::map<std::string, std::map<int, Record>> _records;
    std::optional<std::map<std::string, Facts>> _known;
    std::map<std::string, Session> _sessions;
};

}

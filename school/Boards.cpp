// Challenges, competitions and contests, and who leads in them.
#include "school/People.h"
#include "school/Tasks.h"

namespace School {

namespace {

/// The class, and what each of them has collected this week.
constexpr int classmates[] = {101, 102, 103, 104, 105, 106};
// Derives steady points from the id alone, so each request sees the same board. The product comes
// first, then the remainder: 101 gives 707 % 23 = 17 and so 27 points. Results lie between 10 and
// 32, never at 0.
int PointsOf(int id) { return 10 + id * 7 % 23; }

struct Place {
    std::string name, team;
    int score;
    bool me;
};

// Works on its own copy, so the caller's list keeps its order. Equal scores stay in the order they
// were put in, because the sort is stable.
std::vector<Place> Ranked(std::vector<Place> places) {
    std::stable_sort(places.begin(), places.end(), [](auto& a, auto& b) { return a.score > b.score; });
    return places;
}

// A milestone that gives an item, with a factor of 1. Bonus has the same keys, but raises the
// factor and leaves the item fields empty.
Json Gift(int points, const char* code, int reward, bool seen = false) {
    return {{"type", "gift"}, {"points", points}, {"factor", 1}, {"item_code", code}, {"item_type", "World::Item"},
            {"reward_id", reward}, {"seen", seen}};
}
Json Bonus(int points, int factor, int reward) {
    return {{"type", "multiplier"}, {"points", points}, {"factor", factor}, {"item_code", ""}, {"item_type", ""},
            {"reward_id", reward}, {"seen", false}};
}

/// Children of other schools who lead in contests.
const Place others[] = {{"Ffion T", "Ysgol y Garreg", 41, false}, {"Omar S", "Hillside School", 38, false}};

// ContestOf and CompetitionOf hand these ids out as texts. The competition route compares its id
// with teamCompetition to choose the kind of board.
constexpr int competition = 31, teamCompetition = 32, contest = 12, lastContest = 11;

}

// Adds one for each classmate with strictly more points, so equals share the better place. The
// person's own id is left out, since PointsOf would set a second score against the real one. With
// 14 points, 101 comes after 103, 104, 105 and 106 (18, 25, 32 and 16) and is fifth.
int PlaceInClass(const Person& person, int score) {
    int place = 1;
    for (int id : classmates) place += id != person.id && PointsOf(id) > score;
    return place;
}

Json ChallengeOf(const Person& person, const std::string& id) {
    // Three states: nothing done, a few right, and 19, one short of the target. questions_answered
    // adds half of that, rounded down: 19 gives 28 and 4 gives 6.
    int right = person.login == "sa12" ? 0 : person.login == "zara" ? 19 : 4;
    bool sums = person.login == "zara";
    return Task(id, "Challenge", sums ? "maths" : "spelling", sums ? "Sum Star" : "Spelling Star", "Twenty right answers", 5,
                {{"target", 20}, {"correct_count", right}, {"questions_answered", right + right / 2},
                 {"completion_metric", "correct_count"}, {"reward", 50}});
}

Json CompetitionOf(const Person& person) {
    bool teams = person.login == "gwen";
    int score = person.login == "sa12" ? 0 : 14;
    return Task(std::to_string(teams ? teamCompetition : competition), "Competition", "english", teams ? "Draig neu Eryr?" : "Willow Cup",
                "Who collects the most points?", 4,
                {{"has_teams", teams}, {"rank", teams ? 1 : PlaceInClass(person, score)}, {"score", score}});
}

Json ContestOf(const Person& person) {
    struct Side {
        int answered, right;
        bool isOver;
    };
    static constexpr Side usual = {12, 9, false};
    static const std::map<std::string, Side> sides = {{"noah", {41, 34, false}}, {"le34", {100, 87, true}}, {"sa12", {0, 0, false}}};
    auto found = sides.find(person.login);
    auto& side = found == sides.end() ? usual : found->second;
    // Who has nothing right gets 0, outside the ranking. Otherwise the leaders of other schools
    // are added to the place in class: a classmate with 9 right is behind the five others and both
    // leaders, which makes 8.
    int place = side.right ? PlaceInClass(person, side.right) : 0;
    for (auto& other : others) place += side.right && other.score > side.right;
    // The seen flags follow the progress: with 34 right the trophy at 8 points is seen and the
    // telescope at 30 is not, while with 9 right the trophy is still new.
    return Task(std::to_string(side.isOver ? lastContest : contest), "contest", "maths", side.isOver ? "Autumn Contest" : "Winter Contest",
                "All schools together", side.isOver ? -1 : 6,
                {{"target", 100},
                 {"personal", {{"questions_attempted", side.answered}, {"correct_answers", side.right},
                               {"questions_remaining", 100 - side.answered}, {"score", double(side.right)}, {"rank_numeric", place}}},
                 {"team", {{"name", "Willow Primary School"}, {"score", 8.5}, {"total_answers", 240}, {"rank_numeric", 3}}},
                 {"milestones", Json::array({Gift(8, "Golden Trophy", 1, side.right > 30), Gift(30, "Telescope", 2, side.isOver),
                                             Bonus(50, 2, 3), Bonus(75, 3, 4), Gift(100, "Space Wallpaper", 5)})},
                 {"code", "winter"}});
}

ROUTE("GET", "/api/competitions/{id}", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& people = visit.Part<People>();
    bool teams = visit.Number("id") == teamCompetition;
    auto* task = visit.Part<Tasks>().Find(person, visit.Text("id"));
    // The learner's own points come from the task, so the board agrees with the score given there.
    // Without a task, PointsOf serves for the learner too.
    auto pointsOf = [&](int id) { return id == person.id && task ? (*task)["score"].get<int>() : PointsOf(id); };
    Json board = Json::array();
    if (teams) {
        for (auto* name : {"Draig", "Eryr"}) {
            Json members = Json::array();
            int score = 0;
            // Odd ids play for Draig, even ones for Eryr. With PointsOf for everybody this makes
            // 27 + 18 + 32 = 77 against 11 + 25 + 16 = 52.
            for (int id : classmates)
                if (id % 2 == (name[0] == 'D')) {
                    members.push_back({{"user_id", id}, {"name", people.Get(id).firstName}, {"score", pointsOf(id)}});
                    score += pointsOf(id);
                }
            board.push_back({{"score", double(score)}, {"name", name}, {"rank", board.size() + 1}, {"participants", members}});
        }
    } else {
        std::vector<Place> places;
        // By the names that the app greets them with.
        for (int id : classmates) places.push_back({people.Get(id).firstName, "", pointsOf(id), id == person.id});
        // A learner without points is left off. Ranks have no gaps, because they count the rows
        // already on the board.
        for (auto& place : Ranked(places))
            if (place.score > 0)
                board.push_back({{"score", double(place.score)}, {"name", place.name}, {"rank", board.size() + 1}, {"participants", Json::array()}});
    }
    return visit.Reply({{"team_based", teams}, {"leaderboard", board}});
})

ROUTE("GET", "/api/student/contest/leaderboard/{kind}", [](Visit& visit) {
    auto& person = Sender(visit);
    auto kind = visit.Text("kind");
    bool local = visit.Text("scope") == "local";
    std::vector<Place> places;
    if (kind == "school") {
        // With 85 points it stands third behind 102 and 97, which agrees with the team's
        // rank_numeric in ContestOf.
        places = {{"Willow Primary School", "", 85, true}};
        if (!local)
            places.insert(places.end(), {{"Ysgol y Garreg", "", 102, false}, {"St Anne's", "", 97, false}, {"Hillside School", "", 81, false},
                                         {"Riverbank Primary", "", 78, false}, {"Oak Lane School", "", 66, false}});
    } else {
        auto* task = visit.Part<Tasks>().Find(person, visit.Text("id"));
        for (int id : classmates) {
            bool me = id == person.id;
            int score = me && task ? (*task)["personal"]["correct_answers"].get<int>() : PointsOf(id);
            if (score > 0) places.push_back({visit.Part<People>().Get(id).screenName, "Willow Primary School", score, me});
        }
        if (!local) places.insert(places.end(), std::begin(others), std::end(others));
    }
    Json board = Json::array();
    int number = 0;
    for (auto& place : Ranked(places)) {
        // Counts skipped rows too, so the learner's row keeps its true position.
        ++number;
        // Of the children it shows the first three and the learner; a gap lies between.
        if (number > 3 && !place.me && kind == "student") continue;
        // Position -2 marks the gap. It is needed from the fifth place on, since the fourth
        // follows the third directly: a learner in place 8 gets the rows 1, 2, 3, -2 and 8.
        if (place.me && number > 4 && kind == "student") board.push_back({{"position_numeric", -2}, {"name", ""}, {"score", ""}, {"me", false}, {"team_name", ""}, {"daily_winner", false}});
        board.push_back({{"position_numeric", number},
                         {"name", place.name},
                         {"score", std::to_string(place.score)},
                         {"me", place.me},
                         {"team_name", place.team},
                         {"daily_winner", kind == "daily" && number == 1}});
    }
    return visit.Reply({{"leaderboard", board}});
})

ROUTE("PUT", "/api/contest_rewards/{id}/mark_seen", [](Visit& visit) {
    for (auto& task : visit.Part<Tasks>().Of(Sender(visit))) {
        // Asking a task for a missing key with [] would add that key with null, so tasks without
        // milestones are passed over first.
        if (!task.contains("milestones")) continue;
        for (auto& milestone : task["milestones"])
            if (milestone["reward_id"] == visit.Number("id")) {
                milestone["seen"] = true;
                return visit.Reply({{"status", "ok"}});
            }
    }
    return visit.Refuse(404);
})

}

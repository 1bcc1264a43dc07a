// Who leads in competitions and contests.
#include "school/People.h"
#include "school/Tasks.h"

namespace School {

namespace {

struct Place {
    std::string name, team;
    int score;
    bool me;
};

/// Learners of the school with what they have scored this week.
std::vector<Place> Learners(Visit& visit, const Person& person) {
    std::vector<Place> places;
    for (auto& other : visit.Part<People>().All())
        if (other->type == "Student" && other->schoolCode == "willow")
            places.push_back({other->screenName, "Willow Primary School", 10 + other->id * 7 % 23, other.get() == &person});
    return places;
}

std::vector<Place> Ranked(std::vector<Place> places) {
    std::stable_sort(places.begin(), places.end(), [](auto& a, auto& b) { return a.score > b.score; });
    return places;
}

}

ROUTE("GET", "/api/competitions/{id}", [](Visit& visit) {
    auto& person = Sender(visit);
    Json board = Json::array();
    for (auto& place : Ranked(Learners(visit, person)))
        board.push_back({{"score", double(place.score)}, {"name", place.name}, {"rank", board.size() + 1},
                         {"participants", Json::array()}});
    return visit.Reply({{"team_based", false}, {"leaderboard", board}});
})

ROUTE("GET", "/api/student/contest/leaderboard/{kind}", [](Visit& visit) {
    auto& person = Sender(visit);
    auto kind = visit.Text("kind");
    bool local = visit.Text("scope") == "local";
    std::vector<Place> places;
    if (kind == "school") {
        places = {{"Willow Primary School", "", 85, true}};
        if (!local)
            for (auto* name : {"Hillside School", "Ysgol y Garreg", "St Anne's", "Riverbank Primary", "Oak Lane School"})
                places.push_back({name, "", 60 + int(std::string_view(name).size()) * 3, false});
    } else {
        places = Learners(visit, person);
        if (!local) places.insert(places.end(), {{"Ffion T", "Ysgol y Garreg", 41, false}, {"Omar S", "Hillside School", 38, false}});
    }
    Json board = Json::array();
    int number = 0;
    for (auto& place : Ranked(places)) {
        ++number;
        // A long list shows the first three and the learner; a gap lies between.
        if (number > 3 && !place.me && kind != "daily") continue;
        if (place.me && number > 4 && kind != "daily") board.push_back({{"position_numeric", -2}, {"name", ""}, {"score", ""}, {"me", false}, {"team_name", ""}, {"daily_winner", false}});
        board.push_back({{"position_numeric", number},
                         {"name", place.name},
                         {"score", std::to_string(place.score)},
                         {"me", place.me},
                         {"team_name", place.team},
                         {"daily_winner", kind == "daily" && number == 1}});
    }
    return visit.Reply({{"leaderboard", board}});
})

}

// What is left of tasks afterwards.
#include <algorithm>
#include <numeric>
#include <ranges>

#include "school/People.h"

namespace School {

namespace {

// Makes up a pupil's past tasks from a small table and stores none of them. A task is only an
// index: the remainder by the table's length gives its kind, each further round makes it 30 days
// older, and firstId is added for the id that the app sees. CountFor says how many a pupil has,
// TasksOf orders them for the paged list, and PastTask leads from an id back to the kind for the
// other routes.
struct Past {
    const char *type, *title, *subject;
    /// Days since its end; below 0 it still runs.
    int days, answered, correct, target, place = 0;
};

/// One of each that can happen. Of the last kind the app knows nothing.
constexpr Past kinds[] = {{"assessment", "Autumn Test", "maths", 4, 20, 16, 20},
                          {"challenge", "Fifty Sums", "maths", 9, 50, 43, 50},
                          {"competition", "Harvest Cup", "english", 16, 30, 21, 0, 2},
                          {"contest", "Autumn Contest", "maths", 30, 80, 61, 100},
                          {"assessment", "First Steps", "spelling", 45, 6, 5, 10},
                          {"assessment", "Snow Day Quiz", "grammar", 50, 0, 0, 10},
                          {"assessment", "Easy Peasy", "maths", 60, 10, 10, 10},
                          {"assessment", "Friday Quiz", "maths", -2, 10, 7, 10},
                          {"competition", "House Cup", "maths", 90, 12, 6, 0, 4},
                          {"challenge", "Ten Words", "spelling", 400, 1, 1, 10},
                          {"quest", "Treasure Quest", "maths", 500, 3, 3, 3}};
// With 11 kinds the first round has ids 901 to 911. A longer past goes on from 912, which is the
// first kind again.
constexpr int kindCount = int(std::size(kinds)), firstId = 901;

/// One learner of the class has none, one has exactly a page, and one has been at it for years.
int CountFor(const Person& person) {
    // Anybody not named here has one of each kind.
    return person.login == "sa12" ? 0 : person.login == "mia" ? 10 : person.login == "zara" ? 230 : kindCount;
}

/// Days since it was set; what repeats lies a month apart.
int AgeOf(int index) { return std::abs(kinds[index % kindCount].days) + index / kindCount * 30; }

/// The newest first.
std::vector<int> TasksOf(const Person& person) {
    std::vector<int> all(CountFor(person));
    std::iota(all.begin(), all.end(), 0);
    // Sorted by AgeOf: index 7 is 2 days old and comes before index 0 with 4, while index 12 is 9
    // + 30 = 39 days old. Being stable, it keeps equal ages in the order of their index, so pages
    // neither repeat nor miss a task.
    std::ranges::stable_sort(all, {}, AgeOf);
    return all;
}

const Past& PastTask(Visit& visit) {
    int index = visit.Number("id") - firstId;
    // The limit is the sender's own count, so 912 is found for zara with 230 tasks but gives 404
    // for a pupil with 11.
    if (index < 0 || index >= CountFor(Sender(visit))) throw Answer{404, R"({"error": "no such activity"})"};
    return kinds[index % kindCount];
}

}

ROUTE("GET", "/api/past_activities", [](Visit& visit) {
    auto& person = Sender(visit);
    constexpr int page = 10;
    Json list = Json::array();
    // Pages count from 1, and anything lower is taken as 1. Page 3 skips 20 tasks, and a page past
    // the end gives an empty list.
    for (int i : TasksOf(person) | std::views::drop((std::max(visit.Number("page"), 1) - 1) * page) | std::views::take(page)) {
        auto& task = kinds[i % kindCount];
        list.push_back({{"id", firstId + i}, {"type", task.type}, {"title", task.title}, {"date", Date(-AgeOf(i))},
                        {"subject", task.subject}});
    }
    return visit.Reply(list);
})
ROUTE("GET", "/api/past_activities/{id}", [](Visit& visit) {
    auto& task = PastTask(visit);
    std::string type = task.type;
    // A task that still runs has negative days: the Friday Quiz with -2 ends at Date(2), ahead of
    // today, while its date is Date(-2). Accuracy is 16 / 20 = 0.8 for the Autumn Test, and null
    // when nothing was answered, which avoids dividing by zero.
    Json details = {{"title", task.title},
                    {"set_by", "Ms Patel"},
                    {"subject", task.subject},
                    {"end_date", Date(-task.days)},
                    {"date", Date(-std::abs(task.days))},
                    {"questions_answered", task.answered},
                    {"correct_answers", task.correct},
                    {"accuracy", task.answered ? Json(double(task.correct) / task.answered) : Json()}};
    // Both metrics occur: Fifty Sums counts attempts, Ten Words with its single answer counts
    // correct ones.
    if (type == "challenge") details["metric"] = task.answered > 1 ? "attempt_count" : "correct_count";
    // A competition has a place and no target; the others have a target and are completed once
    // that many are answered, right or wrong: 20 of 20 is, 6 of 10 is not.
    if (type == "competition") details.update({{"scope", task.place == 2 ? "class" : "team"}, {"position_numeric", task.place}});
    else details.update({{"target", task.target}, {"completed", task.answered >= task.target}});
    return visit.Reply(details);
})
ROUTE("GET", "/api/student/contest", [](Visit& visit) {
    // Here the id comes in the query, so it is copied to the places of the path before PastTask
    // asks for it.
    visit.places["id"] = visit.query["id"];
    auto& task = PastTask(visit);
    return visit.Reply({{"id", visit.Number("id")}, {"code", "autumn"}, {"title", task.title}, {"attempt_count", task.answered},
                        {"correct_count", task.correct}, {"speed", 6.5}, {"questions_remaining", task.target - task.answered},
                        {"time_remaining", 0.0}});
})
ROUTE("GET", "/api/assessments/{id}/corrections", [](Visit& visit) {
    auto& task = PastTask(visit);
    Json corrections = Json::array();
    // One correction for each wrong answer: 20 - 16 gives four, and a task without mistakes gives
    // an empty list.
    for (int i = 0; i < task.answered - task.correct; ++i) {
        bool spelt = std::string(task.subject) == "spelling";
        // Sums start at 6 × 7 with 42 as the correct answer and 45, 3 too many, as the given one.
        // Spelling has no body and repeats the same word.
        corrections.push_back({{"position", i + 1},
                               {"body", spelt ? "" : std::to_string(6 + i) + " × 7 ="},
                               {"presentation_type", spelt ? "cover" : "multiple_choice"},
                               {"correct_answer", spelt ? "knight" : std::to_string((6 + i) * 7)},
                               {"given_answer", spelt ? "nite" : std::to_string((6 + i) * 7 + 3)}});
    }
    return visit.Reply({{"corrections", corrections}});
})

}

#pragma once
#include "school/People.h"

namespace School {

/// What somebody's guessing has led to: the state of their tasks, and the notice that tells of it.
struct Sanction {
    std::string state = "free", notice;
};
Sanction SanctionOf(const Person& person);

/// What every task has. One that was set begins two days ago, and ends after so many days.
Json Task(const std::string& id, const char* type, const char* subject, const char* title, const char* description,
          double days, Json more = Json::object());

// Those in which children measure themselves: each learner of the class finds another side of them.
Json ChallengeOf(const Person& person, const std::string& id);
Json CompetitionOf(const Person& person);
Json ContestOf(const Person& person);
/// Among the class, with so many points.
int PlaceInClass(const Person& person, int score);

/// What teachers have set for everybody to work on, and how far they have got.
class Tasks {
public:
    /// One questions' paper: an assessment or a check of the tables.
    struct Paper {
        Json questions = Json::array();
        /// From the place in the paper to what was answered.
        std::map<int, std::string> answers;
        /// What came out of it; null until it is handed in.
        Json results;
        bool IsHandedIn() const { return !results.is_null(); }
    };

    /// The tasks of somebody, as the app lists them.
    Json& Of(const Person& person);
    /// The same without the papers that were handed in.
    Json OpenTo(const Person& person);
    /// Null when there is no such task.
    Json* Find(const Person& person, const std::string& id);
    /// An answer in a game counts for the task that it was started from.
    void Count(Person& person, const std::string& task, bool correct);
    Paper& PaperOf(Visit& visit, const Person& person, const std::string& task);

private:
    std::map<int, Json> _tasks;
    std::map<std::pair<int, std::string>, Paper> _papers;
};

}

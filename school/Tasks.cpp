// Tasks and assessments.
#include "school/Tasks.h"

#include "school/Gifts.h"
#include "school/Questions.h"

namespace School {

namespace {

/// Each learner of the class has another kind.
Json Assessment(const std::string& id, const Person& person) {
    struct Kind {
        const char *title, *subject, *subtype;
        int answered, secondsTaken;
        bool hidesTimer, hasExtraKeys;
    };
    // For learners who are not in the list below. Both are static, so the reference taken to one
    // of them stays valid.
    static constexpr Kind fresh = {"Friday Quiz", "maths", "standard", 0, 0, false, true};
    static const std::map<std::string, Kind> kinds = {
        {"mia", {"Friday Quiz", "maths", "standard", 5, 400, false, true}},
        {"gwen", {"Friday Quiz", "maths", "standard", 10, 700, false, true}},
        {"noah", {"Spelling Test", "spelling", "standard", 0, 0, true, true}},
        {"zara", {"Warm-up", "maths", "pretest", 0, 0, false, true}},
        {"le34", {"Where Are You?", "maths", "diagnostic", 0, 0, false, false}},
    };
    auto found = kinds.find(person.login);
    auto& kind = found == kinds.end() ? fresh : found->second;
    // The 5 coins and the bonus of 20 are only shown to the app; HandIn pays by its own numbers,
    // which must be kept equal to these.
    return Task(id, "Assessment", kind.subject, kind.title, "Ten questions about this week", 3,
                {{"hide_timer", kind.hidesTimer}, {"time_allowed", 900}, {"time_taken", kind.secondsTaken},
                 {"total_questions", 10}, {"questions_answered", kind.answered}, {"coins_per_correct_answer", 5},
                 {"bonus_coins_for_completion", 20}, {"subtype", kind.subtype},
                 {"expanded_fte_keyboard", kind.hasExtraKeys}});
}

/// A challenge that has given its coins. One may go on with it.
bool IsReached(const Json& task) { return task["type"] == "Challenge" && task["correct_count"] >= task["target"]; }

}

Json Task(const std::string& id, const char* type, const char* subject, const char* title, const char* description,
          double days, Json more) {
    // `days` is the time until the end; 0 means a task without dates. The start is at least two
    // days back: 3 or 10 days give -2, and 1 day gives -4.
    Json task = {{"id", id},
                 {"type", type},
                 {"subject", subject},
                 {"title", title},
                 {"description", description},
                 {"start", days != 0 ? Date(std::min(-2.0, days - 5)) : ""},
                 {"end", days != 0 ? Date(days) : ""},
                 {"sanction_state", "free"}};
    // Merged last, so a key in `more` replaces one set above.
    task.update(more);
    return task;
}

Sanction SanctionOf(const Person& person) {
    static const std::map<std::string, Sanction> guessers = {
        {"mia", {"free", "warning_free"}},         {"gwen", {"warning", "free_warning"}},
        {"noah", {"sanction", "warning_sanction"}}, {"zara", {"sanction", "sanction_sanction"}},
        {"le34", {"warning", "sanction_warning"}}};
    auto found = guessers.find(person.login);
    if (found == guessers.end()) return {};
    // For mia this gives "sanction_state_transition_warning_free". Learners who are not listed get
    // a default Sanction.
    return {found->second.state, "sanction_state_transition_" + found->second.notice};
}

// Builds a person's tasks at the first call and returns the same list afterwards, so scores
// written into it last as long as the school runs.
Json& Tasks::Of(const Person& person) {
    auto [tasks, isNew] = _tasks.try_emplace(person.id);
    if (!isNew) return tasks->second;
    // Person 101 gets 1011, 1012 and 1013. Numbers must stay below 10, or they would run into
    // those of the next person.
    auto own = [&](int number) { return std::to_string(person.id * 10 + number); };
    auto& list = tasks->second = Json::array();
    // Others, such as parents and teachers, get only the training and the tables.
    if (person.type == "Student") {
        list.push_back(Assessment(own(1), person));
        list.push_back(Task(own(2), "MTCAssessment", "maths", "Tables Check", "Twenty-five quick tables", 10,
                            {{"total_questions", 25}}));
        list.push_back(ChallengeOf(person, own(3)));
        list.push_back(CompetitionOf(person));
        list.push_back(ContestOf(person));
    }
    list.push_back(Task("training:maths", "training", "maths", "Maths", "Practise what suits you best", 0));
    list.push_back(Task("training:english", "training", "english", "English", "Words and sentences", 0));
    list.push_back(Task("training:spelling", "training", "spelling", "Spelling", "Words to learn", 0));
    // Gives ids such as "tables:maths:times" with the type "tables:times". The temporary string
    // behind c_str lives until Task has copied it.
    for (auto* kind : {"addition", "subtraction", "times", "division"})
        list.push_back(Task("tables:maths:" + std::string(kind), ("tables:" + std::string(kind)).c_str(), "maths",
                            "Tables", "Quick sums", 0));
    // Replaces the "free" that Task has put in, so all of a learner's tasks show the same state.
    for (auto& task : list) task["sanction_state"] = SanctionOf(person).state;
    // What they find first.
    static const std::map<std::string, std::string> first = {{"sa12", "Challenge"}, {"mia", "training"}, {"gwen", "Competition"},
                                                             {"noah", "contest"}, {"zara", "Challenge"}, {"le34", "contest"}};
    // Tasks of that type move to the front; the order is otherwise kept, so for mia the three
    // trainings come first, maths leading.
    if (auto type = first.find(person.login); type != first.end())
        std::stable_partition(list.begin(), list.end(), [&](auto& task) { return task["type"] == type->second; });
    return list;
}

// Returns copies of the tasks whose paper has not been handed in. Reached challenges go to the end
// but stay open, since one may go on with them.
Json Tasks::OpenTo(const Person& person) {
    Json open = Json::array();
    for (auto& task : Of(person)) {
        auto paper = _papers.find({person.id, task["id"]});
        if (paper == _papers.end() || !paper->second.IsHandedIn()) open.push_back(task);
    }
    // The first one is the next task: not what is done already.
    std::stable_partition(open.begin(), open.end(), [](auto& task) { return !IsReached(task); });
    return open;
}

// Searches the person's own list and returns a pointer into it, so changes through it are kept.
// Null when the person has no such task.
Json* Tasks::Find(const Person& person, const std::string& id) {
    for (auto& task : Of(person))
        if (task["id"] == id) return &task;
    return nullptr;
}

// Counts one answer towards a challenge, competition or contest. An unknown id and other types are
// passed over; papers are counted by Keep and HandIn instead.
void Tasks::Count(Person& person, const std::string& id, bool correct) {
    auto* task = Find(person, id);
    if (!task) return;
    auto& type = (*task)["type"].get_ref<const std::string&>();
    auto add = [](Json& number, int more) { number = number.get<int>() + more; };
    if (type == "Challenge") {
        // Compared before and after, so the reward is paid only by the answer that reaches the
        // target: with a target of 20 the twentieth right one pays, the twenty-first does not.
        bool was = IsReached(*task);
        add((*task)["questions_answered"], 1);
        add((*task)["correct_count"], correct);
        if (!was && IsReached(*task)) MoveCoins(person, (*task)["reward"], "challenge", "challenge_completed");
    } else if (type == "Competition") {
        add((*task)["score"], correct);
        // Ranks a pupil against the class by the new score, so the score must be added first. With
        // teams the rank is left alone.
        if (!(*task)["has_teams"]) (*task)["rank"] = PlaceInClass(person, (*task)["score"]);
    } else if (type == "contest") {
        auto& own = (*task)["personal"];
        add(own["questions_attempted"], 1);
        add(own["correct_answers"], correct);
        // Stops at 0, though further answers still count as attempted and can add to the score.
        own["questions_remaining"] = std::max(0, own["questions_remaining"].get<int>() - 1);
        own["score"] = own["score"].get<double>() + correct;
    }
}

Tasks::Paper& Tasks::PaperOf(Visit& visit, const Person& person, const std::string& id) {
    auto* task = Find(person, id);
    // Having "total_questions" is what makes a task a paper; trainings, for example, are refused
    // here with 404 by the thrown Answer.
    if (!task || !task->contains("total_questions")) throw Answer{404, R"({"error": "no such assessment"})"};
    auto& paper = _papers[{person.id, id}];
    // Must be read before the loop fills the paper. Only a new one gets the earlier answers, all
    // of them right: gwen starts with 10 of 10, and handing in at once brings her 10 * 5 + 20 = 70
    // coins.
    bool isNew = paper.questions.empty();
    while (paper.questions.size() < (*task)["total_questions"]) {
        // A paper mixes subjects; a check of the tables has nothing else.
        static constexpr const char* subjects[] = {"maths", "maths", "english"};
        bool tables = (*task)["type"] == "MTCAssessment", words = (*task)["subject"] == "spelling";
        // Places 0 and 1 are maths, 2 is English, and so on in turn: a paper of ten has seven in
        // maths and three in English, at places 2, 5 and 8.
        auto subject = tables ? "tables" : words ? "spelling" : subjects[paper.questions.size() % 3];
        paper.questions.push_back(visit.Part<Questions>().Ask(subject, person.level, false));
    }
    // What was answered at an earlier visit.
    for (int place = 0; isNew && place < task->value("questions_answered", 0); ++place)
        paper.answers[place] = paper.questions[std::size_t(place)]["answer"];
    return paper;
}

namespace {

Answer PaperQuestions(Visit& visit) {
    auto& person = Sender(visit);
    Json questions = Json::array();
    // PaperOf makes the questions at the first call and keeps them, so asking again shows the same
    // paper. The right answer is not sent: options go out with their body alone, and typed
    // questions without options.
    for (auto& question : visit.Part<Tasks>().PaperOf(visit, person, visit.Text("id")).questions) {
        bool typed = question["presentationType"] == "free_text";
        Json options = Json::array();
        for (auto& answer : question["answers"]) options.push_back({{"body", answer["body"]}});
        questions.push_back({{"question_id", question["id"]},
                             {"body", question["textNoAnswer"]},
                             {"audio_path", question["audioPath"]},
                             {"presentation_type", typed ? Json("free_text_tests") : question["presentationType"]},
                             {"step_key", "willow-" + std::to_string(person.level)},
                             {"answers", typed ? Json::array() : options}});
    }
    return visit.Reply({{"questions", questions}});
}

/// Keeps the answers that came; each names its place in the paper. What was handed in stays as it is.
Tasks::Paper& Keep(Visit& visit, const Person& person) {
    auto sent = visit.Sent();
    auto& paper = visit.Part<Tasks>().PaperOf(visit, person, visit.Text("id"));
    if (paper.IsHandedIn()) return paper;
    for (auto& answer : sent.value("answers", Json::array())) {
        // An answer without a place gets -1 and is dropped, as is one beyond the paper. A later
        // answer to the same place replaces the earlier one.
        int place = answer.value("question_id", -1);
        if (place >= 0 && place < int(paper.questions.size())) paper.answers[place] = answer.value("answer", "");
    }
    // Not null: PaperOf has already thrown if the person has no such task.
    auto& task = *visit.Part<Tasks>().Find(person, visit.Text("id"));
    // A tables check has no such count, so its task stays unchanged. The size counts places, so a
    // draft sent twice does not count twice.
    if (task.contains("questions_answered")) {
        task["questions_answered"] = paper.answers.size();
        task["time_taken"] = sent.value("time_taken", 0);
    }
    return paper;
}

/// Handed in twice, because the reply was lost, it has the same results and pays once.
Answer HandIn(Visit& visit) {
    auto& person = Sender(visit);
    // Takes in the answers sent along before marking, so a submission needs no draft before it.
    auto& paper = Keep(visit, person);
    if (!paper.IsHandedIn()) {
        int correct = 0;
        // The answer must equal the right one exactly. Places left empty are not in the map and
        // earn nothing.
        for (auto& [place, answer] : paper.answers) correct += paper.questions[std::size_t(place)]["answer"] == answer;
        // Ten answered with eight right give 8 * 5 + 20 = 60. Nine answered, all right, give 45:
        // the bonus is for answering all, not for being right.
        int coins = correct * 5 + (paper.answers.size() == paper.questions.size() ? 20 : 0);
        if (coins) MoveCoins(person, coins, "assessment", "assessment_completed");
        // Kept in the paper, so that a second submission is answered from here, without marking or
        // paying again.
        paper.results = {{"total_questions_in_assessment", paper.questions.size()},
                         {"total_questions_attempted", paper.answers.size()},
                         {"total_questions_correct", correct},
                         {"total_coins_awarded", coins}};
        auto& task = *visit.Part<Tasks>().Find(person, visit.Text("id"));
        if (task.value("subtype", "") == "diagnostic") person.diagnosticTest = Date(0).substr(0, 10);
    }
    return visit.Reply({{"results", paper.results}});
}

/// Who has got far enough in a contest has its presents.
void GivePrizes(Visit& visit, Person& person) {
    // Runs each time the app asks for its tasks, so Award is called again for milestones reached
    // earlier, with the same "contest" name and reward id each time.
    for (auto& task : visit.Part<Tasks>().Of(person))
        for (auto& milestone : task.value("milestones", Json::array()))
            if (milestone["type"] == "gift" && task["personal"]["correct_answers"] >= milestone["points"])
                visit.Part<Gifts>().Award(visit, person, "contest " + milestone["reward_id"].dump(), milestone["item_type"],
                                          {milestone["item_code"], "", ""});
}

}

ROUTE("GET", "/api/activities/available", [](Visit& visit) {
    auto& person = Sender(visit);
    // Prizes come first, so a present earned since the last look is given by the time the app has
    // its list.
    GivePrizes(visit, person);
    return visit.Reply({{"activities", visit.Part<Tasks>().OpenTo(person)}});
})
ROUTE("GET", "/api/activities/{id}", [](Visit& visit) {
    auto& person = Sender(visit);
    // Looks through all the person's tasks, so one that is handed in and gone from the list above
    // can still be asked for.
    auto* task = visit.Part<Tasks>().Find(person, visit.Text("id"));
    return task ? visit.Reply(*task) : visit.Refuse(404);
})

ROUTE("GET", "/api/assessments/{id}/questions", PaperQuestions)
ROUTE("GET", "/api/multiplication_tables_checks/{id}/questions", PaperQuestions)
ROUTE("GET", "/api/assessments/{id}/answers", [](Visit& visit) {
    auto& person = Sender(visit);
    Json answers = Json::array();
    // Here question_id is the place in the paper, as Keep expects it, not the question's own id
    // that PaperQuestions sends.
    for (auto& [place, answer] : visit.Part<Tasks>().PaperOf(visit, person, visit.Text("id")).answers)
        answers.push_back({{"question_id", place}, {"answer", answer}});
    return visit.Reply({{"answers", answers}});
})
ROUTE("POST", "/api/assessments/{id}/drafts", [](Visit& visit) {
    // Saves without marking: no coins move, and the paper stays open for more answers.
    Keep(visit, Sender(visit));
    return visit.Reply({{"status", "ok"}});
})
ROUTE("POST", "/api/assessments/{id}/submissions", HandIn)
ROUTE("POST", "/api/multiplication_tables_checks/{id}/submissions", HandIn)

}

// What the hub shows: progress, notices and rewards.
#include "school/People.h"
#include "school/Tasks.h"

namespace School {

namespace {

struct Skill {
    const char *ref, *text;
};
constexpr Skill skills[] = {{"maths.add.20", "Add numbers up to 20"},
                            {"maths.tables.5", "Know the 5 times table"},
                            {"maths.fractions.quarter", "Find a quarter of an amount"},
                            {"english.verbs.past", "Use verbs in the past tense"},
                            {"english.plurals", "Write plurals"},
                            {"spelling.silent", "Spell words with silent letters"}};

std::string Describe(const std::string& ref) {
    for (auto& skill : skills)
        if (skill.ref == ref) return skill.text;
    return "";
}

/// What waits to be seen by somebody, and what they have seen.
struct Notices {
    std::set<std::pair<int, std::string>> seen;
    bool Has(int person, const std::string& name) const { return seen.contains({person, name}); }
    Answer See(Visit& visit, const std::string& name) {
        seen.insert({Sender(visit).id, name});
        return visit.Reply({{"status", "ok"}});
    }
};

Json Notice(Visit& visit, const Person& person, const std::string& name) {
    // Who has done the diagnostic test needs no introduction to it.
    bool seen = visit.Part<Notices>().Has(person.id, name) ||
                (name == "diagnostic_onboarding" && !person.diagnosticTest.empty());
    Json notice = {{"seen", seen}};
    if (name == "guessing_sanctions") notice["code"] = SanctionOf(person).notice;
    return notice;
}

Json WeeklyItem() {
    return {{"week_number", 12},           {"item_type", "Avatar::Item"},     {"item_code", "Bobble Hat"},
            {"primary_colour_hex", "4AA8FF"}, {"secondary_colour_hex", "FFFFFF"}, {"rewarded", false}};
}

}

ROUTE("GET", "/skill_plans/{curriculum}/skills/{skill}", [](Visit& visit) {
    auto text = Describe(visit.Text("skill"));
    if (text.empty()) return visit.Refuse(404);
    return visit.Reply({{"description", text},
                        {"steps", Json::array({{{"description", "Watch how it is done"}},
                                               {{"description", "Try it with help"}},
                                               {{"description", "Do it on your own"}}})}});
})
ROUTE("POST", "/skills/descriptions", [](Visit& visit) {
    Json texts = Json::object();
    for (auto& ref : visit.Sent().value("skillRefs", Json::array()))
        if (auto text = Describe(ref); !text.empty()) texts[ref.get<std::string>()] = text;
    return visit.Reply(texts);
})

ROUTE("GET", "/api/v2/users/{id}/progression_status", [](Visit& visit) {
    Sender(visit);
    auto domain = visit.host.substr(visit.host.find('.') + 1);
    return visit.Reply({{"progression_url", "https://progression." + domain + "/status?user=" + visit.Text("id")}});
})
ROUTE("GET", "/status", [](Visit& visit) {
    int level = visit.Part<People>().Get(visit.Number("user")).level;
    return visit.Reply({{"progress",
                         {{"phaseName", "Year " + std::to_string(level)},
                          {"targetSkillRef", skills[std::size_t(level) % std::size(skills)].ref},
                          {"steps", Json::array({{{"progress", 100}}, {{"progress", 60}}, {{"progress", 0}}})}}}});
})
ROUTE("GET", "/api/reports/learners", [](Visit& visit) {
    auto& person = Sender(visit);
    return visit.Reply({{"is_learner", person.type == "Student"}, {"learner_progress", 0.4}, {"rewarded", false}});
})

ROUTE("GET", "/api/notifications", [](Visit& visit) {
    auto& person = Sender(visit);
    return visit.Reply({{"diagnostic_onboarding", Notice(visit, person, "diagnostic_onboarding")},
                        {"guessing_sanctions", Notice(visit, person, "guessing_sanctions")}});
})
ROUTE("GET", "/api/notifications/{name}", [](Visit& visit) {
    return visit.Reply(Notice(visit, Sender(visit), visit.Text("name")));
})
ROUTE("PUT", "/api/notifications/{name}", [](Visit& visit) {
    return visit.Part<Notices>().See(visit, visit.Text("name"));
})

ROUTE("GET", "/api/learner_rewards/current", [](Visit& visit) {
    Sender(visit);
    return visit.Reply(WeeklyItem());
})
ROUTE("GET", "/api/learner_rewards/unseen", [](Visit& visit) {
    bool seen = visit.Part<Notices>().Has(Sender(visit).id, "learner reward 61");
    return visit.Reply(seen ? Json::object() : Json{{"reward_id", 61}, {"reward_amount", 25}, {"reward_item", WeeklyItem()}});
})
ROUTE("PUT", "/api/learner_rewards/{id}/mark_seen", [](Visit& visit) {
    return visit.Part<Notices>().See(visit, "learner reward " + visit.Text("id"));
})

ROUTE("GET", "/api/pets/rewards/unclaimed", [](Visit& visit) {
    auto& person = Sender(visit);
    Json rewards = Json::array();
    if (person.level > 1 && !visit.Part<Notices>().Has(person.id, "pet reward 71"))
        rewards.push_back({{"id", 71}, {"reason", "skill_completion"}, {"skill_ref", "maths.tables.5"},
                           {"curriculum_ref", "willow"}});
    return visit.Reply({{"rewards", rewards}});
})
ROUTE("PUT", "/api/pets/rewards/{id}/mark_seen", [](Visit& visit) {
    return visit.Part<Notices>().See(visit, "pet reward " + visit.Text("id"));
})

ROUTE("GET", "/api/students/rewards", [](Visit& visit) {
    auto& person = Sender(visit);
    Json rewards = Json::array();
    if (person.type == "Student" && !visit.Part<Notices>().Has(person.id, "reward 81"))
        rewards.push_back({{"id", 81}, {"message", "You helped a friend with sums. Well done!"}, {"coins", 15},
                           {"message_title", "From Ms Patel"}, {"reward_title", "Kind helper"}});
    return visit.Reply({{"rewards", rewards}});
})
ROUTE("PATCH", "/api/students/rewards/{id}", [](Visit& visit) {
    auto& person = Sender(visit);
    auto name = "reward " + visit.Text("id");
    if (visit.Text("id") == "81" && !visit.Part<Notices>().Has(person.id, name))
        MoveCoins(person, 15, "teacher_reward", "teacher_reward_generic");
    visit.Part<Notices>().seen.insert({person.id, name});
    return visit.Reply({{"status", "ok"}});
})

ROUTE("PUT", "/api/contest_rewards/{id}/mark_seen", [](Visit& visit) {
    return visit.Part<Notices>().See(visit, "contest reward " + visit.Text("id"));
})

}

// Where learners stand: their phase of learning, and the skill that they work on.
#include "school/People.h"
#include "school/Tasks.h"

namespace School {

namespace {

struct Skill {
    const char *ref, *text;
};
// The order matters: SkillOf picks from the first three by position, so those must remain the
// maths skills.
constexpr Skill skills[] = {{"maths.add.20", "Add numbers up to 20"},
                            {"maths.tables.5", "Know the 5 times table"},
                            {"maths.fractions.quarter", "Find a quarter of an amount"},
                            {"english.verbs.past", "Use verbs in the past tense"},
                            {"english.plurals", "Write plurals"},
                            {"spelling.silent", "Spell words with silent letters"}};

// An empty text means an unknown ref, and both routes that call this test for it.
std::string Describe(const std::string& ref) {
    for (auto& skill : skills)
        if (skill.ref == ref) return skill.text;
    return "";
}

/// Each learner of the class is in another phase; spelling goes by the year, the same for all.
std::string PhaseOf(const Person& person, const std::string& subject) {
    // Keyed by login. Whoever isn't listed, such as mia or zara, is in "focus".
    static const std::map<std::string, std::string> phases = {
        {"sa12", "diagnostic"}, {"gwen", "revise"}, {"noah", "intervention"}, {"le34", "revise"}};
    if (subject == "spelling") return "uniform";
    auto found = phases.find(person.login);
    return found == phases.end() ? "focus" : found->second;
}

std::string SkillOf(const Person& person, const std::string& subject) {
    // The remainder keeps the index within the maths skills: level 3 gives 0, level 4 gives 1 and
    // level 5 gives 2.
    return subject == "english" ? "english.verbs.past" : skills[std::size_t(person.level) % 3].ref;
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
    // Refs without a description are left out of the reply instead of failing the whole request.
    Json texts = Json::object();
    for (auto& ref : visit.Sent().value("skillRefs", Json::array()))
        if (auto text = Describe(ref); !text.empty()) texts[ref.get<std::string>()] = text;
    return visit.Reply(texts);
})


ROUTE("GET", "/api/v2/users/{id}/progression_status", [](Visit& visit) {
    auto& person = Sender(visit);
    auto* task = visit.Part<Tasks>().Find(person, visit.Text("activity_id"));
    // An activity that isn't found counts as maths, so the client still gets an address.
    auto subject = task ? task->value("subject", "maths") : "maths";
    // Drops the first label of the host, so "app.school.test" becomes "school.test". Without a
    // dot, npos + 1 wraps round to 0 and the whole host is kept.
    auto domain = visit.host.substr(visit.host.find('.') + 1);
    return visit.Reply({{"progression_url", "https://progression." + domain + "/status?user=" + visit.Text("id") +
                                                "&curriculumRef=willow-" + subject + "&subject=" + subject}});
})
ROUTE("GET", "/status", [](Visit& visit) {
    // Reads the user and subject that the route above wrote into the address; an unknown id ends
    // in the 404 of Get.
    auto& person = visit.Part<People>().Get(visit.Number("user"));
    return visit.Reply({{"progress",
                         {{"phaseName", PhaseOf(person, visit.Text("subject"))},
                          {"targetSkillRef", SkillOf(person, visit.Text("subject"))},
                          {"steps", Json::array({{{"progress", 100}}, {{"progress", 60}}, {{"progress", 0}}})}}}});
})

}

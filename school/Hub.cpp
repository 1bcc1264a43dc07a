// What the hub shows of skills and progress.
#include "school/Notices.h"

namespace School {

namespace {

// Answers the hub's requests about skills and progress from one fixed table of refs and texts.
// Describe looks a ref up for both skill routes, while the status route picks its target from the
// same table by the pupil's level. Nothing is remembered here: a contest reward marked as seen is
// noted in Notices.
struct Skill {
    const char *ref, *text;
};
constexpr Skill skills[] = {{"maths.add.20", "Add numbers up to 20"},
                            {"maths.tables.5", "Know the 5 times table"},
                            {"maths.fractions.quarter", "Find a quarter of an amount"},
                            {"english.verbs.past", "Use verbs in the past tense"},
                            {"english.plurals", "Write plurals"},
                            {"spelling.silent", "Spell words with silent letters"}};

// An unknown ref gives an empty text, which both callers take as not found, so no skill in the
// table may have an empty text.
std::string Describe(const std::string& ref) {
    for (auto& skill : skills)
        if (skill.ref == ref) return skill.text;
    return "";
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
    // Refs without a text are left out, so the answer can have fewer keys than were asked for.
    for (auto& ref : visit.Sent().value("skillRefs", Json::array()))
        if (auto text = Describe(ref); !text.empty()) texts[ref.get<std::string>()] = text;
    return visit.Reply(texts);
})

ROUTE("GET", "/api/v2/users/{id}/progression_status", [](Visit& visit) {
    Sender(visit);
    // Keeps what follows the first dot, so "hub.example.org" gives "example.org". Without a dot,
    // npos + 1 wraps to 0 and the whole host stays.
    auto domain = visit.host.substr(visit.host.find('.') + 1);
    return visit.Reply({{"progression_url", "https://progression." + domain + "/status?user=" + visit.Text("id")}});
})
ROUTE("GET", "/status", [](Visit& visit) {
    int level = visit.Part<People>().Get(visit.Number("user")).level;
    // The level wraps round the six skills: level 7 gives index 1, the 5 times table.
    return visit.Reply({{"progress",
                         {{"phaseName", "Year " + std::to_string(level)},
                          {"targetSkillRef", skills[std::size_t(level) % std::size(skills)].ref},
                          {"steps", Json::array({{{"progress", 100}}, {{"progress", 60}}, {{"progress", 0}}})}}}});
})
ROUTE("PUT", "/api/contest_rewards/{id}/mark_seen", [](Visit& visit) {
    return visit.Part<Notices>().See(visit, "contest reward " + visit.Text("id"));
})

}

// What the hub tells on coming home: notices, the week's reward, and presents from grown-ups.
#include "school/Notices.h"

#include "school/Gifts.h"
#include "school/Tasks.h"

namespace School {

namespace {
// Answers what the hub asks on coming home: notices, the week's reward and presents. Weeks holds
// each person's progress, and Count moves it on and pays the coins. Notices remembers by name what
// somebody has seen, so the routes that mark and those that list must build the same names. The
// week's item is awarded when the unseen reward is fetched; marking it as seen only stops it from
// being shown again.
constexpr int weeklyCoins = 25;
constexpr const char *clothes = "Avatar::Item", *thing = "World::Item";
}

Weeks::Week& Weeks::Of(const Person& person) {
    // Each pupil is somewhere else on the way.
    static const std::map<std::string, Week> known = {
        {"sa12", {"", "", "", "", .2f}},
        {"mia", {thing, "Slide", "", "", 1}},
        {"gwen", {clothes, "Bobble Hat", "4AA8FF", "FFFFFF", .4f}},
        {"noah", {thing, "Rainbow Wallpaper", "", "", .6f}},
        {"zara", {"", "", "", "", .9f}},
        {"le34", {clothes, "Bobble Hat", "F6455D", "FFFFFF", 1, true}},
    };
    // The table is used only when a person is first asked for; later calls return the stored week
    // with its progress. Logins that are not in it begin with an empty week at 0, which earns
    // coins alone. The reference stays valid, as a map doesn't move its entries.
    auto [week, isNew] = _weeks.try_emplace(person.id);
    if (isNew)
        if (auto found = known.find(person.login); found != known.end()) week->second = found->second;
    return week->second;
}

void Weeks::Count(Person& person) {
    constexpr float each = .02f;
    auto& week = Of(person);
    // Remembered before the step so that the coins are paid only once, on reaching 1. At .99 the
    // next answer is capped to 1 and pays 25; further answers stay at 1 and pay nothing. Who
    // starts at 1 in the table gets no coins here.
    bool was = week.IsEarned();
    week.progress = std::min(1.0f, week.progress + each);
    if (!was && week.IsEarned()) MoveCoins(person, weeklyCoins, "learner", "learner_reward");
}

namespace {

Json Notice(Visit& visit, const Person& person, const std::string& name) {
    bool seen = visit.Part<Notices>().Has(person.id, name);
    // Only the youngest is new here.
    if (name == "diagnostic_onboarding") return {{"seen", seen || person.login != "sa12"}};
    Json notice = {{"seen", seen}};
    // The code is sent only until the notice is marked as seen, then it is empty.
    if (name == "guessing_sanctions") notice["code"] = seen ? "" : SanctionOf(person).notice;
    return notice;
}

// Shared by the current and the unseen reward, so both describe the item alike. For coins alone
// the type, code and colours are empty strings.
Json WeeklyItem(const Weeks::Week& week) {
    return {{"week_number", Weeks::number}, {"item_type", week.itemType},          {"item_code", week.item},
            {"primary_colour_hex", week.colour}, {"secondary_colour_hex", week.second}, {"rewarded", week.IsEarned()}};
}

/// Coins that grown-ups have given; they are in the purse already.
Json FromGrownUps(const Person& person) {
    // The ids below become part of the names in Notices, so they must stay different from each
    // other.
    if (person.login != "mia") return Json::array();
    return {{{"id", 81}, {"message", "You helped a friend with sums. Well done!"}, {"coins", 15},
             {"message_title", "From Ms Patel"}, {"reward_title", "Kind helper"}},
            {{"id", 82}, {"message", "What a lovely story you read to us."}, {"coins", 1},
             {"message_title", "From Ada"}, {"reward_title", "Great reading"}}};
}

}

ROUTE("GET", "/api/reports/learners", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& week = visit.Part<Weeks>().Of(person);
    return visit.Reply({{"is_learner", person.type == "Student"}, {"learner_progress", week.progress}, {"rewarded", week.IsEarned()}});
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
    auto& person = Sender(visit);
    // Grown-ups have no weekly reward and get a 404.
    return person.type == "Student" ? visit.Reply(WeeklyItem(visit.Part<Weeks>().Of(person))) : visit.Refuse(404);
})
ROUTE("GET", "/api/learner_rewards/unseen", [](Visit& visit) {
    auto& person = Sender(visit);
    auto& week = visit.Part<Weeks>().Of(person);
    if (!week.IsEarned()) return visit.Refuse(404);
    // Whoever is told of it has it.
    visit.Part<Gifts>().Award(visit, person, "week " + std::to_string(Weeks::number), week.itemType, {week.item, week.colour, week.second});
    // Stands after Award, so a week that is marked as seen still passes through it: le34 starts
    // out earned and seen, and gets a 404 only after the award.
    if (week.isSeen) return visit.Refuse(404);
    // The amount is only told here; Count paid the coins when the week was earned.
    return visit.Reply({{"reward_id", 61}, {"reward_amount", weeklyCoins}, {"reward_item", WeeklyItem(week)}});
})
ROUTE("PUT", "/api/learner_rewards/{id}/mark_seen", [](Visit& visit) {
    // The id in the path is not needed, since each person has a single week.
    visit.Part<Weeks>().Of(Sender(visit)).isSeen = true;
    return visit.Reply({{"status", "ok"}});
})

ROUTE("GET", "/api/pets/rewards/unclaimed", [](Visit& visit) {
    auto& person = Sender(visit);
    Json rewards = Json::array();
    // Offered until "pet reward 71" is noted, the name that the route below builds from id 71.
    if (person.login == "zara" && !visit.Part<Notices>().Has(person.id, "pet reward 71"))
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
    // Leaves out what was seen: PATCH with id 81 stores "reward 81", the same name that is asked
    // for here.
    for (auto& reward : FromGrownUps(person))
        if (!visit.Part<Notices>().Has(person.id, "reward " + std::to_string(reward["id"].get<int>()))) rewards.push_back(reward);
    return visit.Reply({{"rewards", rewards}});
})
ROUTE("PATCH", "/api/students/rewards/{id}", [](Visit& visit) {
    return visit.Part<Notices>().See(visit, "reward " + visit.Text("id"));
})

}

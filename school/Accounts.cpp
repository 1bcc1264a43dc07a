// Signing in, accounts and settings.
#include "school/Looks.h"
#include "school/People.h"

namespace School {

namespace {

// Puts commas between thousands, from the right, so that an insertion does not move the places
// still to come: 1234567 becomes 1234,567 and then 1,234,567. The loop stops before 0, so 123 gets
// no comma in front.
std::string Grouped(int number) {
    auto text = std::to_string(number);
    for (int at = int(text.size()) - 3; at > 0; at -= 3) text.insert(std::size_t(at), ",");
    return text;
}

Json Settings(const Person& person) {
    return {{"autoplay_read_aloud", person.readAloud}, {"left_handed", person.leftHanded}};
}

// Serves both sign-in addresses. The page has no form; what counts is the token that GiveToken
// adds to the visit, while signing in itself is the POST to /api/user/sessions.
Answer Page(Visit& visit) {
    visit.Part<People>().GiveToken(visit);
    return {200, "<html><body>Sign in</body></html>", "text/html"};
}

}

ROUTE("GET", "/user/sign_in", Page)
ROUTE("GET", "/guest/sign_in", Page)
ROUTE("POST", "/api/user/sessions", [](Visit& visit) { return visit.Part<People>().SignIn(visit); })
ROUTE("POST", "/api/user/registrations", [](Visit& visit) { return visit.Part<People>().Register(visit); })

ROUTE("GET", "/api/user/emails/exists", [](Visit& visit) {
    // The address is compared with the logins as it stands. A free one is answered with 404 and
    // not with "exists": false.
    auto* taken = visit.Part<People>().Find([&](auto& p) { return p.login == visit.Text("email"); });
    return taken ? visit.Reply({{"exists", true}}) : visit.Refuse(404);
})

ROUTE("GET", "/api/v2/users/{id}", [](Visit& visit) {
    // The result is not used: the answer is about the person in the path, not about the sender.
    Sender(visit);
    auto& person = visit.Part<People>().Get(visit.Number("id"));
    // Ranks go by what was earned in all, not by the coins left to spend, so buying something
    // costs nobody a rank.
    int rank = RankOf(person.earned);
    bool parent = person.type == "Parent";
    // Students appear under their first name, others under their screen name. RankTarget is the
    // total at which the next rank begins and not what is still missing; the profile below does
    // that subtraction. Besides parents, the children Mia and Leo have a family.
    return visit.Reply({{"id", person.id},
                        {"user_type", person.type},
                        {"name", person.type == "Student" ? person.firstName : person.screenName},
                        {"coins_needed_for_next_rank", RankTarget(rank)},
                        {"organisation_id", person.Organisation()},
                        {"multiplayer_region_code", "eu"},
                        {"rank", RankName(rank)},
                        {"confirmation_required", !person.confirmed},
                        {"sign_up_source", parent ? "app" : "school"},
                        {"friend_code", person.friendCode},
                        {"has_school", !person.schoolCode.empty()},
                        {"has_family", parent || person.firstName == "Mia" || person.firstName == "Leo"},
                        {"content_level", person.level},
                        {"creation_date", Date(-200)},
                        {"super_user", person.type == "Teacher"}});
})

ROUTE("GET", "/api/v2/users/{id}/rank", [](Visit& visit) {
    Sender(visit);
    auto& person = visit.Part<People>().Get(visit.Number("id"));
    int rank = RankOf(person.earned);
    return visit.Reply({{"rank", RankCode(rank)},
                        {"rank_name", RankName(rank)},
                        {"total_coins", person.earned},
                        {"next_rank_target", RankTarget(rank)}});
})

ROUTE("GET", "/api/v2/users/{id}/coins", [](Visit& visit) {
    Sender(visit);
    return visit.Reply({{"coins", visit.Part<People>().Get(visit.Number("id")).coins}});
})

ROUTE("GET", "/api/v2/users/{id}/player_details", [](Visit& visit) {
    Sender(visit);
    auto& person = visit.Part<People>().Get(visit.Number("id"));
    return visit.Reply({{"player_details",
                         {{"screen_name", person.screenName},
                          {"rank_code", RankCode(RankOf(person.earned))},
                          {"avatar", visit.Part<Looks>().Of(person.id).avatar}}}});
})

ROUTE("GET", "/api/features", [](Visit& visit) {
    auto& person = Sender(visit);
    // Fluency adaptivity starts with level 2.
    return visit.Reply(
        {{"diagnostic_test", {{"completion_date", person.diagnosticTest}}}, {"fluency_adaptivity", person.level > 1}});
})

ROUTE("GET", "/game_api/config", [](Visit& visit) {
    Sender(visit);
    // The same for everybody who asks; nothing here depends on the person.
    return visit.Reply({{"localisation_version", 1.0},
                        {"pun_send_rate", 10},
                        {"feature_flags",
                         {{"coin_ledger", true},
                          {"game_leaderboard_interaction_metrics", false},
                          {"treasure_interaction_metrics", false},
                          {"pet_reward_message_metrics", false},
                          {"guest_login", true}}}});
})

ROUTE("GET", "/api/user/setting", [](Visit& visit) { return visit.Reply(Settings(Sender(visit))); })
ROUTE("PUT", "/api/user/setting", [](Visit& visit) {
    auto& person = Sender(visit);
    auto sent = visit.Sent();
    // A setting that was not sent keeps its value, so the app can change one without knowing the
    // other. The answer has both.
    person.readAloud = sent.value("autoplay_read_aloud", person.readAloud);
    person.leftHanded = sent.value("left_handed", person.leftHanded);
    return visit.Reply(Settings(person));
})

ROUTE("GET", "/api/student/profile", [](Visit& visit) {
    auto& person = Sender(visit);
    // The rank runs from the target of the rank below, or 0 for the lowest, up to its own target.
    // With targets of 100 and 300, somebody who earned 150 would have 25 percent behind them and
    // 150 coins to go.
    int rank = RankOf(person.earned), from = rank ? RankTarget(rank - 1) : 0, to = RankTarget(rank);
    // One more than the number of students who have earned more, so equals share a place: 50, 40
    // and 40 coins give 1, 2 and 2. Others than students can ask too but do not push anybody down.
    int position = 1;
    for (auto& other : visit.Part<People>().All())
        position += other->type == "Student" && other->earned > person.earned;
    // The organisation is the index into the three names, so it must be 0, 1 or 2, and a new
    // school needs its name here. Coins are texts in this answer, such as "1,234", while the coins
    // route above sends a number. The percentage is reckoned from 100.0 so that the division is
    // not one of whole numbers, and its limit of 100 holds even when more was earned than the
    // target.
    return visit.Reply({{"is_a_teacher", person.type == "Teacher"},
                        {"organisation_name", std::array{"", "Willow Primary School", "Maple Primary School"}[std::size_t(person.Organisation())]},
                        {"year_group", person.yearGroup},
                        {"first_name", person.firstName},
                        {"screen_name", person.screenName},
                        {"rank", RankCode(rank)},
                        {"rank_name", RankName(rank)},
                        {"rank_position", position},
                        {"mood", person.mood},
                        {"favourite_game", person.favouriteGame},
                        {"coins_to_spend", Grouped(person.coins)},
                        {"coins_earned", Grouped(person.earned)},
                        {"coins_to_next_rank", Grouped(std::max(0, to - person.earned))},
                        {"percent_to_next_rank", std::min(100.0, 100.0 * (person.earned - from) / (to - from))},
                        {"student_join_requests_accessible", false}});
})

ROUTE("GET", "/api/parent/families/children", [](Visit& visit) {
    // Made an array at once, so that somebody without children gets an empty list and not null.
    Json children = Json::array();
    // The person has only the ids of the children; names and ranks are looked up at each request
    // and so are up to date.
    for (int id : Sender(visit).children) {
        auto& child = visit.Part<People>().Get(id);
        children.push_back({{"first_name", child.firstName},
                            {"last_name", child.lastName},
                            {"username", child.login},
                            {"plain_text_password", child.password},
                            {"animal_rank", RankCode(RankOf(child.earned))}});
    }
    return visit.Reply({{"children", children}});
})

}
